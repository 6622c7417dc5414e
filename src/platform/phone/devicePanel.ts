import type * as browser from '../devicePanel'

export { ANSWERS_KEY, deviceQuestion } from '../devicePanel'

/*
 * Phones need no panel. If something is missing, the answer is the same as in a release for browsers.
 */

export const presetAnswer: typeof browser.presetAnswer = () => undefined
export const askDevice: typeof browser.askDevice = async () => undefined
export const askDeviceForText: typeof browser.askDeviceForText = async () => undefined
