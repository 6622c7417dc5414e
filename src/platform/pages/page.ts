import { markRaw, ref, type Component, type Ref } from 'vue'

/** How the window around a page behaves. */
export interface PageOptions {
  /** The address without its leading slash. */
  path: string
  /** The title in the native bar, for screen readers and on the error page. */
  title: string
  /** One of the tab pages at the bottom of the stack. */
  tab?: boolean
  /** The platform draws the bar. Other pages draw their own. */
  nativeBar?: boolean
  barColor?: string
}

/** The fields of an address, not decoded. */
export type PageQuery = Readonly<Record<string, string>>

export type PageEvent = 'show' | 'hide' | 'unload' | 'pullDown' | 'scroll' | 'share'
export type PageListener = (scrollTop: number) => unknown

export class Page {
  private static latestId = Date.now()

  /** Greater than the ids of all earlier pages, including those before a reload. */
  readonly id = (Page.latestId += 1)
  /** True while the page is on top and the app is in the foreground. */
  isShown = false
  /** The page's position in the browser's history; the app's first entry is 0. */
  position = 0
  /** True if the page slides in over the one that opened it. */
  slides = false
  /** Shows a share button in the native bar. */
  readonly canBeShared = ref(false)
  /** True if the page can be refreshed by pulling it down. */
  readonly canBePulled = ref(false)
  /** Returns true if the user has entered something that closing the page would lose. */
  isInUse = () => false
  /** The colour of the native bar. */
  readonly barColor = ref<string>()
  /** The title in the bar that the page draws itself. */
  readonly ownTitle = ref('')
  /** A text that a higher layer stores with the page (`keepNote`). */
  readonly note: Ref<string>
  private readonly listeners = new Map<PageEvent, Set<PageListener>>()

  constructor(
    /** With leading slash and query, not decoded. */
    public address: string,
    readonly options: PageOptions,
    readonly view: Component,
    note = '',
  ) {
    this.barColor.value = options.barColor
    this.note = ref(note)
    markRaw(this)
  }

  /** Set by the page's frame, which sees the user's input. */
  setUse(isInUse: () => boolean): void {
    this.isInUse = isInUse
  }

  /** The title in the page's bar, or an empty text. */
  get title(): string {
    return this.options.nativeBar ? this.options.title : this.ownTitle.value
  }

  get query(): PageQuery {
    return parseAddress(this.address).query
  }

  /** Removes a field from the address once it has been used. */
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

  /** Resolves when all listeners are done, whether or not they have failed. */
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
