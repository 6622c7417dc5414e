import type { DetailPage } from '../../src/apis/cms'
import { contentPicture } from './contentPictures'

export interface Article extends DetailPage {
  id: string
  title: string
  titleEn: string
  picture: string
}

interface Form {
  /** The text of the button below the article, which asks readers for their phone number. */
  button: string
}

function article(
  id: string,
  picture: string,
  [title, titleEn]: [string, string],
  paragraphs: string[],
  form?: Form,
): Article {
  const { url } = contentPicture(picture)
  return {
    id,
    picture,
    title,
    titleEn,
    content: `<p><img src="${url}" alt=""></p>${paragraphs.map((text) => `<p>${text}</p>`).join('')}`,
    show_popup_cta: form !== undefined,
    popup_cta_text: form?.button ?? '',
    image_for_wechat_sharing: form && { url, formats: { small: { size: 24, url }, thumbnail: { url } } },
  }
}

export const articles: Article[] = [
  article(
    '1',
    'coffee',
    ['清晨的大堂：七点开始的一天', 'The lobby in the morning: a day that starts at seven'],
    [
      '七点，大堂的灯光调到最柔和的一档，咖啡已经磨好。<b>工作日 8:30 之前，前一百杯由我们请客。</b>',
      '自带杯子的朋友还可以多积 20 积分，在收银台出示通行码即可。',
      'Coffee in the lobby is on the house until half past eight on workdays. Bring a cup of your own for 20 points more.',
    ],
  ),
  article(
    '2',
    'garden',
    ['屋顶花园重新开放', 'The roof garden is open again'],
    [
      '经过三个月的养护，屋顶花园重新开放：新添了二十把躺椅、一片香草地，还有遮阳伞下的无线网络。',
      '<ul><li>工作日 10:00 – 20:00</li><li>周末 9:00 – 18:00</li><li>雨天请走东侧楼梯</li></ul>',
      'Open on workdays from 10:00 to 20:00 and at weekends from 9:00 to 18:00.',
    ],
  ),
  article(
    '3',
    'cinema',
    ['夏夜露天电影', 'Open-air cinema on summer nights'],
    [
      '每周五 19:30，中心广场。毯子和爆米花都准备好了，座位先到先得。',
      '<table><tr><th>7 月 18 日</th><td>山的那一边</td></tr><tr><th>7 月 25 日</th><td>末班渡轮</td></tr><tr><th>8 月 1 日</th><td>夏天的信</td></tr></table>',
      'Fridays at 19:30 on the central plaza. First come, first seated.',
    ],
    { button: '预约座位' },
  ),
  article(
    '4',
    'living',
    ['搬进来的第一周', 'Your first week here'],
    [
      '钥匙、门禁、宽带、垃圾分类：管家陪您走完每一步。需要帮忙搬家具？提前一天告诉我们，货梯为您留好。',
      'Keys, gates, broadband and waste sorting: the concierge goes through all of it with you.',
    ],
    { button: '预约看房' },
  ),
  article(
    '5',
    'market',
    ['周末农夫市集', 'Farmers’ market at the weekend'],
    [
      '附近的农场把当天采摘的蔬果送到家门口。周六 9:00 – 15:00，会员再享九折。',
      'Fresh from the farms around: Saturdays from 9:00 to 15:00, ten per cent off for members.',
    ],
    { button: '我想摆摊' },
  ),
  article(
    '6',
    'gallery',
    ['黑与白：季度展览', 'Black and white: this quarter’s show'],
    [
      '十二位艺术家，三十六件作品，一条从大堂延伸到顶楼的观展路线。凭通行码免费入场。',
      'Twelve artists, thirty-six works, and a way through the house from the lobby to the roof.',
    ],
    { button: '预约导览' },
  ),
]
