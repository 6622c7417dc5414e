/** Business formats of a site, as the gateway names them. */
export const Format = {
  OFFICE: 'OFFICE',
  APARTMENT: 'APARTMENT',
  PARKING: 'PARKING',
  RETAIL: 'RETAIL',
  RESIDENCE: 'RESIDENCE',
} as const
export type Format = keyof typeof Format

/** The names of the formats in layouts and themes. ZEPHRA isn't a format but a theme for some office sites. */
export const RoleFormat = {
  RESIDENCE: 'residence',
  OFFICE: 'office_building',
  RETAIL: 'retail',
  APARTMENT: 'apartment',
  PARKING: 'parking',
  ZEPHRA: 'zephra',
} as const
export type RoleFormat = (typeof RoleFormat)[keyof typeof RoleFormat]

export const ThemeName = {
  RESIDENCE: 'residence',
  OFFICE: 'office',
  RETAIL: 'retail',
  APARTMENT: 'apartment',
  PARKING: 'parking',
  ZEPHRA: 'zephra',
} as const
export type ThemeName = (typeof ThemeName)[keyof typeof ThemeName]

export interface ThemePalette {
  /** "office_building" in the theme Zephra, too: only office sites have it. */
  name: RoleFormat
  themeName: ThemeName
  themeClassName: `theme-${ThemeName}`
  /** Each of these three may be empty: then the style sheet sets the colour. */
  primaryColor: string
  primaryLightColor: string
  primaryWeightColor: string
  pageBackgroundColor: string
  cardBackgroundColor: string
}

const blueTinted = { pageBackgroundColor: '#f4f7ff', cardBackgroundColor: '#fbfcff' }
const noAccent = { primaryColor: '', primaryLightColor: '', primaryWeightColor: '' }
const home = { primaryColor: '#A0521B', primaryLightColor: '#FDF9F6', primaryWeightColor: '#7F4D22' }

export const PALETTES: Record<RoleFormat, ThemePalette> = {
  office_building: {
    name: 'office_building',
    themeName: 'office',
    themeClassName: 'theme-office',
    primaryColor: '#064C8A',
    primaryLightColor: '#ECF1FF',
    primaryWeightColor: '#242F86',
    ...blueTinted,
  },
  residence: {
    name: 'residence',
    themeName: 'residence',
    themeClassName: 'theme-residence',
    ...home,
    ...blueTinted,
  },
  apartment: {
    name: 'apartment',
    themeName: 'apartment',
    themeClassName: 'theme-apartment',
    ...home,
    ...blueTinted,
  },
  retail: { name: 'retail', themeName: 'retail', themeClassName: 'theme-retail', ...noAccent, ...blueTinted },
  parking: {
    name: 'parking',
    themeName: 'parking',
    themeClassName: 'theme-parking',
    ...noAccent,
    ...blueTinted,
  },
  zephra: {
    name: 'office_building',
    themeName: 'zephra',
    themeClassName: 'theme-zephra',
    ...noAccent,
    pageBackgroundColor: '#f3f4f7',
    cardBackgroundColor: '#fff',
  },
}

/** Hours of the day at which a flexible space can be booked. */
export const DAY_NODES = [9, 10, 11, 12, 13, 14, 15, 16, 17]
export const START_HALF_HOUR_NODES = Array.from({ length: 17 }, (_, index) => 9 + index / 2)
export const END_HALF_HOUR_NODES = START_HALF_HOUR_NODES.map((hour) => hour + 1)

/** How a tenant verifies users who say that they belong to it. */
export const IDENTITYAUTHENTICATION = {
  VERIFY: 'VERIFY',
  EMAIL: 'EMAIL',
  SECONDVERIFY: 'SECONDVERIFY',
  UNCONFIGURED: 'UNCONFIGURED',
} as const
