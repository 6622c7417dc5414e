import { onScopeDispose, shallowReactive, watch, type WatchSource } from 'vue'
import { useAppStore } from '@/store/app'
import { useQuestions } from './useQuestions'

/** One page of a list, as most services hand it out. */
export interface ListPage<Item> {
  content: readonly Item[]
  last: boolean
}

export interface List<Item> {
  readonly items: readonly Item[]
  /** Of the latest question. */
  readonly status: 'loading' | 'ready' | 'failed'
  /** Why it failed, in words for the user. */
  readonly failureText: string
  /** No page has arrived yet. */
  readonly isFirst: boolean
  readonly isComplete: boolean
  /** Asks for the next page, unless one is on its way or the last one failed. */
  more(): Promise<void>
  /** For every show of the page: asks again for what is there, which stays in view meanwhile. */
  refresh(): Promise<void>
  /** For the user who asks again. */
  retry(): Promise<void>
  /** Puts something else in the place of an item, after what the user did to it. */
  change(changed: (item: Item) => Item): void
}

/** What of a list fits, for tabs that choose among what is loaded. */
export function filterList<Item>(list: List<Item>, fits: (item: Item) => boolean): List<Item> {
  return { ...list, items: list.items.filter(fits) }
}

const contentOf = (row: unknown) => JSON.stringify(row)

/** So many pages are on their way at the same time. */
const AT_ONCE = 3

/**
 * A list that a service hands out page by page; the first has number 0. Only the latest question counts. `about` is
 * what the list depends on (a tab, a room): when it changes, the list begins anew. `answered` hears of the pages in
 * their order, which their answers may not keep, with all rows up to there.
 */
export function useList<Item, Answer extends ListPage<Item> = ListPage<Item>>(
  ask: (page: number) => Promise<Answer & ListPage<Item>>,
  about?: WatchSource,
  answered?: (answer: Answer, page: number, rows: readonly Item[]) => void,
): List<Item> {
  let latest = 0
  let pageCount = 0
  /** Where the latest question was asked. */
  let site = ''

  const state = shallowReactive({
    items: [] as readonly Item[],
    status: 'loading' as List<Item>['status'],
    failureText: '',
    isFirst: true,
    isComplete: false,

    async more() {
      if (state.status === 'ready' && !state.isComplete) await load(pageCount, pageCount + 1)
    },

    async refresh() {
      if (questions.mayAsk()) await load(0, Math.max(1, pageCount))
    },

    retry: () => load(pageCount, pageCount + 1),

    change(changed: (item: Item) => Item) {
      state.items = state.items.map(changed)
    },
  })

  async function* answersInOrder(from: number, to: number): AsyncGenerator<Answer> {
    const asked: Promise<Answer>[] = []
    for (let next = from; next < to; next += 1) {
      // The first one goes alone: often it is the last.
      const end = next === from ? next + 1 : Math.min(next + AT_ONCE, to)
      while (from + asked.length < end) {
        const answer = ask(from + asked.length)
        // What lies behind the last page is nothing to anybody, not even its failure.
        answer.catch(() => undefined)
        asked.push(answer)
      }
      yield asked[next - from]!
    }
  }

  /** The pages take their place in the list together. */
  async function load(from: number, to: number): Promise<void> {
    const question = (latest += 1)
    site = useAppStore().lbsId
    state.status = 'loading'
    // A new row above the others moves one on to the next page, which then has it, too.
    const known = new Set(from === 0 ? [] : state.items.map(contentOf))
    const added: Item[] = []
    // The rows before them as they are now: the user may have changed some meanwhile.
    const rows = () => (from === 0 ? added : [...state.items, ...added])
    let next = from
    let isLast = false
    try {
      for await (const answer of answersInOrder(from, to)) {
        if (question !== latest) return
        const fresh = answer.content.filter((row) => !known.has(contentOf(row)))
        fresh.forEach((row) => known.add(contentOf(row)))
        added.push(...fresh)
        answered?.(answer, next, rows())
        next += 1
        // A service that has nothing more to give sometimes forgets to say so.
        isLast = answer.last || fresh.length === 0
        if (isLast) break
      }
      pageCount = next
      questions.keepEnd()
      Object.assign(state, {
        items: rows(),
        status: 'ready',
        failureText: '',
        isFirst: false,
        isComplete: isLast,
      })
    } catch (failure) {
      questions.keepEnd(failure)
      if (question !== latest) return
      // What a refresh couldn't renew is still good to read; the call itself says that it failed.
      if (from === 0 && !state.isFirst) {
        state.status = 'ready'
        return
      }
      const failureText = questions.reasonFor(failure)
      if (failureText !== undefined) Object.assign(state, { status: 'failed', failureText })
    }
  }

  if (about) {
    watch(about, () => {
      pageCount = 0
      Object.assign(state, { items: [], isFirst: true, isComplete: false })
      if (latest > 0) void load(0, 1)
    })
  }
  const questions = useQuestions(() => {
    const isAsked = state.status === 'loading' && site === useAppStore().lbsId
    if (latest > 0 && !isAsked) void state.refresh()
  })
  onScopeDispose(() => (latest = -1))
  return state
}
