/** Scripts and style sheets of the app that are there or on their way. */
const files = new Map<string, Promise<unknown>>()
/** Style sheets keep their places in the head: later ones win over earlier ones. */
const styles = new Map<string, HTMLStyleElement>()

const named = [...document.querySelectorAll<HTMLScriptElement & HTMLLinkElement>('script, link')]
/** Browser extensions add style sheets of their own. Reading those throws. */
const firstStyles = named.filter(({ rel, href }) => rel === 'stylesheet' && href.startsWith(location.origin))

// What index.html names is there, but for a style sheet that was lost on the way.
for (const file of named) {
  if (!firstStyles.includes(file) || isWhole(file)) files.set(file.src || file.href, Promise.resolve())
}

function isWhole({ sheet }: HTMLLinkElement): boolean {
  try {
    return [...sheet!.cssRules].at(-1)?.cssText.replaceAll(' ', '') === import.meta.env.VITE_FILE_END
  } catch {
    // Of a lost one nobody may read the rules.
    return false
  }
}

/** The style sheets that index.html names: without them nothing has its look. */
export const loadFirstStyles = () => Promise.all(firstStyles.map(({ href }) => fileAt(href)))

/**
 * Loads a part of the app after the files that it needs. Browsers never ask again for a module that they once failed to get,
 * or got half of. So scripts come into the browser's cache beforehand. A lost file is asked for a second time, and again
 * whenever the part is.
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

async function getStyles(address: string, isAnew?: boolean): Promise<void> {
  const place = styles.get(address) ?? document.head.appendChild(document.createElement('style'))
  styles.set(address, place)
  place.textContent = await getText(address, isAnew)
}

/** The browser keeps it for the import. */
async function getScript(address: string, isAnew?: boolean): Promise<void> {
  await getText(address, isAnew)
}

/** So long nothing comes over a connection that has gone dead, which doesn't say so. A slow one takes its time. */
const LONGEST_SILENCE = 30_000
/** Files that come at the same time share the connection. */
let lastSign = 0
const giveSign = () => (lastSign = performance.now())

/** Anew, past what the browser has kept: that may be half a file, or somebody else's page. */
async function getText(address: string, isAnew = false): Promise<string> {
  const connection = new AbortController()
  const watch = setInterval(() => {
    if (performance.now() - lastSign > LONGEST_SILENCE) connection.abort()
  }, 1000)
  giveSign()
  try {
    const reply = await fetch(address, { cache: isAnew ? 'reload' : 'default', signal: connection.signal })
    // Networks that want a sign-in of their own, and servers under repair, answer everything with their page.
    const isOwn = /(java|ecma)script|css/i.test(reply.headers.get('content-type') ?? '')
    if (!reply.ok || !isOwn) throw new Error(`File not found: ${address}`)
    const text = await textOf(reply)
    // Servers that shorten files may take the mark away.
    if (!isAnew && !text.endsWith(import.meta.env.VITE_FILE_END)) throw new Error(`Half a file: ${address}`)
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
    giveSign()
    text += value
  }
}
