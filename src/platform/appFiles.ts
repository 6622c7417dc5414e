/** Scripts and style sheets of the app that are there or on their way: at first those that index.html names. */
const files = new Map<string, Promise<unknown>>(
  [...document.querySelectorAll<HTMLScriptElement & HTMLLinkElement>('script, link')].map(({ src, href }) => [
    src || href,
    Promise.resolve(),
  ]),
)
/** Their places in the head, which style sheets keep: later ones win over earlier ones. */
const lost = new Map<string, HTMLLinkElement>()

/**
 * Loads a part of the app after the files that it needs. Browsers never ask again for a module that they once failed to get.
 * So scripts come into the browser's cache beforehand. A lost file is asked for a second time, and again whenever the part is.
 */
export async function loadPart<Part>(
  load: () => Promise<Part>,
  names: readonly string[],
  from: string,
): Promise<Part> {
  const addresses = names.map((name) => new URL(name, from).href)
  await Promise.all(addresses.map(fileAt))
  try {
    return await load()
  } catch (error) {
    // The browser may have kept half a file for good. The next start finds whole ones.
    for (const address of addresses) fetch(address, { cache: 'reload' }).catch(() => undefined)
    throw error
  }
}

function fileAt(address: string): Promise<unknown> {
  const known = files.get(address)
  if (known) return known
  const get = address.endsWith('.css') ? getStyles : getScript
  const file = get(address).catch(() => after(PAUSE, () => get(address)))
  files.set(address, file)
  file.catch(() => files.delete(address))
  return file
}

const PAUSE = 500

async function after<Result>(pause: number, act: () => Promise<Result>): Promise<Result> {
  await new Promise((resolve) => setTimeout(resolve, pause))
  return act()
}

async function getScript(address: string): Promise<void> {
  const reply = await fetch(address)
  // Networks that want a sign-in of their own, and servers under repair, answer everything with their page.
  const isScript = reply.headers.get('content-type')?.includes('javascript')
  if (!reply.ok || !isScript) throw new Error(`File not found: ${address}`)
  await reply.arrayBuffer()
}

function getStyles(address: string): Promise<void> {
  const link = document.createElement('link')
  link.rel = 'stylesheet'
  link.crossOrigin = ''
  link.href = address
  return new Promise((resolve, reject) => {
    const fail = () => {
      lost.set(address, link)
      reject(new Error(`Styles not loaded: ${address}`))
    }
    link.onload = () => (link.sheet?.cssRules.length ? resolve() : fail())
    link.onerror = fail
    const former = lost.get(address)
    lost.delete(address)
    if (former) former.replaceWith(link)
    else document.head.append(link)
  })
}
