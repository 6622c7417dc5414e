import { beforeAll, beforeEach, expect, test } from 'vitest'
import { loadPack } from '@/lang'
import { ANSWERS_KEY } from '@/platform/devicePanel'
import { toasts } from '@/platform/messages'
import { storage } from '@/platform/storage'
import { redirectToMpInApp } from './miniProgram'

beforeAll(() => loadPack('zh'))

beforeEach(() => void (toasts.value = []))

test.each([
  [{ 'share services': 'fail' }, '获取分享服务失败。请稍后重试。'],
  [{ 'share services': 'none' }, '未检测到微信分享服务。请确认您已安装微信，然后重试。'],
  [{ 'share services': 'weixin', 'mini program': 'failed' }, 'not opened'],
  [{ 'share services': 'weixin', 'mini program': 'launched' }, ''],
])('the message if the phone responds with %o', async (answers, toast) => {
  storage.write(ANSWERS_KEY, answers)
  await redirectToMpInApp({ id: 'gh_mall', type: 2, path: '/pages/index' }, 'not opened')
  expect(toasts.value[0]?.text ?? '').toBe(toast)
})
