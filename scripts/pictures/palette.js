// @ts-check

/** The themes' main colours. That of residences and apartments is lighter here than in `src/styles/theme.css`. */
export const MAIN = {
  office_building: '#064c8a',
  parking: '#064c8a',
  residence: '#c87035',
  apartment: '#c87035',
  retail: '#644a79',
  zephra: '#000000',
}

export const FORMATS = /** @type {const} */ ([
  'office_building',
  'residence',
  'apartment',
  'retail',
  'parking',
])

export const INK = '#333333'
export const GREY = '#666666'
export const PALE = '#999999'
export const WHITE = '#ffffff'

/** Colours for the states of an order or a request, as on the pages. */
export const DONE = '#7db124'
export const WAITING = '#e3a31b'
export const FAILED = '#b15124'

export const ALIPAY = '#1677ff'
export const WECHAT = '#07c160'
