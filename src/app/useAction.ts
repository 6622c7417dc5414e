import { hasInjectionContext, inject, shallowReactive } from 'vue'
import { isUndecided, showFailure, takeFailureText } from '@/apis/config/failures'
import { t } from '@/lang'
import { EventBus } from '@/platform/events'
import { showToast, type ModalOptions } from '@/platform/messages'
import { pageKey, topPage } from '@/platform/pages'
import { showModal } from './modal'
import { navigationHere } from './navigation'
import type { PageName } from './pages'

interface Steps<Args extends unknown[], Result> {
  /** What the user is to confirm before anything is sent. */
  confirm?(...args: Args): ModalOptions
  /** Only after success: tells the user and leads on. */
  done?(result: Result, ...args: Args): unknown
  /**
   * For what leads on to a page that says so: what he reads who has gone elsewhere meanwhile. Something new may be listed
   * somewhere: whoever got no answer looks there before he sends it a second time.
   */
  makes?: { told(): string; listedOn?: PageName }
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
  { confirm, done, makes }: Steps<Args, Result> = {},
): Action<Args> {
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  const isHere = () => !page || page === topPage.value

  const action = shallowReactive({
    isBusy: false,

    async run(...args: Args) {
      if (action.isBusy) return
      action.isBusy = true
      try {
        if (confirm && (await showModal(confirm(...args))) !== 'confirm') return
        const result = await send(...args)
        const wasHere = isHere()
        await done?.(result, ...args)
        if (wasHere) return
        if (makes) showToast({ title: makes.told() })
        EventBus.emit('SENT_ELSEWHERE')
      } catch (failure) {
        if (isUndecided(failure)) EventBus.emit('SENT_ELSEWHERE')
        if (makes && isUndecided(failure)) await tellOfSilence(failure, makes.listedOn)
        else showFailure(failure)
      } finally {
        action.isBusy = false
      }
    },
  })

  /** The service may have done it, although nobody said so. */
  async function tellOfSilence(failure: unknown, list?: PageName): Promise<void> {
    takeFailureText(failure)
    const content = t(list ? 'apis.request.mayHaveWorked' : 'apis.request.mayHaveWorkedUnlisted')
    if (!list || !isHere()) return showToast({ title: content, duration: 5000 })
    const { redirectOrBackTo } = navigationHere()
    const answer = await showModal({
      content,
      confirmText: t('apis.request.seeList'),
      cancelText: t('apis.request.stayHere'),
    })
    if (answer === 'confirm') await redirectOrBackTo(list)
  }

  return action
}
