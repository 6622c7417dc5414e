import { t } from '@/lang'
import { hideLoading, showLoading } from '@/platform/messages'

let latest: Promise<unknown> | undefined

/** Covers the app with a loading mask until the response is there, so that the user can't tap anything else. */
export async function whileLoading<Answer>(
  answer: Promise<Answer>,
  text = t('apis.request.loading'),
): Promise<Answer> {
  latest = answer
  showLoading(text)
  try {
    return await answer
  } finally {
    // The mask may belong to a newer request by now.
    if (latest === answer) hideLoading()
  }
}
