import { defineAsyncComponent, type Component } from 'vue'
import { t, withTexts } from '@/lang'
import { showToast } from '@/platform/messages'
import { useTimers } from '@/utils/useTimers'

const PAUSE = 3000

/**
 * A component that the page can load later, such as a chart. If it fails to load, the user is told, and it is requested
 * again until it loads or the parent is unmounted. `waiting` is shown if loading takes a while.
 */
export function laterPart<Part extends Component>(
  load: () => Promise<{ default: Part }>,
  waiting?: Component,
): Part {
  const after = useTimers()
  return defineAsyncComponent<Part>({
    loader: () => withTexts(load()),
    loadingComponent: waiting,
    onError(_, retry, __, attempts) {
      if (attempts === 1) showToast({ title: t('apis.request.networkError') })
      after(PAUSE, retry)
    },
  })
}
