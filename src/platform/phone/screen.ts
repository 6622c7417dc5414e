import { ScreenBrightness } from '@capacitor-community/screen-brightness'

export { scrollToElement } from '../screen'

/** Android returns -1 while the phone follows the user's own setting. Setting -1 restores that. */
export const getBrightness = async () => (await ScreenBrightness.getBrightness()).brightness

export const setBrightness = (brightness: number) => ScreenBrightness.setBrightness({ brightness })
