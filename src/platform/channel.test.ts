import { expect, test, vi } from 'vitest'
import { Channel } from './channel'

test('when a listener throws, the error is reported and the other listeners are called', () => {
  const report = vi.spyOn(globalThis, 'reportError').mockReturnValue()
  const channel = new Channel<{ signedIn: boolean }>()
  const heard: boolean[] = []
  channel.once('signedIn', () => {
    throw new Error('broken')
  })
  channel.on('signedIn', (answer) => heard.push(answer))
  channel.emit('signedIn', true)
  channel.emit('signedIn', false)
  expect(heard).toEqual([true, false])
  expect(report.mock.calls).toEqual([[new Error('broken')]])
})
