import * as profile from '@/apis/profile'
import { sendCode } from './codes'
import { testEveryCall } from './everyCall'
import { issueTokens } from './session'
import { identities, people } from './world/people'

const ownHome = identities[1]!.id
const brandAtSite = { brandId: '10', lbsId: '1001' }

// Closes the account last, because the following functions would have no user.
testEveryCall('profile', profile, {
  getUser: [{ shouldRefreshToken: true }],
  getUserOf: [issueTokens(people[1]!.user).access_token],
  updateUserBasicInfo: [{ nickName: '予安', gender: 2, birthDate: '1992-05-18' }],
  updateUserMes: [
    {
      avatar: '',
      realName: '林予安',
      name: '予安',
      gender: 2,
      birthDate: '',
      email: 'yuan.lin@sailfar.example',
    },
  ],
  updateUserPassword: [{ oldPassword: 'velmora1', newPassword: 'velmora2' }],
  setUserPassword: [{ password: 'velmora3' }],
  getVehicles: [],
  addVehicles: [{ vehicleNo: '沪B00001', licensePlateType: 'ORDINARY_CAR_NO' }],
  delVehicles: [{ id: 'v-1' }],
  getAuthList: [],
  getAuthListVersion2: [],
  getMBXUserInfo: [],
  addAuthPoint: [
    {
      auditType: 'OFFICE',
      userName: '林予安',
      areaCode: '+86',
      mobile: '13800000001',
      buildingName: '1号楼',
      buildingNumber: 'b-101',
      buildingUnitNumber: '',
      companyName: '青禾设计',
      companyNumber: 't-502',
      companyUnitNumber: '',
      projectId: '100',
      lbsId: '1001',
    },
  ],
  uploadFacePicture: [{ facePicture: '/bucket/1/face.jpg', staffId: ownHome }],
  delFacePicture: [{ staffId: ownHome }],
  delAuthPoint: [{ id: ownHome }],
  brandAndAgreementEstablish: [brandAtSite],
  brandAndAgreementCheck: [brandAtSite],
  getLbsCommon: [],
  getDefaultLbs: [],
  updateDefaultLbs: ['1001'],
  getVIPIntegral: [],
  getEmailCode: [{ email: 'yuan.lin@sailfar.example', tenantId: 't-501' }],
  updateUserInvalid: [{ verifyCode: sendCode('13800000001') }, false],
  updateUserPhone: [{ phoneNumber: '13800000009', verifyCode: sendCode('13800000009') }],
})
