import { FLAGSHIP_PROJECT, FLAGSHIP_SITES, RUVO_SITES } from '../src/environment/settings'
import type { ApplicationConfiguration, Building, Lbs } from '../src/store/records'

/*
 * The sample world: a flagship project with an office tower, a mall and an apartment house, an estate of homes, and
 * an office house of the Zephra brand. It lives in memory; a restart puts it back.
 */

export interface City {
  id: string
  name: string
  cityCode: string
  pinyinAbbreviation: string
}

export interface Site {
  lbs: Lbs
  city: City
  project: { id: string; name: string }
}

export interface SiteBuilding {
  building: Building
  applicationConfiguration: ApplicationConfiguration
}

const shanghai: City = { id: 'sh', name: '上海', cityCode: '310000', pinyinAbbreviation: 'SH' }
const hangzhou: City = { id: 'hz', name: '杭州', cityCode: '330100', pinyinAbbreviation: 'HZ' }

const flagship = { id: FLAGSHIP_PROJECT, name: '澜湾' }
const brands = { velmora: { id: '10', name: 'VELMORA' }, mall: { id: '11', name: 'VELMORA MALL' } }

export const sites: Site[] = [
  {
    city: shanghai,
    project: flagship,
    lbs: {
      id: FLAGSHIP_SITES.dev.office,
      name: '澜湾中心',
      englishName: 'Lanwan Center',
      code: 'LWC',
      projectId: flagship.id,
      format: 'OFFICE',
      brand: brands.velmora,
      enable: 'ENABLE',
      defaultFlag: true,
      lat: 31.2304,
      lng: 121.4737,
      address: '上海市黄浦区澜湾路1号',
    },
  },
  {
    city: shanghai,
    project: flagship,
    lbs: {
      id: FLAGSHIP_SITES.dev.mall.lbsId,
      name: '澜湾广场',
      englishName: 'Lanwan Mall',
      code: 'LWM',
      projectId: flagship.id,
      format: 'RETAIL',
      brand: brands.mall,
      enable: 'ENABLE',
      defaultFlag: false,
      lat: 31.2311,
      lng: 121.4751,
      address: '上海市黄浦区澜湾路3号',
    },
  },
  {
    city: shanghai,
    project: flagship,
    lbs: {
      id: FLAGSHIP_SITES.dev.apartment,
      name: '澜湾公寓',
      englishName: 'Lanwan Residences',
      code: 'LWA',
      projectId: flagship.id,
      format: 'APARTMENT',
      brand: brands.velmora,
      enable: 'ENABLE',
      defaultFlag: false,
      lat: 31.2297,
      lng: 121.4722,
      address: '上海市黄浦区澜湾路5号',
    },
  },
  {
    city: hangzhou,
    project: { id: '120', name: '溪山' },
    lbs: {
      id: '1201',
      name: '溪山雅苑',
      englishName: 'Xishan Gardens',
      code: 'XSG',
      projectId: '120',
      format: 'RESIDENCE',
      brand: brands.velmora,
      enable: 'ENABLE',
      defaultFlag: false,
      lat: 30.2592,
      lng: 120.1303,
      address: '杭州市西湖区溪山路88号',
    },
  },
  {
    city: shanghai,
    project: { id: '200', name: '序合' },
    lbs: {
      id: RUVO_SITES.dev.office,
      name: '序合大厦',
      englishName: 'Zephra House',
      code: 'ZPH',
      projectId: '200',
      format: 'OFFICE',
      brand: { id: '20', name: 'ZEPHRA' },
      enable: 'ENABLE',
      defaultFlag: false,
      lat: 31.2189,
      lng: 121.4452,
      address: '上海市静安区序合路18号',
    },
  },
]

function building(
  id: string,
  name: string,
  lbsId: string,
  applicationConfiguration: ApplicationConfiguration,
): SiteBuilding {
  const { lbs } = sites.find((site) => site.lbs.id === lbsId)!
  return {
    building: {
      id,
      name,
      lbsId,
      projectId: lbs.projectId,
      lat: Number(lbs.lat),
      lon: Number(lbs.lng),
      propertyManagementCo: 'PM01',
      propertyDeveloperCo: 'PD01',
    },
    applicationConfiguration,
  }
}

export const buildings: SiteBuilding[] = [
  building('b-101', '1号楼', '1001', {
    accessPermitSwitch: true,
    accessForm: 'MBTR',
    flexibleSpaceSwitch: true,
    propertyManagementRepairSwitch: true,
    temporaryVisitorInvitationSwitch: true,
    lockerSwitch: true,
    propertyManagementTelephone: '021-60000001',
  }),
  building('b-102', '2号楼', '1001', {
    accessPermitSwitch: true,
    propertyManagementRepairSwitch: false,
    environmentalQualitySwitch: true,
    garbageClassificationSwitch: true,
    parkingFeeSwitch: true,
  }),
  building('b-103', '澜湾广场', '1003', { coupon: true, parkingFeeSwitch: true, superShopping: true }),
  building('b-104', '澜湾公寓', '1002', {
    billPaymentSwitch: true,
    propertyManagementRepairSwitch: true,
    propertyManagementTelephone: '021-60000002',
  }),
  building('b-105', '1幢', '1201', { billPaymentSwitch: true, propertyManagementRepairSwitch: true }),
  building('b-106', '序合大厦', '2001', { accessPermitSwitch: true, flexibleSpaceSwitch: true }),
]
