import type { City } from '../../src/apis/hiveView'
import type { Format } from '../../src/environment/formats'
import {
  DLWA_PROJECT,
  POINTS_SITES,
  RUVO_SITES,
  TEST_BRAND_ID,
  ZEO_SITES,
} from '../../src/environment/settings'
import type { Lbs, Project } from '../../src/store/records'

/*
 * Further sites of the developer, which users can choose, search and visit. Few people of the sample world live or work
 * there.
 */

export const shanghai: City = { id: 'sh', name: '上海', cityCode: '310000', pinyinAbbreviation: 'SH' }
export const hangzhou: City = { id: 'hz', name: '杭州', cityCode: '330100', pinyinAbbreviation: 'HZ' }
const beijing: City = { id: 'bj', name: '北京', cityCode: '110000', pinyinAbbreviation: 'BJ' }
const chengdu: City = { id: 'cd', name: '成都', cityCode: '510100', pinyinAbbreviation: 'CD' }
const guangzhou: City = { id: 'gz', name: '广州', cityCode: '440100', pinyinAbbreviation: 'GZ' }
const nanjing: City = { id: 'nj', name: '南京', cityCode: '320100', pinyinAbbreviation: 'NJ' }
const shenzhen: City = { id: 'sz', name: '深圳', cityCode: '440300', pinyinAbbreviation: 'SZ' }
const wuhan: City = { id: 'wh', name: '武汉', cityCode: '420100', pinyinAbbreviation: 'WH' }

/** Sorted by their letters, as in the app. */
export const cities = [beijing, chengdu, guangzhou, hangzhou, nanjing, shanghai, shenzhen, wuhan]

export const moreBrands = [
  ['21', 'ZEPHRA LANE'],
  ['22', 'ZEPHRA YARD'],
  ['31', 'VELMORA ON'],
  [TEST_BRAND_ID, 'TEST'],
] as const

export interface PortfolioSite {
  city: City
  project: Project
  format: Format
  id: string
  brandId: string
  record: Omit<Lbs, 'id' | 'projectId' | 'format' | 'brand'>
}

type Row = [
  format: Format,
  id: string,
  brandId: string,
  name: string,
  englishName: string,
  lat: number,
  lng: number,
  address: string,
]

function project(city: City, id: string, name: string, ...rows: Row[]): PortfolioSite[] {
  return rows.map(([format, siteId, brandId, siteName, englishName, lat, lng, address]) => ({
    city,
    project: { id, name },
    format,
    id: siteId,
    brandId,
    record: { name: siteName, englishName, code: `V${siteId}`, defaultFlag: false, lat, lng, address },
  }))
}

const ruvo = RUVO_SITES.dev
const zeo = ZEO_SITES.dev
const [firstMall, secondMall] = POINTS_SITES.dev

export const portfolio: PortfolioSite[] = [
  ...project(
    beijing,
    '210',
    '知序',
    ['OFFICE', zeo.office, '20', '知序中心', 'Zephra Centre', 39.9149, 116.4612, '北京市朝阳区知序路6号'],
    [
      'APARTMENT',
      zeo.apartment,
      '20',
      '知序公寓',
      'Zephra Court',
      39.9158,
      116.4631,
      '北京市朝阳区知序路8号',
    ],
    ['RETAIL', zeo.mall.lbsId, '22', '知序里', 'Zephra Yard', 39.9141, 116.4625, '北京市朝阳区知序路2号'],
  ),
  ...project(beijing, '130', '云间', [
    'RESIDENCE',
    '1301',
    '10',
    '云间府',
    'Yunjian Park',
    39.9912,
    116.3205,
    '北京市海淀区云间路12号',
  ]),
  ...project(
    chengdu,
    'TALNE',
    '泰澜',
    ['OFFICE', '4001', '10', '泰澜中心', 'Talne Centre', 30.6571, 104.0818, '成都市锦江区泰澜大道1号'],
    ['APARTMENT', '4002', '10', '泰澜公寓', 'Talne Residences', 30.6563, 104.0829, '成都市锦江区泰澜大道3号'],
  ),
  ...project(chengdu, '140', '锦畔', [
    'RESIDENCE',
    '1401',
    '10',
    '锦畔花园',
    'Jinpan Gardens',
    30.6302,
    104.0421,
    '成都市武侯区锦畔街20号',
  ]),
  ...project(guangzhou, 'ORBELL', '奥铂', [
    'OFFICE',
    '4101',
    '10',
    '奥铂大厦',
    'Orbell Tower',
    23.1195,
    113.3213,
    '广州市天河区奥铂路9号',
  ]),
  ...project(
    guangzhou,
    '150',
    '珠岸',
    [
      'APARTMENT',
      '1501',
      '10',
      '珠岸公寓',
      'Pearl Bank Residences',
      23.1064,
      113.3302,
      '广州市海珠区珠岸路15号',
    ],
    [
      'PARKING',
      '1502',
      '10',
      '珠岸停车场',
      'Pearl Bank Car Park',
      23.1068,
      113.331,
      '广州市海珠区珠岸路17号',
    ],
  ),
  ...project(hangzhou, '120', '溪山', [
    'OFFICE',
    '1202',
    '10',
    '溪山中心',
    'Xishan Centre',
    30.2611,
    120.1342,
    '杭州市西湖区溪山路66号',
  ]),
  ...project(hangzhou, '310', '沐岚', [
    'RETAIL',
    firstMall!.lbsId,
    '31',
    '沐岚天地',
    'Velmora On Hangzhou',
    30.2467,
    120.1689,
    '杭州市上城区沐岚街1号',
  ]),
  ...project(
    nanjing,
    '160',
    '秦岸',
    ['OFFICE', '1601', '10', '秦岸中心', 'Qin’an Centre', 32.0415, 118.7841, '南京市秦淮区秦岸路100号'],
    [
      'APARTMENT',
      '1602',
      '10',
      '秦岸公寓',
      'Qin’an Residences',
      32.0409,
      118.7853,
      '南京市秦淮区秦岸路102号',
    ],
    [
      'RETAIL',
      secondMall!.lbsId,
      '31',
      '秦岸天地',
      'Velmora On Nanjing',
      32.0421,
      118.7836,
      '南京市秦淮区秦岸路98号',
    ],
  ),
  ...project(
    shanghai,
    '200',
    '序合',
    [
      'APARTMENT',
      ruvo.apartment,
      '20',
      '序合公寓',
      'Zephra Suites',
      31.2183,
      121.4461,
      '上海市静安区序合路20号',
    ],
    ['RETAIL', ruvo.mall.lbsId, '21', '序合里', 'Zephra Lane', 31.2194, 121.4447, '上海市静安区序合路16号'],
  ),
  ...project(shanghai, '900', '测试', [
    'OFFICE',
    '9001',
    TEST_BRAND_ID,
    '测试大厦',
    'Test Tower',
    31.2012,
    121.5914,
    '上海市浦东新区测试路1号',
  ]),
  ...project(
    shenzhen,
    DLWA_PROJECT,
    '望海',
    ['OFFICE', '1881', '10', '望海塔', 'Wanghai Tower', 22.5159, 113.9344, '深圳市南山区望海路8号'],
    [
      'APARTMENT',
      '1882',
      '10',
      '望海公寓',
      'Wanghai Residences',
      22.5148,
      113.9352,
      '深圳市南山区望海路10号',
    ],
  ),
  ...project(shenzhen, '192', '湾际', [
    'OFFICE',
    '1921',
    '10',
    '湾际中心',
    'Wanji Centre',
    22.5267,
    113.9219,
    '深圳市南山区湾际路2号',
  ]),
  ...project(wuhan, '170', '东湖湾', [
    'RESIDENCE',
    '1701',
    '10',
    '东湖湾',
    'East Lake Bay',
    30.5563,
    114.3702,
    '武汉市武昌区东湖湾路2号',
  ]),
  // Opens next year.
  ...project(wuhan, '171', '江汇', [
    'OFFICE',
    '1711',
    '10',
    '江汇中心',
    'Jianghui Centre',
    30.5871,
    114.2985,
    '武汉市江岸区江汇路1号',
  ]).map((site) => ({ ...site, record: { ...site.record, enable: 'DISABLE' as const } })),
]
