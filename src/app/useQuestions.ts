import { onScopeDispose, watch } from 'vue'
import { Abandoned, ignoreFailure, takeFailureText } from '@/apis/config/failures'
import { t } from '@/lang'
import { onEvent } from '@/platform/events'
import { topPage, usePageIfAny, type Page } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { leavePage } from './navigation'
import { hasLeftSiteOf, returnToSiteOf } from './usePageSite'

/** Pages that have content to show. */
const answered = new WeakSet<Page>()

/**
 * What `useLoad` and `useList` share. `again` is called when the site has changed, and when something was sent from a
 * page that the user has left. Then `isNews` is true: the response to a running request may not include it.
 */
export function useQuestions(again: (isNews: boolean) => void) {
  const page = usePageIfAny()
  let wasAbandoned = false
  let isGone = false
  onScopeDispose(() => (isGone = true))
  watch(
    () => useAppStore().lbsDefault.id,
    () => again(false),
  )
  onEvent('SENT_ELSEWHERE', () => again(true))

  /** Closes the page if it has no content. Returns false if the page stays: it has content, or is a tab page. */
  function closeWithoutUser(): boolean {
    if (!page || page.options.tab || answered.has(page)) return false
    void leavePage(page)
    return true
  }

  return {
    /**
     * Called before each request, which would otherwise return the data of the site that a link has opened. Returns
     * undefined if the user hasn't left the page yet: its request is then sent immediately.
     */
    returnToSite: () => page && returnToSiteOf(page),

    /**
     * Returns false if the user has left the sign-in page without signing in: another request would open it again. Then
     * also closes the page if it has no content, because it couldn't close while it was covered.
     *
     * Also returns false while the user is on another page, at another site. This page loads when they return.
     */
    mayAsk(): boolean {
      if (page && hasLeftSiteOf(page)) return false
      const mayAsk = !wasAbandoned || useAppStore().isLogin
      if (!mayAsk) closeWithoutUser()
      return mayAsk
    },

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
