import { shallowReactive, shallowRef } from 'vue'
import { TEXT_ENDINGS } from '@/environment/settings'
import { storage } from '@/platform/storage'
import startTexts from './startTexts'

export const Lang = { ZH: 'zh', EN: 'en' } as const
export type Lang = (typeof Lang)[keyof typeof Lang]

export const CURRENT_LANG = 'CURRENT_LANG'

/** A pack is a tree of records with texts at its ends. */
export type TextTree = { [key: string]: TextTree | string }
type Pack = typeof startTexts

type KeyOf<Tree, Leaf extends boolean> = {
  [Key in keyof Tree & string]: Tree[Key] extends string
    ? Leaf extends true
      ? Key
      : never
    : (Leaf extends true ? never : Key) | `${Key}.${KeyOf<Tree[Key], Leaf>}`
}[keyof Tree & string]

/** Dotted path of one text. */
export type TextKey = KeyOf<Pack, true>
/** Dotted path of a group of texts. */
export type TextGroupKey = KeyOf<Pack, false>

type At<Tree, Path> = Path extends `${infer Head}.${infer Rest}`
  ? Head extends keyof Tree
    ? At<Tree[Head], Rest>
    : never
  : Path extends keyof Tree
    ? Tree[Path]
    : never

export type TextParameters = Record<string, unknown>

const chinese = () => import('./zh.json').then((file) => file.default)
const builtInPacks: Record<Lang, () => Promise<TextTree>> = {
  zh: async () => withEndings(await chinese()),
  async en() {
    const [base, english] = await Promise.all([chinese(), import('./en.json')])
    return withEndings(inEnglish(base, english.default))
  },
}

const isLang = (value: unknown): value is Lang => value === Lang.ZH || value === Lang.EN

const locale = shallowRef<Lang>(storage.read(CURRENT_LANG, isLang) ?? Lang.ZH)
/** Chinese is what nearly every start shows, so what it needs comes with the app's first script. */
const packs = shallowReactive<Partial<Record<Lang, TextTree>>>({ zh: withEndings(startTexts) })
/** Those that have all their texts. */
const complete = new Set<Lang>()

/** The text of a key, which follows the language wherever a view shows it. Parameters fill its placeholders. */
export function t(key: TextKey, parameters?: TextParameters): string {
  const text = lookUp(key) as string
  return parameters ? interpolate(text, parameters) : text
}

/** What stands under a key, placeholders included: a text, or the record of all texts below it. */
export function getLang<Key extends TextKey | TextGroupKey>(key: Key): At<Pack, Key> {
  return lookUp(key) as At<Pack, Key>
}

/** An unknown key gives itself. */
function lookUp(key: string): TextTree | string {
  let found: TextTree | string | undefined = packs[locale.value]
  for (const name of key.split('.')) {
    found = typeof found === 'object' && Object.hasOwn(found, name) ? found[name] : undefined
  }
  return found ?? key
}

/** Puts the parameters in the place of `{name}`; one that is missing leaves nothing there. */
export function interpolate(text: string, parameters: TextParameters): string {
  return text.replace(/\{([^{}]+)\}/g, (_, name: string) => {
    const value = parameters[name.trim()]
    return value === undefined ? '' : String(value)
  })
}

/** The word for what a service names by a code: a status, a type. One that is newer than the app gets a plain word. */
export function wordFor(group: TextGroupKey, code: string | number | undefined): string {
  const words = lookUp(group)
  const word =
    typeof words === 'object' && Object.hasOwn(words, String(code)) ? words[String(code)] : undefined
  return typeof word === 'string' ? word : t('constants.other')
}

export function getCurrentLang(): Lang {
  return locale.value
}

/** Answers whether the choice is kept for the next start. */
export function setCurrentLang(lang: Lang): boolean {
  locale.value = lang
  // Screen readers and translators go by it.
  document.documentElement.lang = lang
  return storage.write(CURRENT_LANG, lang)
}

let latestChoice: Lang | undefined

/**
 * Switches all texts at once, or, when the language's pack has yet to come, as soon as it is there. Of two quick choices
 * the last one counts. Answers whether it is kept for the next start.
 */
export async function initLang(lang: Lang): Promise<boolean> {
  latestChoice = lang
  // Who starts the app anew meanwhile finds his choice.
  storage.write(CURRENT_LANG, lang)
  try {
    await loadPack(lang)
  } catch (failure) {
    if (latestChoice !== lang) return true
    storage.write(CURRENT_LANG, locale.value)
    throw failure
  }
  return latestChoice !== lang || setCurrentLang(lang)
}

export async function loadPack(lang: Lang): Promise<void> {
  if (complete.has(lang)) return
  const pack = await builtInPacks[lang]()
  // The operator's texts have come meanwhile.
  if (complete.has(lang)) return
  complete.add(lang)
  // What shows already has its texts, and isn't drawn anew.
  if (packs[lang]) Object.assign(packs[lang], pack)
  else packs[lang] = pack
}

/** For parts of the app that come later than the start: they find all their texts. */
export async function withTexts<Part>(part: Promise<Part>): Promise<Part> {
  await Promise.all([part, loadPack(locale.value)])
  return part
}

/** The texts as they ship, without anything that the content service changed. */
export async function getBuiltInPacks(): Promise<Record<Lang, TextTree>> {
  const [zh, en] = await Promise.all([builtInPacks.zh(), builtInPacks.en()])
  return { zh, en }
}

export function installPacks(installed: Partial<Record<Lang, TextTree>>): void {
  Object.assign(packs, installed)
  for (const lang of Object.keys(installed).filter(isLang)) complete.add(lang)
}

/** Texts by the same keys as the Chinese ones: any other key doesn't compile. */
type LaidOver<Texts, Base> = {
  [Key in keyof Texts]: Key extends keyof Base
    ? Base[Key] extends string
      ? string
      : LaidOver<Texts[Key], Base[Key]>
    : never
}

/** The English pack has the texts that differ from the Chinese ones. */
function inEnglish<English extends TextTree>(
  base: Pack,
  english: English & LaidOver<English, Pack>,
): TextTree {
  return laidOver(base, english)
}

function laidOver(base: TextTree, texts: TextTree): TextTree {
  const changed = Object.entries(texts).map(([key, text]) => {
    const below = base[key]
    return [key, typeof text === 'object' && typeof below === 'object' ? laidOver(below, text) : text]
  })
  return { ...base, ...(Object.fromEntries(changed) as TextTree) }
}

function withEndings(pack: TextTree): TextTree {
  return Object.entries(TEXT_ENDINGS).reduce<TextTree>(
    (tree, [key, ending]) => withEnding(tree, key.split('.'), ending),
    pack,
  )
}

/** Copies only the groups on the way: a pack is large. */
function withEnding(tree: TextTree, [name = '', ...rest]: string[], ending: string): TextTree {
  const below = tree[name]
  return { ...tree, [name]: typeof below === 'object' ? withEnding(below, rest, ending) : below + ending }
}
