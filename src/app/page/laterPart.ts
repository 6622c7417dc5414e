import { defineAsyncComponent, type Component } from 'vue'
import { t, withTexts } from '@/lang'
import { showToast } from '@/platform/messages'
import { pageStack, usePageIfAny } from '@/platform/pages'
import { useTimers } from '@/utils/useTimers'
import { findNewRelease } from '../device/newRelease'

const PAUSE = 3000

/**
 * A component that the page can load later, such as a chart. If it fails to load, the user is told, and it is requested
 * again until it loads or the parent is unmounted. `waiting` is shown if loading takes a while.
 *
 * If only a newer release has the file, the app restarts, unless the user would lose input.
 */
export function laterPart<Part extends Component>(
  load: () => Promise<{ default: Part }>,
  waiting?: Component,
): Part {
  const page = usePageIfAny()
  const after = useTimers()
  return defineAsyncComponent<Part>({
    loader: () => withTexts(load()),
    loadingComponent: waiting,
    async onError(_, retry, __, attempts) {
      const restart = await findNewRelease()
      if (page?.isShown && !pageStack().some((open) => open.isInUse())) await restart?.()
      if (attempts === 1) showToast({ title: t('apis.request.networkError') })
      after(PAUSE, retry)
    },
  })
}
