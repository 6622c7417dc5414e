import { markRaw, ref, type Component } from 'vue'

/** How the window around a page behaves. */
export interface PageOptions {
  /** Address without its leading slash. */
  path: string
  /** Shown by a native bar. */
  title: string
  /** One of the pages at the root of the stack, reached by switching tabs. */
  tab?: boolean
  /** The platform draws the bar; other pages draw their own. */
  nativeBar?: boolean
  barColor?: string
}

/** The fields of an address, as they stood there: nothing is decoded. */
export type PageQuery = Readonly<Record<string, string>>

export type PageEvent = 'show' | 'hide' | 'unload' | 'pullDown' | 'scroll' | 'share'
export type PageListener = (scrollTop: number) => unknown

export class Page {
  private static latestId = Date.now()

  /** Greater than that of every page before it, also of those before a reload. */
  readonly id = (Page.latestId += 1)
  /** On top of the stack, with the app in front. */
  isShown = false
  /** Where the page lies in the browser's history; the app's first entry is 0. */
  position = 0
  /** Whether the page slides over the one it was opened from. */
  slides = false
  /** A native bar then has a button for it. */
  readonly canBeShared = ref(false)
  /** Something on it is refreshed when the user pulls it down. */
  readonly canBePulled = ref(false)
  /** Whether the user has begun something there that he would lose with it. */
  isInUse = () => false
  /** Of a native bar. */
  readonly barColor = ref<string>()
  private readonly listeners = new Map<PageEvent, Set<PageListener>>()

  constructor(
    /** With leading slash and query, as given. */
    public address: string,
    readonly options: PageOptions,
    readonly view: Component,
  ) {
    this.barColor.value = options.barColor
    markRaw(this)
  }

  /** For its frame, which sees what the user does. */
  setUse(isInUse: () => boolean): void {
    this.isInUse = isInUse
  }

  get query(): PageQuery {
    return parseAddress(this.address).query
  }

  /** Takes a field that has done its work out of the address. */
  dropField(name: string): void {
    const [path, queryText] = splitOnce(this.address, '?')
    const others = queryText.split('&').filter((field) => field && splitOnce(field, '=')[0] !== name)
    this.address = path + (others.length > 0 ? `?${others.join('&')}` : '')
  }

  on(event: PageEvent, listener: PageListener): () => void {
    const known = this.listeners.get(event) ?? new Set()
    this.listeners.set(event, known.add(listener))
    return () => known.delete(listener)
  }

  /** Resolves when every listener is done, whatever became of it. */
  async emit(event: PageEvent, scrollTop = 0): Promise<void> {
    const listeners = [...(this.listeners.get(event) ?? [])]
    await Promise.all(
      listeners.map(async (listener) => listener(scrollTop)).map((run) => run.catch(reportError)),
    )
  }
}

export function parseAddress(address: string): { path: string; query: PageQuery } {
  const [path, queryText] = splitOnce(address, '?')
  const fields = queryText.split('&').filter(Boolean)
  return {
    path: path.replace(/^\//, ''),
    query: Object.fromEntries(fields.map((field) => splitOnce(field, '='))),
  }
}

function splitOnce(text: string, separator: string): [string, string] {
  const at = text.indexOf(separator)
  return at < 0 ? [text, ''] : [text.slice(0, at), text.slice(at + separator.length)]
}
