import { Hono } from 'hono'
import type { CallingCode, CallingCodeGroup } from '../../src/apis/countryCode'
import { signedIn } from '../session'

const COMMON = ['+86', '+852', '+853', '+886']

const CODES = `
+61 澳大利亚 Australia
+43 奥地利 Austria
+55 巴西 Brazil
+1 加拿大 Canada
+86 中国大陆 Chinese Mainland
+45 丹麦 Denmark
+358 芬兰 Finland
+33 法国 France
+49 德国 Germany
+852 中国香港 Hong Kong, China
+91 印度 India
+62 印度尼西亚 Indonesia
+353 爱尔兰 Ireland
+39 意大利 Italy
+81 日本 Japan
+82 韩国 Korea
+853 中国澳门 Macao, China
+60 马来西亚 Malaysia
+31 荷兰 Netherlands
+64 新西兰 New Zealand
+63 菲律宾 Philippines
+65 新加坡 Singapore
+34 西班牙 Spain
+46 瑞典 Sweden
+41 瑞士 Switzerland
+886 中国台湾 Taiwan, China
+66 泰国 Thailand
+971 阿联酋 United Arab Emirates
+44 英国 United Kingdom
+1 美国 United States
+84 越南 Vietnam
`

const codes: CallingCode[] = CODES.trim()
  .split('\n')
  .map((line) => {
    const [areaCode = '', zhName = '', ...enName] = line.split(' ')
    return { areaCode, zhName, enName: enName.join(' ') }
  })

const groups: CallingCodeGroup[] = [
  { id: '@', list: codes.filter(({ areaCode }) => COMMON.includes(areaCode)) },
  ...[...new Set(codes.map(({ enName }) => enName.charAt(0)))].map((id) => ({
    id,
    list: codes.filter(({ enName }) => enName.startsWith(id)),
  })),
]

export const countryCode = new Hono()
  .get('/v1/country/codes/list', (context) => context.json<CallingCodeGroup[]>(groups))
  .post('/v1/country/codes/detail', signedIn, async (context) => {
    const { areaCode } = await context.req.json<{ areaCode: string }>()
    return context.json<CallingCode | Record<string, never>>(
      codes.find((code) => code.areaCode === areaCode) ?? {},
    )
  })
