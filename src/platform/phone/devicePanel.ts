import type * as browser from '../devicePanel'

export { ANSWERS_KEY, deviceQuestion } from '../devicePanel'

/*
 * A phone needs no stand-in. What it lacks after all is answered as in a release for browsers.
 */

export const presetAnswer: typeof browser.presetAnswer = () => undefined
export const askDevice: typeof browser.askDevice = async () => undefined
export const askDeviceForText: typeof browser.askDeviceForText = async () => undefined
