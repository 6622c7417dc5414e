import { t } from '@/lang'
import { hideLoading, showLoading } from '@/platform/messages'

let latest: Promise<unknown> | undefined

/** Covers the app with the indicator until the answer is there, so that nothing else is tapped meanwhile. */
export async function whileLoading<Answer>(
  answer: Promise<Answer>,
  text = t('apis.request.loading'),
): Promise<Answer> {
  latest = answer
  showLoading(text)
  try {
    return await answer
  } finally {
    // The user may wait for something else by now, such as another choice.
    if (latest === answer) hideLoading()
  }
}
