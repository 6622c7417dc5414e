import { Hono } from 'hono'
import type { AgreementCheck, UserBasics, UserUpdate, Vehicle } from '../../src/apis/profile'
import type { CustomerUser } from '../../src/store/records'
import { newCaptcha, redeemCode, refuseCode, sendCode, solveCaptcha } from '../codes'
import { ok, refuse } from '../reply'
import { endSession, signedIn } from '../session'
import { people, personOf } from '../world/people'
import { newId } from '../world/stamps'

/** The user's record, vehicles, default site and agreements, and the codes that confirm changes. */
export const profile = new Hono()
  .get('/v1/customer/users/current', signedIn, (context) => ok<CustomerUser>(context, context.var.user))
  .put('/v1/customer/users/basic/info', signedIn, async (context) => {
    const { nickName, gender, birthDate } = await context.req.json<UserBasics>()
    Object.assign(context.var.user, { nickName, gender, birthDate })
    return ok(context, null)
  })
  .put('/v1/customer/users/renovate', signedIn, async (context) => {
    const { name, ...update } = await context.req.json<UserUpdate>()
    const { birthDate, email } = update
    Object.assign(context.var.user, update, {
      nickName: name,
      birthDate: birthDate ?? '',
      email: email ?? '',
    })
    return ok(context, null)
  })
  .put('/v1/customer/users/modify/phone-number', signedIn, async (context) => {
    const { phoneNumber, verifyCode } = await context.req.json<{ phoneNumber: string; verifyCode: string }>()
    if (!redeemCode(phoneNumber, verifyCode)) return refuseCode(context)
    if (people.some(({ user }) => user.phoneNumber === phoneNumber)) {
      return refuse(context, '404022', { zh: '该手机号已被使用', en: 'This number is already in use' })
    }
    context.var.user.phoneNumber = phoneNumber
    return ok(context, null)
  })
  .put('/v1/customer/users/reset-password', signedIn, async (context) => {
    const person = personOf(context.var.user)
    const { newPassword, oldPassword } = await context.req.json<Record<string, string>>()
    if (oldPassword !== person.password) {
      return refuse(context, '404023', { zh: '原密码错误', en: 'The old password is wrong' })
    }
    person.password = newPassword ?? ''
    return ok(context, null)
  })
  .put('/v1/customer/users/setPassword', signedIn, async (context) => {
    const { password } = await context.req.json<{ password: string }>()
    personOf(context.var.user).password = password
    context.var.user.passwordInitialized = true
    return ok(context, null)
  })
  .delete('/v1/customer/users/invalid', signedIn, async (context) => {
    const { user } = context.var
    const { verifyCode } = await context.req.json<{ verifyCode: string }>()
    if (!redeemCode(user.phoneNumber, verifyCode)) return refuseCode(context)
    endSession(user)
    people.splice(people.indexOf(personOf(user)), 1)
    return ok(context, null)
  })

  .get('/v1/customer/vehicles', signedIn, (context) =>
    ok<Vehicle[]>(context, personOf(context.var.user).vehicles),
  )
  .post('/v1/customer/vehicles', signedIn, async (context) => {
    const { vehicles } = personOf(context.var.user)
    const vehicle = await context.req.json<Omit<Vehicle, 'id'>>()
    if (vehicles.some(({ vehicleNo }) => vehicleNo === vehicle.vehicleNo)) {
      return refuse(context, '106001', { zh: '该车牌已添加', en: 'You have already added this vehicle' })
    }
    vehicles.push({ ...vehicle, id: newId() })
    return ok(context, null)
  })
  .delete('/v1/customer/vehicles/:id', signedIn, (context) => {
    const person = personOf(context.var.user)
    person.vehicles = person.vehicles.filter(({ id }) => id !== context.req.param('id'))
    return ok(context, null)
  })

  .get('/v1/customer/default/lbs', signedIn, (context) => {
    const { lbsId } = personOf(context.var.user)
    return ok(context, lbsId ? { lbsId } : null)
  })
  .get('/v1/customer/lbs/common', signedIn, (context) =>
    context.json<string[]>(personOf(context.var.user).commonLbsIds),
  )
  .get('/v1/customer/v2/brand_and_agreement/check', signedIn, (context) => {
    const hasAccepted = personOf(context.var.user).brandIds.has(context.req.query('brandId') ?? '') ? 1 : 0
    return context.json<AgreementCheck>({
      membershipAgreementReminder: hasAccepted,
      privacyPolicyReminder: hasAccepted,
    })
  })
  .post('/v1/customer/v2/brand_and_agreement/establish', signedIn, async (context) => {
    const person = personOf(context.var.user)
    const { brandId, lbsId } = await context.req.json<{ brandId: string; lbsId: string }>()
    person.brandIds.add(brandId)
    // The first site that a new user joins becomes their own.
    person.lbsId ||= lbsId
    return ok(context, null)
  })
  .put('/v1/c/advertising', (context) => ok(context, null))

  .get('/v1/send/sms/verify_image_code', (context) => context.json(newCaptcha()))
  .post('/v1/send/sms/register', async (context) => {
    const { phoneNumber = '', key = '', imageCode = '' } = await context.req.json<Record<string, string>>()
    if (!solveCaptcha(key, imageCode)) {
      return refuse(context, '404020', { zh: '图形验证码错误', en: 'The characters do not match the image' })
    }
    sendCode(phoneNumber)
    return ok(context, null)
  })
  .post('/v1/send/sms/modify/phone', signedIn, async (context) => {
    const { phoneNumber } = await context.req.json<{ phoneNumber: string }>()
    sendCode(phoneNumber)
    return ok(context, null)
  })
  .on('GET', ['/v1/send/sms/reset-password', '/v1/send/sms/invalid'], signedIn, (context) => {
    sendCode(context.req.query('phoneNumber') ?? '')
    return ok(context, null)
  })
