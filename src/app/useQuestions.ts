import { hasInjectionContext, inject, onScopeDispose, watch } from 'vue'
import { Abandoned, takeFailureText } from '@/apis/config/failures'
import { t } from '@/lang'
import { onEvent } from '@/platform/events'
import { pageKey, type Page } from '@/platform/pages'
import { useAppStore } from '@/store/app'
import { leavePage } from './navigation'

/** Pages that have something to show. */
const answered = new WeakSet<Page>()

/**
 * What the questions of a page to the services have in common. `again` is called when the app has come to another site,
 * and when something has gone through that the user had sent from a page that he has left since.
 */
export function useQuestions(again: () => void) {
  const page = hasInjectionContext() ? inject(pageKey, undefined) : undefined
  let wasAbandoned = false
  let isGone = false
  onScopeDispose(() => (isGone = true))
  watch(() => useAppStore().lbsDefault.id, again)
  onEvent('SENT_ELSEWHERE', again)

  /** A page that has nothing at all without a signed-in user closes. Answers whether it is such a page. */
  function closeWithoutUser(): boolean {
    if (!page || page.options.tab || answered.has(page)) return false
    void leavePage(page)
    return true
  }

  return {
    /**
     * Who left the sign-in page isn't sent there again by merely coming back. A page that another one covered when he did
     * closes now.
     */
    mayAsk(): boolean {
      const mayAsk = !wasAbandoned || useAppStore().isLogin
      if (!mayAsk) closeWithoutUser()
      return mayAsk
    },

    /**
     * For every question, with its failure if there was one. An answer may bring nothing to show. Once the page is gone, a
     * failure is nothing to anybody.
     */
    keepEnd(failure?: unknown, hasContent = !failure): void {
      if (isGone && failure) takeFailureText(failure)
      wasAbandoned = failure instanceof Abandoned
      if (page && hasContent) answered.add(page)
    },

    /** Why there is nothing to show. Where the page closes with the sign-in page that he has left, there is nothing to tell. */
    reasonFor(failure: unknown): string | undefined {
      if (!(failure instanceof Abandoned) || useAppStore().isLogin) return takeFailureText(failure)
      return closeWithoutUser() ? undefined : t('apis.session.signInToSee')
    },
  }
}
