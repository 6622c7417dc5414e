import { onScopeDispose, shallowReactive, type WatchSource } from 'vue'
import { useRequests } from './useRequests'

export interface Load<Data> {
  readonly status: 'loading' | 'ready' | 'failed'
  readonly data: Data | undefined
  /** The reason of a failure, as a text for the user. */
  readonly failureText: string
  /** Loads the data, for example each time the page is shown. Old data stays visible meanwhile. */
  load(): Promise<void>
  /** For the retry button. */
  retry(): Promise<void>
}

/**
 * Loads the data of a page. Only the latest request counts. `about` is what the data depends on, such as a month or a
 * tab: when it changes, the old data is removed and the new data loaded. The data is also loaded again when the current
 * site changes. 'nothing else' prevents that: for pages on which the user edits the data, or whose request opens another
 * site.
 */
export function useLoad<Data>(ask: () => Promise<Data>, about?: WatchSource | 'nothing else'): Load<Data> {
  let latest = 0

  const state = shallowReactive({
    status: 'loading' as Load<Data>['status'],
    data: undefined as Data | undefined,
    failureText: '',

    async load() {
      if (requests.maySend()) await state.retry()
      // The user is on another page, at another site. The data is loaded when they return.
      else latest ||= 1
    },

    async retry() {
      const request = (latest += 1)
      requests.begin()
      if (state.data === undefined) state.status = 'loading'
      try {
        const answer = await ask()
        if (request !== latest || requests.wasAway()) return
        requests.keepEnd(undefined, answer !== undefined)
        Object.assign(state, { status: 'ready', data: answer, failureText: '' })
      } catch (failure) {
        // Before the check below: when the user leaves the sign-in page, this page loads again before the old request fails.
        requests.keepEnd(failure)
        if (request !== latest || isMisled()) return
        // Old data stays visible. The request itself shows the failure.
        if (state.data !== undefined) return
        const failureText = requests.reasonFor(failure)
        if (failureText !== undefined) Object.assign(state, { status: 'failed', failureText })
      }
    },
  })

  const isFixed = about === 'nothing else'
  const isMisled = () => isFixed && requests.wasAway()
  const requests = useRequests(
    () => latest > 0 && (!isFixed || (isMisled() && state.status === 'loading')) && state.load(),
    () => {
      state.data = undefined
      if (latest > 0) void state.retry()
    },
    isFixed ? undefined : about,
  )
  onScopeDispose(() => (latest = -1))
  return state
}
