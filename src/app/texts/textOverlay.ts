import { get } from '@/apis/config/request'
import {
  getBuiltInPacks,
  getCurrentLang,
  getEnglishPack,
  installPacks,
  Lang,
  loadPack,
  type TextTree,
} from '@/lang'
import { largeStorage } from '@/platform/largeStorage'
import { recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'
import { flatten, isPlainRecord, overlaid, unflatten, type PlainRecord } from '@/utils/records'

/*
 * The operator can change texts without a new version of the app. The content service returns all texts that differ
 * from the built-in packs, including much of the English wording.
 */

const LOCALES: Record<Lang, string> = { zh: 'zh-CN', en: 'en-US' }

type Overlay = Record<Lang, PlainRecord>

/** The service's latest response since the app started. */
let latest: Overlay | undefined

/** Loads the texts that the app starts with. */
export async function startTexts(): Promise<void> {
  // The Chinese texts are built in. The start must not fail without the English ones: pages load them again.
  if (getCurrentLang() === Lang.EN) await installStoredEnglish().catch(() => undefined)
}

/**
 * Without the service's texts, the English pack is half Chinese. Until the service responds, its last response is used.
 */
async function installStoredEnglish(): Promise<void> {
  const before = latest
  const [overlay, pack] = await Promise.all([storedOverlay(), getEnglishPack()])
  if (!overlay) return loadPack(Lang.EN)
  if (latest === before) installPacks({ en: merged(pack, overlay.en) })
}

const FIRST_PAUSE = 3000

/** Loads the operator's texts, unless a change of language has done that. Retries after longer and longer pauses. */
export async function fetchTexts(pause = FIRST_PAUSE): Promise<void> {
  if (latest) return
  await getI18n().catch(() => undefined)
  setTimeout(fetchTexts, pause, pause * 2)
}

/**
 * Loads the operator's texts for a user who has chosen another language. English appears before the service responds.
 */
export async function renewTexts(): Promise<void> {
  await Promise.all([latest ?? installStoredEnglish(), getI18n()])
}

/**
 * Installs the built-in packs with the changes in the service's response, or in its last one if the service is down.
 */
export async function getI18n(): Promise<Record<Lang, TextTree>> {
  const [packs, overlay] = await Promise.all([
    getBuiltInPacks(),
    fetchOverlay().catch(() => latest ?? storedOverlay()),
  ])
  const installed = { zh: merged(packs.zh, overlay?.zh), en: merged(packs.en, overlay?.en) }
  installPacks(installed)
  return installed
}

async function fetchOverlay(): Promise<Overlay> {
  const reply = await getI18nAPI()
  latest = { zh: overlayOf(reply, Lang.ZH), en: overlayOf(reply, Lang.EN) }
  void store(latest)
  return latest
}

function getI18nAPI(): Promise<PlainRecord> {
  const query = { _locale: 'all', projectName: 'tev' }
  return get.record('/cms/v2/content-key-values-by-locale', query, {
    requireLogin: false,
    skipCodeCheck: true,
    isHandleError: false,
  })
}

/** Later entries win. */
function overlayOf(reply: PlainRecord, lang: Lang): PlainRecord {
  const entries = reply[LOCALES[lang]]
  return (Array.isArray(entries) ? entries : []).reduce<PlainRecord>(
    (overlay, entry) =>
      isPlainRecord(entry?.key_value) ? overlaid(overlay, flatten(entry.key_value)) : overlay,
    {},
  )
}

function merged(pack: TextTree, overlay: PlainRecord = {}): TextTree {
  return unflatten(overlaid(flatten(pack), flatten(overlay))) as TextTree
}

// --- The stored response -----------------------------------------------------------------------------------------

const STORED_TEXTS = 'LangI18n'
const isOverlay = recordOf<Overlay>({ zh: isPlainRecord, en: isPlainRecord })

async function store(overlay: Overlay): Promise<void> {
  await largeStorage.write(STORED_TEXTS, { ...overlay, time: Date.now() })
  storage.remove(STORED_TEXTS)
}

/** Earlier versions stored the texts in `storage`, which delayed every start. */
async function storedOverlay(): Promise<Overlay | undefined> {
  return (await largeStorage.read(STORED_TEXTS, isOverlay)) ?? storage.read(STORED_TEXTS, isOverlay)
}
