import { defineAsyncComponent, type Component } from 'vue'
import { t, withTexts } from '@/lang'
import { showToast } from '@/platform/messages'

/** A part that the tab doesn't need at once. The user is told when it can't be had, as with pages. */
export function laterPart<Part extends Component>(load: () => Promise<{ default: Part }>): Part {
  return defineAsyncComponent<Part>({
    loader: () => withTexts(load()),
    onError(_, retry, __, attempts) {
      if (attempts === 1) showToast({ title: t('apis.request.networkError') })
      setTimeout(retry, 3000)
    },
  })
}
