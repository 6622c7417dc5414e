import { watch } from 'vue'
import { get } from '@/apis/config/request'
import { getBuiltInPacks, getCurrentLang, installPacks, Lang, loadPack, type TextTree } from '@/lang'
import { storage } from '@/platform/storage'
import { flatten, isPlainRecord, reshape, revoluation, type PlainRecord } from '@/utils/records'

/*
 * The operator changes texts without a new version of the app: the content service answers with what differs from
 * the packs that ship. Much of the English wording comes this way.
 */

const STORED_TEXTS = 'LangI18n'
const LOCALES: Record<Lang, string> = { zh: 'zh-CN', en: 'en-US' }

/** Loads the texts that the app starts with. */
export async function startTexts(): Promise<void> {
  const lang = getCurrentLang()
  await loadPack(lang)
  // The English pack is half Chinese until the service has answered; what it said last serves until then.
  const stored = lang === Lang.EN ? storage.read<Record<Lang, TextTree>>(STORED_TEXTS) : undefined
  if (stored) installPacks({ en: merged((await getBuiltInPacks()).en, [stored.en]) })
}

/** Fetches the operator's texts now and after every change of language. */
export function followLanguage(): void {
  watch(getCurrentLang, () => getI18n().catch(() => undefined), { immediate: true })
}

/** Every run starts from the packs that ship. Without an answer these are what the app shows. */
export async function getI18n(): Promise<Record<Lang, TextTree>> {
  const [packs, reply] = await Promise.all([getBuiltInPacks(), getI18nAPI().catch(() => undefined)])
  const installed = {
    zh: merged(packs.zh, entriesOf(reply, Lang.ZH)),
    en: merged(packs.en, entriesOf(reply, Lang.EN)),
  }
  installPacks(installed)
  try {
    storage.write(STORED_TEXTS, { ...installed, time: Date.now() })
  } catch {
    // A full storage costs only the head start of the next launch.
  }
  return installed
}

function getI18nAPI(): Promise<unknown> {
  const query = { _locale: 'all', projectName: 'tev' }
  return get('/cms/v2/content-key-values-by-locale', query, {
    requireLogin: false,
    skipCodeCheck: true,
    isHandleError: false,
  })
}

function entriesOf(reply: unknown, lang: Lang): PlainRecord[] {
  const entries = isPlainRecord(reply) ? reply[LOCALES[lang]] : undefined
  if (!Array.isArray(entries)) return []
  return entries.flatMap((entry) => (isPlainRecord(entry?.key_value) ? [entry.key_value] : []))
}

function merged(pack: TextTree, overlays: PlainRecord[]): TextTree {
  if (overlays.length === 0) return pack
  return reshape(
    overlays.reduce((flat, overlay) => revoluation(flat, flatten(overlay)), flatten(pack)),
  ) as TextTree
}
