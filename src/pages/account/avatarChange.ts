import { uploadFiles } from '@/app/uploads'
import { t } from '@/lang'
import { hideLoading, showLoading, showToast } from '@/platform/messages'
import { updateProfile } from './profileUpdate'

/** Makes a local picture the user's own. When it can't be uploaded he keeps the one he has. */
export async function changeAvatar(path: string): Promise<void> {
  showLoading(t('apis.request.updating'))
  const uploaded = await uploadFiles([path]).catch(() => undefined)
  const [avatar] = uploaded?.urlReturnArr ?? []
  if (!avatar) showToast({ title: t('apis.request.error') })
  await updateProfile(avatar ? { avatar } : {})
  hideLoading()
}
