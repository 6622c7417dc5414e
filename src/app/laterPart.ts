import { defineAsyncComponent, type Component } from 'vue'
import { t, withTexts } from '@/lang'
import { showToast } from '@/platform/messages'
import { useTimers } from '@/utils/useTimers'

const PAUSE = 3000

/**
 * A part that a page doesn't need at once. The user is told when it can't be had, as with pages, and it takes its place as
 * soon as it can. It is asked for as long as the component stands that has it. `waiting` stands there when that takes a while.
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
