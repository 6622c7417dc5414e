import { pictureMap } from './pictureMap'

/** Cards of shared visitor invitations: "./residence/wx-share.png". */
export const sharePictureMap = pictureMap(
  import.meta.glob<string>('./img/access/share/*/*.png', { query: '?url', import: 'default', eager: true }),
  './img/access/share',
)
