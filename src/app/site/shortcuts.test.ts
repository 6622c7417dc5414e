import { expect, test, vi } from 'vitest'
import { clearLaunchArguments, getLaunchArguments } from '@/platform/runtime'
import { checkAppShortcutLaunch } from './shortcuts'

vi.mock('@/platform/runtime')

test.each([
  ['{"type":"qrcode","userInfo":{"a":1}}', { type: 'qrcode', userInfo: { a: 1 } }],
  ['{"type":""}', undefined],
  ['null', undefined],
  ['qrcode', undefined],
  ['', undefined],
])('the shortcut in the launch arguments "%s" is returned once', async (launchArguments, launchOption) => {
  vi.mocked(getLaunchArguments).mockReturnValue(launchArguments)
  vi.mocked(clearLaunchArguments).mockImplementation(() => vi.mocked(getLaunchArguments).mockReturnValue(''))
  expect(await checkAppShortcutLaunch()).toEqual({
    launchViaShortcut: launchOption !== undefined,
    launchOption,
  })
  expect(await checkAppShortcutLaunch()).toEqual({ launchViaShortcut: false })
})
