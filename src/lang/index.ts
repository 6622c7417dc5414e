import { shallowReactive, shallowRef } from 'vue'
import { TEXT_ENDINGS } from '@/environment/settings'
import { storage } from '@/platform/storage'
import startTexts from './startTexts'

export const Lang = { ZH: 'zh', EN: 'en' } as const
export type Lang = (typeof Lang)[keyof typeof Lang]

export const CURRENT_LANG = 'CURRENT_LANG'

/** A language pack, or a group of texts in it. */
export type TextTree = { [key: string]: TextTree | string }
type Pack = typeof startTexts

type KeyOf<Tree, Leaf extends boolean> = {
  [Key in keyof Tree & string]: Tree[Key] extends string
    ? Leaf extends true
      ? Key
      : never
    : (Leaf extends true ? never : Key) | `${Key}.${KeyOf<Tree[Key], Leaf>}`
}[keyof Tree & string]

/** Dotted path of one text, such as "pages.login.copyright". */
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
  en: () => englishOver(chinese()),
}

async function englishOver(chineseTexts: Pack | Promise<Pack>): Promise<TextTree> {
  const [base, english] = await Promise.all([chineseTexts, import('./en.json')])
  return withEndings(inEnglish(base, english.default))
}

/**
 * The English pack. While the Chinese pack can't be loaded, it lacks the texts that are in neither `en.json` nor the first
 * script: only for laying the operator's English texts over it.
 */
export const getEnglishPack = () => builtInPacks.en().catch(() => englishOver(startTexts))

const isLang = (value: unknown): value is Lang => value === Lang.ZH || value === Lang.EN

const locale = shallowRef<Lang>(storage.read(CURRENT_LANG, isLang) ?? Lang.ZH)
/** Nearly every start is in Chinese, so the Chinese texts that a start needs are in the app's first script. */
const packs = shallowReactive<Partial<Record<Lang, TextTree>>>({ zh: withEndings(startTexts) })
/** The languages whose pack has all its texts. */
const complete = new Set<Lang>()

/** Returns a text in the current language, with its placeholders filled. Reactive: views follow a language switch. */
export function t(key: TextKey, parameters?: TextParameters): string {
  const text = lookUp(key) as string
  return parameters ? interpolate(text, parameters) : text
}

/** Returns a text, or a whole group of texts, without filling the placeholders. */
export function getLang<Key extends TextKey | TextGroupKey>(key: Key): At<Pack, Key> {
  return lookUp(key) as At<Pack, Key>
}

/** Returns the key itself if the pack doesn't have it. */
function lookUp(key: string): TextTree | string {
  // A start whose English pack can't be loaded is in Chinese.
  let found: TextTree | string | undefined = packs[locale.value] ?? packs.zh
  for (const name of key.split('.')) {
    found = typeof found === 'object' && Object.hasOwn(found, name) ? found[name] : undefined
  }
  return found ?? key
}

/** Replaces each `{name}` by the parameter of that name, or by nothing if there is none. */
export function interpolate(text: string, parameters: TextParameters): string {
  return text.replace(/\{([^{}]+)\}/g, (_, name: string) => {
    const value = parameters[name.trim()]
    return value === undefined ? '' : String(value)
  })
}

/** Returns the text for a code of a service, such as a status. A code that the app doesn't know gives "Other". */
export function wordFor(group: TextGroupKey, code: string | number | undefined): string {
  const words = lookUp(group)
  const word =
    typeof words === 'object' && Object.hasOwn(words, String(code)) ? words[String(code)] : undefined
  return typeof word === 'string' ? word : t('constants.other')
}

export function getCurrentLang(): Lang {
  return locale.value
}

/** Returns false if the choice couldn't be stored for the next start. */
export function setCurrentLang(lang: Lang): boolean {
  locale.value = lang
  // Screen readers and translation tools read it.
  document.documentElement.lang = lang
  return storage.write(CURRENT_LANG, lang)
}

let latestChoice: Lang | undefined

/**
 * Loads the language's pack if necessary, then switches all texts. If the user chooses again meanwhile, only the latest
 * choice counts. Resolves to false if the choice couldn't be stored for the next start.
 */
export async function initLang(lang: Lang): Promise<boolean> {
  latestChoice = lang
  // Stored before the pack is there, in case the app restarts meanwhile.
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
  // Another call has completed the pack meanwhile. It may have the operator's changes, so it must stay.
  if (complete.has(lang)) return
  complete.add(lang)
  // Fills the existing pack instead of replacing it: views that already have their texts don't render again.
  if (packs[lang]) Object.assign(packs[lang], pack)
  else packs[lang] = pack
}

/** Wraps the `import()` of a part of the app, and loads all texts of the current language with it. */
export async function withTexts<Part>(part: Promise<Part>): Promise<Part> {
  await Promise.all([part, loadPack(locale.value)])
  return part
}

/** The texts that the app ships with, without the operator's changes. */
export async function getBuiltInPacks(): Promise<Record<Lang, TextTree>> {
  const [zh, en] = await Promise.all([builtInPacks.zh(), builtInPacks.en()])
  return { zh, en }
}

/** Replaces packs by complete ones that include the operator's changes. */
export function installPacks(installed: Partial<Record<Lang, TextTree>>): void {
  Object.assign(packs, installed)
  for (const lang of Object.keys(installed).filter(isLang)) complete.add(lang)
}

/** Turns a key that the Chinese pack lacks into a compile error. */
type OnlyKeysOf<Base, Texts> = {
  [Key in keyof Texts]: Key extends keyof Base
    ? Base[Key] extends string
      ? string
      : OnlyKeysOf<Base[Key], Texts[Key]>
    : never
}

/** `en.json` has only the texts that differ from the Chinese ones. */
function inEnglish<English extends TextTree>(
  base: Pack,
  english: English & OnlyKeysOf<Pack, English>,
): TextTree {
  return merge(base, english)
}

function merge(base: TextTree, texts: TextTree): TextTree {
  const changed = Object.entries(texts).map(([key, text]) => {
    const below = base[key]
    return [key, typeof text === 'object' && typeof below === 'object' ? merge(below, text) : text]
  })
  return { ...base, ...(Object.fromEntries(changed) as TextTree) }
}

function withEndings(pack: TextTree): TextTree {
  return Object.entries(TEXT_ENDINGS).reduce<TextTree>(
    (tree, [key, ending]) => withEnding(tree, key.split('.'), ending),
    pack,
  )
}

/** Copies only the groups that lead to the text, because a pack is large. */
function withEnding(tree: TextTree, [name = '', ...rest]: string[], ending: string): TextTree {
  const below = tree[name]
  return { ...tree, [name]: typeof below === 'object' ? withEnding(below, rest, ending) : below + ending }
}
