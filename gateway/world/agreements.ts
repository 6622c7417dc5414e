/** Legal texts of the sample world, as the content service returns them: HTML, in one language each. */

type Section = [heading: string, text: string]

function agreement(title: string, opening: string, sections: Section[]): string {
  const paragraphs = sections.map(
    ([heading, text], index) => `<p><strong>${index + 1}. ${heading}</strong><br>${text}</p>`,
  )
  return `<h3>${title}</h3><p>${opening}</p>${paragraphs.join('')}`
}

export const membershipAgreement = (brand: string) => ({
  zh: agreement(
    `${brand} 会员协议`,
    `欢迎加入 ${brand} 会员。请在注册前仔细阅读本协议；勾选同意并完成注册，即表示您已理解并接受全部内容。`,
    [
      [
        '会员资格',
        '年满十八周岁的自然人均可凭本人手机号码免费注册。每个手机号码对应一个会员账户，账户不得转让或出借。',
      ],
      [
        '会员权益',
        '会员可使用项目内的访客邀请、物业报修、停车缴费、空间预约等服务，并享受各项目公布的会员优惠。具体权益以您所在项目的页面为准。',
      ],
      [
        '积分',
        '消费及参与活动所得积分仅限本人使用，不可兑换现金，自获得之日起两个自然年内有效。因退货或退款产生的积分将相应扣回。',
      ],
      [
        '账户安全',
        '请妥善保管您的手机和验证码。如发现账户被他人使用，请立即联系客服，我们会协助您冻结账户。',
      ],
      ['退出会员', '您可随时在“账号与安全”中注销账户。注销后，未使用的积分和优惠券将失效，且无法恢复。'],
      ['协议更新', '本协议更新时，我们会在您下次打开应用时提示。如您不同意更新内容，可停止使用并注销账户。'],
    ],
  ),
  en: agreement(
    `${brand} Membership Agreement`,
    `Welcome to ${brand}. Please read this agreement before you register. By ticking the box and completing the registration you accept it.`,
    [
      [
        'Who can join',
        'Anyone aged eighteen or over can join free of charge with a mobile number of their own. Each number has one account, which cannot be lent or passed on.',
      ],
      [
        'What you get',
        'Members invite visitors, ask for repairs, pay for parking and book spaces in our projects, and enjoy the offers that each project announces. The pages of your project tell what applies there.',
      ],
      [
        'Points',
        'Points from purchases and events are yours alone, cannot be exchanged for cash and stay valid for two calendar years. Points for goods that you return are taken back.',
      ],
      [
        'Keeping your account safe',
        'Keep your phone and the codes that we send to yourself. If somebody else uses your account, call us at once and we will lock it.',
      ],
      [
        'Leaving',
        'You can close your account at any time under “Account and security”. Points and coupons that you have not used are then lost for good.',
      ],
      [
        'Changes',
        'When this agreement changes, we tell you the next time you open the app. If you do not agree, you can stop using the app and close your account.',
      ],
    ],
  ),
})

export const privacyPolicy = (brand: string) => ({
  zh: agreement(
    `${brand} 隐私政策`,
    `${brand} 重视您的个人信息。本政策说明我们收集哪些信息、如何使用，以及您拥有的权利。`,
    [
      [
        '我们收集的信息',
        '注册时收集您的手机号码；您绑定身份时收集姓名、所属企业或房号；您使用服务时产生的订单、通行和缴费记录。性别、生日和邮箱由您自愿填写。',
      ],
      [
        '我们如何使用',
        '这些信息仅用于为您提供所请求的服务、保障楼宇安全以及向您发送服务通知。未经您同意，我们不会用于其他目的。',
      ],
      [
        '位置与设备权限',
        '位置仅用于查找您附近的楼盘，相机和相册仅在您上传图片或扫码时使用。您可随时在系统设置中关闭这些权限，其他功能不受影响。',
      ],
      [
        '信息共享',
        '为完成支付、停车或配送，我们会向相应的服务商提供必要的信息，并要求其承担同等的保密义务。我们不会出售您的个人信息。',
      ],
      [
        '保存期限',
        '我们在您使用服务期间保存信息。账户注销后，除法律要求保留的记录外，我们会在三十日内删除或匿名处理。',
      ],
      [
        '您的权利',
        '您可以在应用内查看和更正个人资料、撤回授权或注销账户。如有疑问，请致电客服，我们将在十五个工作日内答复。',
      ],
    ],
  ),
  en: agreement(
    `${brand} Privacy Policy`,
    `Your personal information matters to ${brand}. This policy tells what we collect, what we do with it and what you can ask of us.`,
    [
      [
        'What we collect',
        'Your mobile number when you register; your name and your company or room when you add an identity; and the orders, passes and payments that come from using our services. Gender, birthday and e-mail address are up to you.',
      ],
      [
        'What we use it for',
        'To provide the services that you ask for, to keep our buildings safe and to send you notices about them. We ask you first before we use it for anything else.',
      ],
      [
        'Location, camera and photos',
        'Your location is used to find projects near you; camera and photos are used only when you add a picture or scan a code. You can withdraw these permissions in the settings of your phone and keep using everything else.',
      ],
      [
        'Who else gets it',
        'Partners that handle a payment, parking or a delivery get what they need for it and are bound to the same care. We never sell personal information.',
      ],
      [
        'How long we keep it',
        'For as long as you use our services. After you close your account we delete it or make it anonymous within thirty days, except for records that the law tells us to keep.',
      ],
      [
        'Your rights',
        'In the app you can see and correct your details, withdraw permissions and close your account. For anything else, call us; you will have an answer within fifteen working days.',
      ],
    ],
  ),
})

export const deliveryAgreement = {
  zh: agreement(
    '机器人配送服务授权协议',
    '配送机器人由第三方服务商运营。为了把餐食送到您所在的楼层，需要您授权我们向其提供部分信息。',
    [
      ['提供的信息', '您的手机号码、所在楼栋和楼层。我们不会提供您的姓名、证件或支付信息。'],
      ['用途', '仅用于安排配送路线、在机器人到达时通知您，以及处理您的投诉与建议。'],
      ['取餐', '请在收到通知后十分钟内取餐。超时未取的餐食将被送回大堂前台，由工作人员代为保管一小时。'],
      ['撤回授权', '您可以随时在“应用授权”中取消授权。取消后，服务商将停止使用并删除上述信息。'],
    ],
  ),
  en: agreement(
    'Authorization for robot delivery',
    'The delivery robots are run by a partner. To bring your meal to your floor, the partner needs some of your information.',
    [
      [
        'What we hand over',
        'Your mobile number, your building and your floor. Your name, documents and payment details stay with us.',
      ],
      [
        'What it is used for',
        'To plan the route, to tell you when the robot arrives and to answer complaints.',
      ],
      [
        'Collecting your meal',
        'Please collect it within ten minutes of the notice. After that it goes back to the front desk, which keeps it for an hour.',
      ],
      [
        'Withdrawing',
        'You can withdraw this authorization at any time under “Authorized apps”. The partner then stops using your information and deletes it.',
      ],
    ],
  ),
}

/** The rules for booking a space. */
export const spaceRules = {
  zh: agreement(
    '灵活空间使用须知',
    '欢迎使用澜湾中心的灵活空间。预约前请仔细阅读本须知，完成预约即视为您已阅读并同意以下内容。',
    [
      ['预约方式', '灵活空间供写字楼租户的认证用户预约。选择空间、日期和时段，支付成功后预约生效。'],
      [
        '取消与退款',
        '距离使用时间开始超过24小时取消，预付款全额退还；不足24小时取消，扣除50%预付款。使用时间开始后不可取消。',
      ],
      ['发票', '订单完成后，您可在订单详情中申请开票。'],
      ['使用时间', '请按预约时段使用空间，并在结束时准时离场。布展、撤展及测试所需时间，请计入预约时段。'],
      ['行为与责任', '请保持空间整洁，控制音量。空间、家具或设备因使用不当而损坏的，由使用人照价赔偿。'],
    ],
  ),
  en: agreement(
    'Flexible space terms of use',
    'Welcome to the flexible spaces of Lanwan Center. Please read these terms before you book. By completing a booking, you accept them.',
    [
      [
        'How to book',
        'Verified employees of the tower’s tenants can book. Choose the space, the date and the time; the booking is valid once it is paid.',
      ],
      [
        'Cancelling and refunds',
        'More than 24 hours before the start, the prepayment is refunded in full; later, one half is. A booking that has begun can’t be cancelled.',
      ],
      ['Invoices', 'Once the order is completed, you can request an invoice in its details.'],
      [
        'Your time',
        'Please use the space during the booked time only and leave on time. Include the time for set-up, clearing away and testing.',
      ],
      [
        'Conduct and liability',
        'Please keep the space tidy and the noise down. Whoever damages the space, its furniture or equipment through improper use pays for it.',
      ],
    ],
  ),
}

export const recyclingAgreement = {
  zh: agreement(
    '机器人回收服务授权协议',
    '回收机器人会上门收取可回收物，并为您累计绿色积分。该服务由第三方服务商运营，需要您的授权。',
    [
      ['提供的信息', '您的手机号码、所在楼栋和楼层，以及每次回收的品类和重量。'],
      ['用途', '用于安排上门时间、计算绿色积分，以及统计楼宇的减碳成果。统计结果不包含您的个人信息。'],
      ['可回收物', '请将纸张、塑料、金属和玻璃分类投放，并确保清洁干燥。请勿投放电池、药品等有害垃圾。'],
      ['撤回授权', '您可以随时在“应用授权”中取消授权。已获得的绿色积分不受影响。'],
    ],
  ),
  en: agreement(
    'Authorization for robot recycling',
    'The recycling robots collect recyclables at your door and earn you green points. They are run by a partner, which needs your authorization.',
    [
      [
        'What we hand over',
        'Your mobile number, your building and your floor, and the kind and weight of what you recycle.',
      ],
      [
        'What it is used for',
        'To plan the collection, to count your green points and to report how much carbon the building saves. The reports hold nothing about you.',
      ],
      [
        'What to recycle',
        'Paper, plastic, metal and glass, sorted, clean and dry. Please keep batteries, medicine and other hazardous waste out.',
      ],
      [
        'Withdrawing',
        'You can withdraw this authorization at any time under “Authorized apps”. Green points that you have earned stay yours.',
      ],
    ],
  ),
}
