import { onScopeDispose, shallowReactive, watch, type WatchSource } from 'vue'
import { useAppStore } from '@/store/app'
import { useQuestions } from './useQuestions'

export interface Load<Data> {
  readonly status: 'loading' | 'ready' | 'failed'
  readonly data: Data | undefined
  /** Why it failed, in words for the user. */
  readonly failureText: string
  /** For every show of the page. What is already there stays in view while it is asked for again. */
  load(): Promise<void>
  /** For the user who asks again. */
  retry(): Promise<void>
}

/**
 * Asks a service for what a page shows. Only the latest question counts; a late answer is dropped. `about` is what the
 * question depends on (a month, a floor, a tab): when it changes, what was there goes and the service is asked again.
 * Where the user works on the answer, or the question itself leads to another site, it depends on nothing else.
 */
export function useLoad<Data>(ask: () => Promise<Data>, about?: WatchSource | 'nothing else'): Load<Data> {
  let latest = 0
  /** Where the latest question was asked. */
  let site = ''

  const state = shallowReactive({
    status: 'loading' as Load<Data>['status'],
    data: undefined as Data | undefined,
    failureText: '',

    async load() {
      if (questions.mayAsk()) await state.retry()
    },

    async retry() {
      const question = (latest += 1)
      site = useAppStore().lbsId
      if (state.data === undefined) state.status = 'loading'
      try {
        const answer = await ask()
        if (question !== latest) return
        questions.keepEnd(undefined, answer !== undefined)
        Object.assign(state, { status: 'ready', data: answer, failureText: '' })
      } catch (failure) {
        // Also of a former question: the page shows a moment before it hears that the user left the sign-in page.
        questions.keepEnd(failure)
        if (question !== latest) return
        // Beside what is still there, the call itself says that it failed.
        if (state.data !== undefined) return
        const failureText = questions.reasonFor(failure)
        if (failureText !== undefined) Object.assign(state, { status: 'failed', failureText })
      }
    },
  })

  if (about && about !== 'nothing else') {
    watch(about, () => {
      state.data = undefined
      if (latest > 0) void state.retry()
    })
  }
  const questions = useQuestions(() => {
    const isAsked = state.status === 'loading' && site === useAppStore().lbsId
    if (latest > 0 && !isAsked && about !== 'nothing else') void state.load()
  })
  onScopeDispose(() => (latest = -1))
  return state
}
