import { t } from '@/lang'
import { hideLoading, showLoading } from '@/platform/messages'

/** Covers the app with the indicator until the answer is there, so that nothing else is tapped meanwhile. */
export async function whileLoading<Answer>(
  answer: Promise<Answer>,
  text = t('apis.request.loading'),
): Promise<Answer> {
  showLoading(text)
  try {
    return await answer
  } finally {
    hideLoading()
  }
}
