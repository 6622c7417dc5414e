import { Hono } from 'hono'
import { TEXT_ENDINGS } from '../../src/environment/settings'
import { Choice } from '../operator/choices'
import englishTexts from '../overlay.en.json'

type Texts = { [key: string]: Texts | string }

/** Adds the same endings as in the app's own language packs: phone numbers and a copyright line. */
function withEndings(texts: Texts, path = ''): Texts {
  const endings: Record<string, string> = TEXT_ENDINGS
  return Object.fromEntries(
    Object.entries(texts).map(([name, text]) => {
      const key = path + name
      return [name, typeof text === 'string' ? text + (endings[key] ?? '') : withEndings(text, `${key}.`)]
    }),
  )
}

const textService = new Choice('Text service', ['answers', 'fails'])

export const content = new Hono().get('/v2/content-key-values-by-locale', (context) =>
  textService.value === 'fails'
    ? context.text('', 503)
    : context.json({ 'zh-CN': [], 'en-US': [{ key_value: withEndings(englishTexts) }] }),
)
