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

/**
 * A list that a service hands out page by page; the first has number 0. Only the latest question counts. `about` is
 * what the list depends on (a tab, a room): when it changes, the list begins anew.
 */
export function useList<Item>(
  ask: (page: number) => Promise<ListPage<Item>>,
  about?: WatchSource,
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

  /** Asks for pages one after the other. They take their place in the list together. */
  async function load(from: number, to: number): Promise<void> {
    const question = (latest += 1)
    site = useAppStore().lbsId
    state.status = 'loading'
    const added: Item[] = []
    let next = from
    let isLast = false
    try {
      while (next < to && !isLast) {
        const { content, last } = await ask(next)
        if (question !== latest) return
        added.push(...content)
        // A service that has nothing more to give sometimes forgets to say so.
        isLast = last || content.length === 0
        next += 1
      }
      pageCount = next
      questions.keepEnd()
      // The rows before them as they are now: the user may have changed some meanwhile.
      const items = from === 0 ? added : [...state.items, ...added]
      Object.assign(state, { items, status: 'ready', failureText: '', isFirst: false, isComplete: isLast })
    } catch (failure) {
      if (question !== latest) return
      questions.keepEnd(failure)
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
