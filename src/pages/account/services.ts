import activity from '@/static/img/account/hotActivity.svg?url'
import environment from '@/static/img/account/environmentalQuality.svg?url'
import fees from '@/static/img/account/propertyPayment.svg?url'
import foodRobot from '@/static/img/account/robotFoodDelivery.svg?url'
import monthlyParking from '@/static/img/account/mooringManagement.svg?url'
import notices from '@/static/img/account/notificatioAnnouncement.svg?url'
import parking from '@/static/img/account/temporaryParking.svg?url'
import passCode from '@/static/img/account/passCode.svg?url'
import recyclingRobot from '@/static/img/account/robotRecycling.svg?url'
import repair from '@/static/img/account/propertyRepair.svg?url'
import shopping from '@/static/img/account/valueShopping.svg?url'
import space from '@/static/img/account/dexteritySpace.svg?url'
import visitor from '@/static/img/account/visitor.svg?url'

interface Service {
  icon: string
  /** The width of a narrow icon. */
  width?: string
  name: string
  description: string
}

/** The features of the app. These texts are always in Chinese. */
export const SERVICES: readonly Service[] = [
  {
    icon: passCode,
    width: '36rpx',
    name: '通行码',
    description: '您的电子门禁卡。出示通行码，即可通过楼宇闸机、乘坐电梯。',
  },
  {
    icon: visitor,
    name: '访客邀请',
    description: '办公楼员工和住户可以邀请访客。访客会收到带有邀请链接的短信，并在到访前收到提醒。',
  },
  {
    icon: fees,
    name: '物业缴费',
    description: '查看并缴纳公寓和小区的管理费、水电费等各项物业费用，房屋与车位均可办理。',
  },
  {
    icon: repair,
    name: '物业报修',
    description: '公寓和小区住户在线报修：上传图片说明问题，预约上门时间，完工后在线支付。',
  },
  {
    icon: space,
    name: '灵活空间',
    description: '无需登录即可浏览会议室、灵活工位、发布厅等共享空间；登录并完成身份认证后即可预订。',
  },
  {
    icon: parking,
    name: '临时停车',
    description: '访客或登录用户均可在线缴纳停车费，离场更快捷。',
  },
  {
    icon: monthlyParking,
    name: '月泊管理',
    description: '办公楼和公寓用户可以在线申请、续租和变更月泊卡。',
  },
  {
    icon: foodRobot,
    name: '机器人送餐',
    description: '机器人在楼内送餐到门，服务办公楼和小区用户。',
  },
  {
    icon: recyclingRobot,
    name: '机器人回收',
    description: '机器人上门收取可回收物和有害垃圾，服务办公楼用户。',
  },
  {
    icon: activity,
    name: '热门活动',
    description: '办公楼和公寓用户可以查看并报名线下活动：讲座、运动、培训和亲子活动。',
  },
  {
    icon: shopping,
    name: '超值购',
    description: '办公楼用户的楼内购物：订餐、便利店，足不出楼。',
  },
  {
    icon: environment,
    name: '环境质量',
    description: '实时查看您所在楼层附近的空气与环境数据。',
  },
  {
    icon: notices,
    name: '通知公告',
    description: '接收系统通知和楼宇公告：申请进度与答复，企业和物业的消息。',
  },
]
