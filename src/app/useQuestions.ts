import { hasInjectionContext, inject, watch } from 'vue'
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
  watch(() => useAppStore().lbsDefault.id, again)
  onEvent('SENT_ELSEWHERE', again)

  return {
    /** Who left the sign-in page isn't sent there again by merely coming back. */
    mayAsk() {
      if (!wasAbandoned || useAppStore().isLogin) return true
      // It couldn't close while another page lay above it.
      if (page && !page.options.tab && !answered.has(page)) void leavePage(page)
      return false
    },

    /** For every question, with its failure if there was one. An answer may bring nothing to show. */
    keepEnd(failure?: unknown, hasContent = !failure): void {
      wasAbandoned = failure instanceof Abandoned
      if (page && hasContent) answered.add(page)
    },

    /**
     * Why there is nothing to show. A page that has nothing at all without a signed-in user closes with the sign-in page
     * that he has left: he is where he was before, and there is nothing to tell.
     */
    reasonFor(failure: unknown): string | undefined {
      if (!(failure instanceof Abandoned) || useAppStore().isLogin) return takeFailureText(failure)
      if (!page || page.options.tab || answered.has(page)) return t('apis.session.signInToSee')
      void leavePage(page)
      return undefined
    },
  }
}
