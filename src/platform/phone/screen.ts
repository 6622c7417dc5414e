import { ScreenBrightness } from '@capacitor-community/screen-brightness'

export { scrollToElement } from '../screen'

/** An Android phone answers -1 while it follows the user's own setting, and takes that to return to it. */
export const getBrightness = async () => (await ScreenBrightness.getBrightness()).brightness

export const setBrightness = (brightness: number) => ScreenBrightness.setBrightness({ brightness })
