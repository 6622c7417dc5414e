import { onScopeDispose, shallowReactive, watch, type WatchSource } from 'vue'
import { Abandoned, takeFailureText } from '@/apis/config/failures'
import { useAppStore } from '@/store/app'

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
 */
export function useLoad<Data>(ask: () => Promise<Data>, about?: WatchSource): Load<Data> {
  let latest = 0
  let wasAbandoned = false

  const state = shallowReactive({
    status: 'loading' as Load<Data>['status'],
    data: undefined as Data | undefined,
    failureText: '',

    async load() {
      // Who left the sign-in page isn't sent there again by merely coming back.
      if (!wasAbandoned || useAppStore().isLogin) await state.retry()
    },

    async retry() {
      const question = (latest += 1)
      if (state.data === undefined) state.status = 'loading'
      try {
        const answer = await ask()
        if (question !== latest) return
        wasAbandoned = false
        Object.assign(state, { status: 'ready', data: answer, failureText: '' })
      } catch (failure) {
        // Also of a former question: the page shows a moment before it hears that the user left the sign-in page.
        wasAbandoned = failure instanceof Abandoned
        if (question !== latest) return
        // Beside what is still there, the call itself says that it failed.
        if (state.data !== undefined) return
        Object.assign(state, { status: 'failed', failureText: takeFailureText(failure) })
      }
    },
  })

  if (about) {
    watch(about, () => {
      state.data = undefined
      if (latest > 0) void state.retry()
    })
  }
  onScopeDispose(() => (latest = -1))
  return state
}
