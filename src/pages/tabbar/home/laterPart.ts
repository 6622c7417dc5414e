import { defineAsyncComponent, type Component } from 'vue'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'

/** A part that the tab doesn't need at once. The user is told when it can't be had, as with pages. */
export function laterPart<Part extends Component>(load: () => Promise<{ default: Part }>, delay = 0): Part {
  return defineAsyncComponent<Part>({
    async loader() {
      if (delay > 0) await new Promise((resolve) => setTimeout(resolve, delay))
      return load()
    },
    onError(_, __, fail) {
      showToast({ title: t('apis.request.networkError') })
      fail()
    },
  })
}
