import { shallowReactive } from 'vue'
import { Abandoned, ignoreFailure, isUndecided, showFailure, takeFailureText } from '@/apis/config/failures'
import { t } from '@/lang'
import { EventBus } from '@/platform/events'
import { showToast, type ModalOptions } from '@/platform/messages'
import { topPage, usePageIfAny } from '@/platform/pages'
import { showModal } from '../modal'
import { leavePage, navigationHere, type Fields } from '../routing/navigation'
import type { PageName } from '../routing/pages'

/** The list that contains the new record, or its own page with the fields to open it. */
export type ListedOn = PageName | readonly [page: PageName, fields: Fields<PageName>]

interface Steps<Args extends unknown[], Result> {
  /** The question to ask before anything is sent. */
  confirm?(...args: Args): ModalOptions
  /**
   * Runs after a success: shows a message or opens the next page. `send` must not open pages: the action would think that the user has left.
   */
  done?(result: Result, ...args: Args): unknown
  /**
   * For actions that make something new. `told` is the message if the user has gone to another page meanwhile.
   * `listedOn` is where the user can check whether a request without a response was carried out, before they send it
   * again.
   */
  makes?: { told(): string; listedOn?: ListedOn }
  /** Called after a failure that has changed nothing. Loads the record again, because it may be outdated. */
  failed?(): unknown
  /**
   * The form is finished once it is sent. If the user returns to it, the page before it opens. Another tap repeats
   * `done`, but doesn't send again.
   */
  endsForm?: boolean
  /**
   * The user can choose again while the action is running. Only the latest choice counts. Not for actions with
   * `confirm`.
   */
  isChoice?: boolean
}

export interface Action<Args extends unknown[]> {
  /** For the button's spinner. */
  readonly isBusy: boolean
  /**
   * Does nothing while the action is running, unless it is a choice. Never rejects: failures are shown to the user once.
   */
  run(...args: Args): Promise<void>
}

/** An action that the user starts with a tap: asks for confirmation, sends the request once, and shows the result. */
export function useAction<Args extends unknown[], Result>(
  send: (...args: Args) => Promise<Result>,
  { confirm, done, makes, failed, endsForm, isChoice }: Steps<Args, Result> = {},
): Action<Args> {
  const page = usePageIfAny()
  const isHere = () => !page || page === topPage.value
  /** The result of a finished form. */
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
        const hasOpened = await done?.(result, ...args)
        // If the next page didn't open, the message is still needed.
        if (wasHere && !(makes && hasOpened === false)) return
        if (makes) showToast({ title: makes.told() })
        EventBus.emit('SENT_ELSEWHERE')
      } catch (failure) {
        if (run !== latest) return ignoreFailure(failure)
        if (isUndecided(failure)) EventBus.emit('SENT_ELSEWHERE')
        else if (!(failure instanceof Abandoned)) void failed?.()
        if (makes && isUndecided(failure)) await tellOfNoResponse(failure, makes.listedOn)
        else showFailure(failure)
      } finally {
        if (run === latest) action.isBusy = false
      }
    },
  })

  page?.on('show', () => sent && !action.isBusy && leavePage(page))

  /** There was no response, but the request may have been carried out. */
  async function tellOfNoResponse(failure: unknown, list?: ListedOn): Promise<void> {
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
    // The list below still shows its old content.
    EventBus.emit('SENT_ELSEWHERE')
  }

  return action
}
