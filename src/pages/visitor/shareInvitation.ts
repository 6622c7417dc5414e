import type { InvitationDetail } from '@/apis/accessControl'
import { offerShare } from '@/app/device/share'
import { pageAddress } from '@/app/routing/navigation'
import { RoleFormat } from '@/environment/formats'
import { pictureOrNone } from '@/static/pictureMap'
import { sharePictureMap } from '@/static/sharePictures'
import { useAppStore } from '@/store/app'
import { formatLetter } from './formatLetter'

/** Shares the pass with the visitors. The card opens that of the first one. */
export async function shareInvitation({ id, visitors }: InvitationDetail): Promise<void> {
  const format = useAppStore().currentFormat ?? RoleFormat.OFFICE
  await offerShare({
    title: '您有一份邀请',
    path: pageAddress('visitor/visitor-pass', { f: formatLetter(format), id, vid: visitors[0]?.id }),
    imageUrl: pictureOrNone(sharePictureMap, `./${format}/wx-share.png`) ?? '',
  })
}
