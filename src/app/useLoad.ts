import { onScopeDispose, shallowReactive } from 'vue'
import { isSessionOver } from '@/apis/config/failures'
import { useAppStore } from '@/store/app'

export interface Load<Data> {
  readonly status: 'loading' | 'ready' | 'failed'
  readonly data: Data | undefined
  /** For every show of the page. What is already there stays in view while it is asked for again. */
  load(): Promise<void>
  /** For the user who asks again. */
  retry(): Promise<void>
}

/** Asks a service for what a page shows. Only the latest question counts; a late answer is dropped. */
export function useLoad<Data>(ask: () => Promise<Data | undefined>): Load<Data> {
  let latest = 0
  let wasAbandoned = false

  const state = shallowReactive({
    status: 'loading' as Load<Data>['status'],
    data: undefined as Data | undefined,

    async load() {
      // Who left the sign-in page isn't sent there again by merely coming back.
      if (!wasAbandoned || useAppStore().isLogin) await state.retry()
    },

    async retry() {
      const question = (latest += 1)
      if (state.data === undefined) state.status = 'loading'
      const { answer, isAbandoned } = await ask().then(
        (reply) => ({ answer: reply, isAbandoned: reply === undefined }),
        (failure) => ({ answer: undefined, isAbandoned: isSessionOver(failure) }),
      )
      if (question !== latest) return
      wasAbandoned = isAbandoned
      state.data = answer ?? state.data
      state.status = state.data === undefined ? 'failed' : 'ready'
    },
  })

  onScopeDispose(() => (latest = -1))
  return state
}
