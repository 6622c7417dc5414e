import { shallowReactive } from 'vue'
import { showFailure } from '@/apis/config/failures'
import type { ModalOptions } from '@/platform/messages'
import { showModal } from './modal'

interface Steps<Args extends unknown[], Result> {
  /** What the user is to confirm before anything is sent. */
  confirm?(...args: Args): ModalOptions
  /** Only after success: tells the user and leads on. */
  done?(result: Result, ...args: Args): unknown
}

export interface Action<Args extends unknown[]> {
  /** For the button's spinner. */
  readonly isBusy: boolean
  /** Does nothing while it is still at work. Never rejects: the user is told of a failure, once. */
  run(...args: Args): Promise<void>
}

/** Something that the user does once: he is asked, it is sent, and he is told how it ended. */
export function useAction<Args extends unknown[], Result>(
  send: (...args: Args) => Promise<Result>,
  { confirm, done }: Steps<Args, Result> = {},
): Action<Args> {
  const action = shallowReactive({
    isBusy: false,

    async run(...args: Args) {
      if (action.isBusy) return
      action.isBusy = true
      try {
        if (confirm && (await showModal(confirm(...args))) !== 'confirm') return
        const result = await send(...args)
        await done?.(result, ...args)
      } catch (failure) {
        showFailure(failure)
      } finally {
        action.isBusy = false
      }
    },
  })
  return action
}
