import { onScopeDispose, shallowReactive, type WatchSource } from 'vue'
import { useRequests } from './useRequests'

/** One page of a list, as most services return it. */
export interface ListPage<Item> {
  content: readonly Item[]
  last: boolean
}

export interface List<Item> {
  readonly items: readonly Item[]
  /** The status of the latest request. */
  readonly status: 'loading' | 'ready' | 'failed'
  /** The reason of a failure, as a text for the user. */
  readonly failureText: string
  /** True until the first page is loaded. */
  readonly isFirst: boolean
  readonly isComplete: boolean
  /** Loads the next page, unless one is loading or the last one has failed. */
  more(): Promise<void>
  /** Loads all rows again, for example each time the page is shown. The old ones stay visible meanwhile. */
  refresh(): Promise<void>
  /** For the retry button. */
  retry(): Promise<void>
  /** Replaces rows that the user has changed, also those that are still loading. */
  change(changed: (item: Item) => Item): void
}

/** Returns the list with matching rows only, for tabs that share one list. */
export function filterList<Item>(list: List<Item>, fits: (item: Item) => boolean): List<Item> {
  return { ...list, items: list.items.filter(fits) }
}

const contentOf = (row: unknown) => JSON.stringify(row)

/** How many pages load at the same time. */
const AT_ONCE = 3

/**
 * A list that a service returns page by page, starting with page 0. Only the latest request counts. `about` is what the
 * list depends on, such as a tab or a room: when it changes, the list starts again. `answered` is called for each page
 * in order, with all rows so far.
 */
export function useList<Item, Answer extends ListPage<Item> = ListPage<Item>>(
  ask: (page: number) => Promise<Answer & ListPage<Item>>,
  about?: WatchSource,
  answered?: (answer: Answer, page: number, rows: readonly Item[]) => void,
): List<Item> {
  let latest = 0
  let pageCount = 0
  /** What the user has changed during the latest request. Its response may not include that. */
  let changes: ((item: Item) => Item)[] = []

  const state = shallowReactive({
    items: [] as readonly Item[],
    status: 'loading' as List<Item>['status'],
    failureText: '',
    isFirst: true,
    isComplete: false,

    async more() {
      if (state.status === 'ready' && !state.isComplete && !requests.wasAway())
        await load(pageCount, pageCount + 1)
    },

    async refresh() {
      if (requests.maySend()) await load(0, Math.max(1, pageCount))
      // The user is on another page, at another site. The list is loaded when they return.
      else latest ||= 1
    },

    retry: () => load(pageCount, pageCount + 1),

    change(changed: (item: Item) => Item) {
      if (state.status === 'loading') changes.push(changed)
      state.items = state.items.map(changed)
    },
  })

  async function* answersInOrder(from: number, to: number): AsyncGenerator<Answer> {
    const asked: Promise<Answer>[] = []
    for (let next = from; next < to; next += 1) {
      // The first page loads alone, because it is often the only one.
      const end = next === from ? next + 1 : Math.min(next + AT_ONCE, to)
      while (from + asked.length < end) {
        const answer = ask(from + asked.length)
        // A failure after the last page doesn't matter.
        answer.catch(() => undefined)
        asked.push(answer)
      }
      yield asked[next - from]!
    }
  }

  /** Adds all these pages to the list together. */
  async function load(from: number, to: number): Promise<void> {
    const request = (latest += 1)
    requests.begin()
    changes = []
    state.status = 'loading'
    // If a new row was added at the top, the last row of a page is also the first one of the next.
    const known = new Set(from === 0 ? [] : state.items.map(contentOf))
    const added: Item[] = []
    // Read at the end, because the user may have changed rows meanwhile.
    const rows = () => {
      const loaded = changes.reduce((items, changed) => items.map(changed), added)
      return from === 0 ? loaded : [...state.items, ...loaded]
    }
    let next = from
    let isLast = false
    try {
      for await (const answer of answersInOrder(from, to)) {
        if (request !== latest || requests.wasAway()) return
        const fresh = answer.content.filter((row) => !known.has(contentOf(row)))
        fresh.forEach((row) => known.add(contentOf(row)))
        added.push(...fresh)
        answered?.(answer, next, rows())
        next += 1
        // Some services don't mark their last page.
        isLast = answer.last || fresh.length === 0
        if (isLast) break
      }
      pageCount = next
      requests.keepEnd()
      Object.assign(state, {
        items: rows(),
        status: 'ready',
        failureText: '',
        isFirst: false,
        isComplete: isLast,
      })
    } catch (failure) {
      requests.keepEnd(failure)
      if (request !== latest) return
      // If the rows can't be loaded again, the old ones stay. The request itself shows the failure.
      if (from === 0 && !state.isFirst) {
        state.status = 'ready'
        return
      }
      const failureText = requests.reasonFor(failure)
      if (failureText !== undefined) Object.assign(state, { status: 'failed', failureText })
    }
  }

  const requests = useRequests(
    () => latest > 0 && state.refresh(),
    () => {
      pageCount = 0
      Object.assign(state, { items: [], isFirst: true, isComplete: false })
      if (latest > 0) void load(0, 1)
    },
    about,
  )
  onScopeDispose(() => (latest = -1))
  return state
}
