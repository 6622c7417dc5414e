import type { Lang } from '@/lang'

/** A clause, or a list that belongs to the clause before it. */
type Clause = string | readonly string[]

interface Agreement {
  opening: readonly string[]
  sections: readonly { title: string; clauses: readonly Clause[] }[]
  closing: readonly string[]
}

/** Legal texts that are part of the app. Both languages have the same sections and clauses. */
export const lockerAgreement: Record<Lang, Agreement> = {
  zh: {
    opening: [
      '欢迎使用智能储物柜服务（以下简称“本服务”）。本服务由澄屿建设项目管理有限公司及您所在项目的物业服务公司（以下合称“我们”）共同运营。',
      '请您在申请储物柜前仔细阅读本协议，特别是有关使用规则、逾期处理与责任的条款。您点击“同意并申请”，即表示您已阅读、理解并接受本协议的全部内容；如您不同意，请不要申请储物柜。',
    ],
    sections: [
      {
        title: '一、适用范围',
        clauses: [
          '本协议适用于您通过 VELMORA+ 申请、开启、使用和归还项目内智能储物柜的全部行为。',
          '本协议是 VELMORA+ 会员协议与隐私政策的补充。就储物柜的使用，两者与本协议不一致的，以本协议为准。',
        ],
      },
      {
        title: '二、服务内容',
        clauses: [
          '我们向在项目内拥有已认证身份的用户提供临时存放个人物品的储物柜。同一用户在同一项目内同时只能使用一个储物柜。',
          '申请成功后，您可以使用柜门密码或扫描柜身二维码开启储物柜。请妥善保管密码，不要将其告知他人；凭正确密码或您的账号进行的操作视为您本人的操作。',
        ],
      },
      {
        title: '三、使用规则',
        clauses: [
          '您不得在储物柜内存放下列物品：',
          [
            '易燃、易爆、有毒、有腐蚀性或有放射性的物品；',
            '枪支、弹药、管制刀具及法律法规禁止持有的其他物品；',
            '活体动物、植物，以及生鲜、易腐或有异味的食品；',
            '现金、有价证券、珠宝、证件、重要文件等贵重或不可替代的物品；',
            '可能损坏储物柜或影响他人的其他物品。',
          ],
          '存放的物品应当能够完全放入柜内，且不妨碍柜门正常关闭。为保障安全，我们有理由怀疑柜内存有禁止存放的物品时，可以在至少两名工作人员在场的情况下开柜检查，并依法移交有关部门。',
          '每个储物柜的默认使用期限为30天，自申请成功之时起算。使用期内，如您无需储存物品，请及时取出物品并点击“结束使用”。',
          '使用期满，请您清空柜内物品并点击“结束使用”；如需继续储存，请重新申请。期满后您未结束使用的，柜门将自动开启，逾期未清空的物品将被视为遗弃物，我们不再承担保管责任。',
          '点击“结束使用”前，请确认已取出全部物品并关好柜门。结束使用后，原密码立即失效。',
        ],
      },
      {
        title: '四、服务的变更、中止与终止',
        clauses: [
          '因设备检修、项目活动或其他合理原因，我们可以调整、中止或终止本服务，并会尽可能提前通知您取出物品。',
          '如您违反本协议，我们可以立即停止您对储物柜的使用；因此造成损失的，您应当承担相应的赔偿责任。',
          '因不可抗力或非我们过错造成的物品毁损、灭失，我们在法律允许的范围内不承担责任。',
        ],
      },
      {
        title: '五、通知',
        clauses: [
          '我们通过 VELMORA+ 的消息、短信或项目内的公告向您发送与本服务有关的通知。请保持您的手机号码有效，并及时查看消息。',
        ],
      },
      {
        title: '六、未成年人',
        clauses: ['未满18周岁的用户应当在监护人阅读并同意本协议后，在监护人的指导下使用本服务。'],
      },
      {
        title: '七、法律适用与争议解决',
        clauses: [
          '本协议的订立、履行和解释适用中华人民共和国法律。',
          '因本协议产生的争议，双方应当友好协商；协商不成的，任何一方均可向储物柜所在地有管辖权的人民法院提起诉讼。',
        ],
      },
    ],
    closing: [
      '本协议有中文和英文两个版本；两者不一致的，以中文版本为准。',
      '您点击“同意并申请”，即表示您同意本协议。',
      '祝您使用愉快！',
    ],
  },
  en: {
    opening: [
      'Welcome to the smart locker service (the “Service”). It is operated jointly by Velmora Construction Project Management Co., Ltd. and the property service company of your project (together “we”).',
      'Please read this agreement carefully before you apply for a locker, above all the rules of use, what happens when your time is up, and the limits of our liability. By tapping “Agree and apply” you confirm that you have read, understood and accepted all of it. If you do not agree, please do not apply for a locker.',
    ],
    sections: [
      {
        title: '1. Scope',
        clauses: [
          'This agreement covers everything you do with the smart lockers of a project through VELMORA+: applying for one, opening it, using it and returning it.',
          'It adds to the VELMORA+ membership agreement and privacy policy. Where they differ on the use of lockers, this agreement prevails.',
        ],
      },
      {
        title: '2. The Service',
        clauses: [
          'We offer lockers for the temporary storage of personal belongings to users with a verified identity in the project. Each user may have one locker in a project at a time.',
          'Once your application has succeeded, you can open the locker with its door code or by scanning the QR code on it. Keep the code safe and do not share it: whatever is done with the right code or with your account counts as done by you.',
        ],
      },
      {
        title: '3. Rules of use',
        clauses: [
          'You may not store any of the following:',
          [
            'flammable, explosive, toxic, corrosive or radioactive items;',
            'firearms, ammunition, restricted knives and anything else whose possession is against the law;',
            'live animals, plants, and food that is fresh, perishable or strong-smelling;',
            'cash, securities, jewelry, identity papers, important documents and other valuable or irreplaceable items;',
            'anything else that may damage the locker or disturb others.',
          ],
          'Your items must fit into the locker completely and let its door close. Where we have reason to suspect that forbidden items are stored, we may open the locker for safety in the presence of at least two members of staff, and hand such items to the authorities as the law requires.',
          'You may use a locker for 30 days by default, counted from your successful application. If you no longer need it before then, please take out your items and tap “End use”.',
          'When the period ends, please empty the locker and tap “End use”. To keep storing items, apply again. If you do not end the use, the door opens automatically; items left inside are treated as abandoned, and we are no longer responsible for them.',
          'Before you tap “End use”, please make sure that you have taken out everything and closed the door. The door code stops working at once.',
        ],
      },
      {
        title: '4. Change, suspension and termination',
        clauses: [
          'We may change, suspend or end the Service for maintenance, events in the project or other good reasons. Wherever we can, we will ask you in advance to take out your items.',
          'If you break this agreement, we may end your use of the locker at once, and you are liable for any damage that results.',
          'As far as the law allows, we are not liable for items that are damaged or lost through force majeure or without our fault.',
        ],
      },
      {
        title: '5. Notices',
        clauses: [
          'We send notices about the Service through messages in VELMORA+, by SMS or by announcements in the project. Please keep your phone number up to date and read your messages in time.',
        ],
      },
      {
        title: '6. Users under 18',
        clauses: [
          'Users under the age of 18 may use the Service under the guidance of their guardian, once the guardian has read and accepted this agreement.',
        ],
      },
      {
        title: '7. Governing law and disputes',
        clauses: [
          'This agreement is governed by the laws of the People’s Republic of China.',
          'Both sides will try to settle any dispute by friendly talks. Failing that, either side may take it to the competent people’s court where the locker stands.',
        ],
      },
    ],
    closing: [
      'This agreement exists in Chinese and in English. Where the two differ, the Chinese version prevails.',
      'By tapping “Agree and apply” you accept this agreement.',
      'We hope you enjoy the Service!',
    ],
  },
}
