// @ts-check

/**
 * Signs in on the sign-in page, which must be open. Reads the letters in the picture, and asks the local gateway for
 * the SMS code.
 *
 * @param {import('playwright-core').Page} app
 * @param {string} address of the server with the app and its gateway
 * @param {string} phoneNumber
 */
export async function signIn(app, address, phoneNumber) {
  const page = app.locator('.page-frame:not([inert])')
  await page.getByPlaceholder('请输入您的手机号码').fill(phoneNumber)
  const picture = await page.locator('.captcha').getAttribute('src')
  const letters = [...decodeURIComponent(picture ?? '').matchAll(/<text[^>]*>(.)</g)].map(
    ([, letter]) => letter,
  )
  await page.getByPlaceholder('请输入图形验证码').fill(letters.join(''))
  await page.getByText('获取验证码').click()
  await page.getByText(/^\d+S$/).waitFor()
  await page.getByPlaceholder('请输入验证码').fill(await sentCode(app, address, phoneNumber))
  await page.getByRole('checkbox').click()
  await page.getByText('登录/注册').click()
}

/**
 * Returns the latest code that was sent to a phone number or an e-mail address.
 *
 * @param {import('playwright-core').Page} app
 * @param {string} address
 * @param {string} recipient
 */
export async function sentCode(app, address, recipient) {
  const reply = await app.request.get(`${address}/operator/codes/${recipient.replaceAll(' ', '')}`)
  if (!reply.ok()) throw new Error(`No code was sent to ${recipient}`)
  return reply.text()
}
