import { onScopeDispose, toValue, watch, type WatchSource } from 'vue'
import { Abandoned, ignoreFailure, takeFailureText } from '@/apis/config/failures'
import { t } from '@/lang'
import { onEvent } from '@/platform/events'
import { topPage, usePageIfAny, type Page } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { leavePage } from '../routing/navigation'
import { isElsewhere } from '../site/pageSites'

/** Pages that have content to show. */
const answered = new WeakSet<Page>()

/**
 * What `useLoad` and `useList` share. `restart` is called when `about` has changed, and `again` when the site has changed
 * or something was sent from a page that the user has left.
 *
 * While the user is on another page, at another site, nothing is loaded: the response would be about that site. The data
 * is loaded again when they return.
 */
export function useRequests(again: () => unknown, restart: () => unknown, about?: WatchSource) {
  const page = usePageIfAny()
  const isAway = () => page !== undefined && isElsewhere(page)
  /** The site at the time of the latest request. Undefined if its response may be about another one. */
  let site: string | undefined
  let wasAbandoned = false
  let isGone = false
  onScopeDispose(() => (isGone = true))

  let known: unknown
  if (about) watch(() => (isAway() ? known : (known = toValue(about))), restart)

  function check(isNews: boolean): void {
    if (isAway()) site = undefined
    else if (isNews || site !== useAppStore().lbsId) again()
  }
  watch(
    () => isAway() || useAppStore().lbsId,
    () => check(false),
  )
  // A running request may not include the news.
  onEvent('SENT_ELSEWHERE', () => check(true))

  /** Closes the page if it has no content. Returns false if the page stays: it has content, or is a tab page. */
  function closeWithoutUser(): boolean {
    if (!page || page.options.tab || answered.has(page)) return false
    void leavePage(page)
    return true
  }

  return {
    /**
     * Returns false if the user has left the sign-in page without signing in: another request would open it again. Then
     * also closes the page if it has no content, because it couldn't close while it was covered.
     */
    maySend(): boolean {
      if (isAway()) return false
      const maySend = !wasAbandoned || useAppStore().isLogin
      if (!maySend) closeWithoutUser()
      return maySend
    },

    /** Called before each request. */
    begin: () => (site = isAway() ? undefined : useAppStore().lbsId),

    /**
     * Returns true if the user has been on another page, at another site, since the latest request began. Its response may
     * be about that site. The request is repeated when they return.
     */
    wasAway: () => site === undefined,

    /**
     * Called after each request, with its failure if there was one. `hasContent` is false if the response was empty.
     * On other pages, the user isn't told of failures.
     */
    keepEnd(failure?: unknown, hasContent = !failure): void {
      if (failure && (isGone || (page && page !== topPage.value))) ignoreFailure(failure)
      wasAbandoned = failure instanceof Abandoned
      if (page && hasContent) answered.add(page)
    },

    /** Returns the text for a failure; undefined if the page closes anyway. */
    reasonFor(failure: unknown): string | undefined {
      if (!(failure instanceof Abandoned) || useAppStore().isLogin) return takeFailureText(failure)
      return closeWithoutUser() ? undefined : t('apis.session.signInToSee')
    },
  }
}
