import { shallowReactive, shallowRef } from 'vue'
import { TEXT_ENDINGS } from '@/environment/settings'
import { storage } from '@/platform/storage'
import type chinese from './zh.json'

export const Lang = { ZH: 'zh', EN: 'en' } as const
export type Lang = (typeof Lang)[keyof typeof Lang]

export const CURRENT_LANG = 'CURRENT_LANG'

/** A pack is a tree of records with texts at its ends. */
export type TextTree = { [key: string]: TextTree | string }
type Pack = typeof chinese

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

const builtInPacks: Record<Lang, () => Promise<TextTree>> = {
  zh: () => import('./zh.json').then(withEndings),
  en: () => import('./en.json').then(withEndings),
}

const isLang = (value: unknown): value is Lang => value === Lang.ZH || value === Lang.EN

const storedLang = storage.read(CURRENT_LANG)
const locale = shallowRef<Lang>(isLang(storedLang) ? storedLang : Lang.ZH)
const packs = shallowReactive<Partial<Record<Lang, TextTree>>>({})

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

export function getCurrentLang(): Lang {
  return locale.value
}

/** Throws when the choice can't be kept for the next start. */
export function setCurrentLang(lang: Lang): void {
  storage.write(CURRENT_LANG, lang)
  locale.value = lang
}

/** Switches all texts at once, or, when the language's pack has yet to come, as soon as it is there. */
export async function initLang(lang: Lang): Promise<void> {
  if (!packs[lang]) await loadPack(lang)
  setCurrentLang(lang)
}

export async function loadPack(lang: Lang): Promise<void> {
  packs[lang] ??= await builtInPacks[lang]()
}

/** The texts as they ship, without anything that the content service changed. */
export async function getBuiltInPacks(): Promise<Record<Lang, TextTree>> {
  const [zh, en] = await Promise.all([builtInPacks.zh(), builtInPacks.en()])
  return { zh, en }
}

export function installPacks(installed: Partial<Record<Lang, TextTree>>): void {
  Object.assign(packs, installed)
}

function withEndings({ default: pack }: { default: TextTree }): TextTree {
  const complete = structuredClone(pack)
  for (const [key, ending] of Object.entries(TEXT_ENDINGS)) {
    const path = key.split('.')
    const name = path.pop()!
    const group = path.reduce((tree, step) => tree[step] as TextTree, complete)
    group[name] += ending
  }
  return complete
}
