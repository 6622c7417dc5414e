import { hasInjectionContext, inject, shallowReactive } from 'vue'
import { Abandoned, isUndecided, showFailure, takeFailureText } from '@/apis/config/failures'
import { t } from '@/lang'
import { EventBus } from '@/platform/events'
import { showToast, type ModalOptions } from '@/platform/messages'
import { pageKey, topPage } from '@/platform/pages'
import { showModal } from './modal'
import { leavePage, navigationHere, type Fields } from './navigation'
import type { PageName } from './pages'

/** Where something new is listed. What is listed nowhere has a page of its own, with the fields that it opens with. */
export type ListedOn = PageName | readonly [page: PageName, fields: Fields<PageName>]

interface Steps<Args extends unknown[], Result> {
  /** What the user is to confirm before anything is sent. */
  confirm?(...args: Args): ModalOptions
  /** Only after success: tells the user and leads on. Where `send` does so, he seems to have gone elsewhere by himself. */
  done?(result: Result, ...args: Args): unknown
  /**
   * For what leads on to a page that says so: what he reads who has gone elsewhere meanwhile. Something new may be listed
   * somewhere: whoever got no answer looks there before he sends it a second time.
   */
  makes?: { told(): string; listedOn?: ListedOn }
  /** Asks for the record again that was refused: it is further than the page knows. */
  refused?(): unknown
  /**
   * The form is over once it is sent. Whoever comes back to it, from a page that a link had opened meanwhile, is led on to
   * the page before it, and another tap only leads on.
   */
  endsForm?: boolean
  /** The user may choose anew while it is at work: then only his latest choice is done. Not for what he is to confirm. */
  isChoice?: boolean
}

export interface Action<Args extends unknown[]> {
  /** For the button's spinner. */
  readonly isBusy: boolean
  /** Does nothing while it is still at work, but for a choice. Never rejects: the user is told of a failure, once. */
  run(...args: Args): Promise<void>
}

/** Something that the user does once: he is asked, it is sent, and he is told how it ended. */
export function useAction<Args extends unknown[], Result>(
  send: (...args: Args) => Promise<Result>,
  { confirm, done, makes, refused, endsForm, isChoice }: Steps<Args, Result> = {},
): Action<Args> {
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  const isHere = () => !page || page === topPage.value
  /** What a form that is over brought about. */
  let sent: { result: Result } | undefined
  let latest = 0

  const action = shallowReactive({
    isBusy: false,

    async run(...args: Args) {
      if (action.isBusy && !isChoice) return
      const run = (latest += 1)
      action.isBusy = true
      try {
        if (confirm && (await showModal(confirm(...args))) !== 'confirm') return
        const result = sent ? sent.result : await send(...args)
        if (run !== latest) return
        if (endsForm) sent = { result }
        const wasHere = isHere()
        const hasLedOn = await done?.(result, ...args)
        // The page that says so may be lost, or have been given up on its way.
        if (wasHere && !(makes && hasLedOn === false)) return
        if (makes) showToast({ title: makes.told() })
        EventBus.emit('SENT_ELSEWHERE')
      } catch (failure) {
        if (run !== latest) return void takeFailureText(failure)
        if (isUndecided(failure)) EventBus.emit('SENT_ELSEWHERE')
        else if (!(failure instanceof Abandoned)) void refused?.()
        if (makes && isUndecided(failure)) await tellOfSilence(failure, makes.listedOn)
        else showFailure(failure)
      } finally {
        if (run === latest) action.isBusy = false
      }
    },
  })

  page?.on('show', () => sent && !action.isBusy && leavePage(page))

  /** The service may have done it, although nobody said so. */
  async function tellOfSilence(failure: unknown, list?: ListedOn): Promise<void> {
    takeFailureText(failure)
    const content = t(list ? 'apis.request.mayHaveWorked' : 'apis.request.mayHaveWorkedUnlisted')
    if (!list || !isHere()) return showToast({ title: content, duration: 5000 })
    const { redirectOrBackTo } = navigationHere()
    const answer = await showModal({
      content,
      confirmText: t('apis.request.seeList'),
      cancelText: t('apis.request.stayHere'),
    })
    if (answer !== 'confirm') return
    const [name, fields] = typeof list === 'string' ? [list] : list
    await redirectOrBackTo(name, fields)
    // A list that stood below shows what was there when he left it.
    EventBus.emit('SENT_ELSEWHERE')
  }

  return action
}
