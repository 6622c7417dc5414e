/** Scripts and style sheets of the app that are loaded or loading, by address. */
const files = new Map<string, Promise<unknown>>()
/** Style sheets keep their order in the head, because later rules win. */
const styles = new Map<string, HTMLStyleElement>()

const named = [...document.querySelectorAll<HTMLScriptElement & HTMLLinkElement>('script, link')]
/** Browser extensions add style sheets of their own. Reading those throws. */
const firstStyles = named.filter(({ rel, href }) => rel === 'stylesheet' && href.startsWith(location.origin))

// The browser has loaded what index.html names, except for style sheets that failed.
for (const file of named) {
  if (!firstStyles.includes(file) || isWhole(file)) files.set(file.src || file.href, Promise.resolve())
}

function isWhole({ sheet }: HTMLLinkElement): boolean {
  try {
    return [...sheet!.cssRules].at(-1)?.cssText.replaceAll(' ', '') === import.meta.env.VITE_FILE_END
  } catch {
    // The browser throws when the rules of a failed style sheet are read.
    return false
  }
}

/** Waits for the style sheets that index.html names. */
export const loadFirstStyles = () => Promise.all(firstStyles.map(({ href }) => fileAt(href)))

/**
 * Loads a part of the app. Browsers never retry a module that failed or arrived incomplete, so its files are first
 * fetched into the browser's cache. A file that fails is requested a second time, and again each time the part is
 * loaded.
 */
export async function loadPart<Part>(
  load: () => Promise<Part>,
  names: readonly string[],
  from: string,
): Promise<Part> {
  await Promise.all(names.map((name) => fileAt(new URL(name, from).href)))
  return load()
}

const PAUSE = 500

function fileAt(address: string): Promise<unknown> {
  const known = files.get(address)
  if (known) return known
  const get = address.endsWith('.css') ? getStyles : getScript
  const file = get(address).catch(async () => {
    await new Promise((resolve) => setTimeout(resolve, PAUSE))
    return get(address, true)
  })
  files.set(address, file)
  file.catch(() => files.delete(address))
  return file
}

async function getStyles(address: string, isRetry?: boolean): Promise<void> {
  const place = styles.get(address) ?? document.head.appendChild(document.createElement('style'))
  styles.set(address, place)
  place.textContent = await getText(address, isRetry)
}

/** Reading the whole response puts it into the browser's cache for the import. */
async function getScript(address: string, isRetry?: boolean): Promise<void> {
  await getText(address, isRetry)
}

/**
 * In milliseconds. A dead connection doesn't report an error, it only stops delivering. A slow one may take longer than
 * this in total.
 */
const LONGEST_PAUSE = 30_000
/** Shared by all downloads, because they share the connection. */
let lastProgress = 0
const noteProgress = () => (lastProgress = performance.now())

/** With `isRetry`, ignores the browser's cache: it may hold an incomplete file, or another server's page. */
async function getText(address: string, isRetry = false): Promise<string> {
  const connection = new AbortController()
  const watch = setInterval(() => {
    if (performance.now() - lastProgress > LONGEST_PAUSE) connection.abort()
  }, 1000)
  noteProgress()
  try {
    const reply = await fetch(address, { cache: isRetry ? 'reload' : 'default', signal: connection.signal })
    // Networks that require a sign-in, and servers under maintenance, answer every request with their own page.
    const isOwn = /(java|ecma)script|css/i.test(reply.headers.get('content-type') ?? '')
    if (!reply.ok || !isOwn) throw new Error(`File not found: ${address}`)
    const text = await textOf(reply)
    // Some servers change the files and remove the mark at their end. The second download is accepted without it.
    if (!isRetry && !text.endsWith(import.meta.env.VITE_FILE_END)) throw new Error(`Half a file: ${address}`)
    return text
  } finally {
    clearInterval(watch)
  }
}

async function textOf({ body }: Response): Promise<string> {
  const pieces = body!.pipeThrough(new TextDecoderStream()).getReader()
  let text = ''
  for (;;) {
    const { done, value } = await pieces.read()
    if (done) return text
    noteProgress()
    text += value
  }
}
