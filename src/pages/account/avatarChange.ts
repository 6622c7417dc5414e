import { uploadFiles } from '@/app/device/uploads'
import { whileLoading } from '@/app/whileLoading'
import { t } from '@/lang'
import { showToast } from '@/platform/messages'
import { updateProfile } from './profileUpdate'

/** Makes a local picture the user's portrait. */
export async function changeAvatar(path: string): Promise<void> {
  await whileLoading(save(path), t('apis.request.updating'))
}

/** If the upload fails, the old picture stays. */
async function save(path: string): Promise<void> {
  const uploaded = await uploadFiles([path]).catch(() => undefined)
  const [avatar] = uploaded?.urlReturnArr ?? []
  if (!avatar) showToast({ title: t('apis.request.error') })
  await updateProfile(avatar ? { avatar } : {})
}
