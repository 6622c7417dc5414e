/** Kinds of sorted waste, in the order in which they are shown. */
export const garbageClassify = {
  WOVENFABRIC: 'wovenFabric',
  METAL: 'metal',
  GLASS: 'glass',
  DRY: 'dry',
  WET: 'wet',
  COFFEEGROUNDS: 'coffeeGrounds',
  DANGEROUS: 'dangerous',
  PLASTIC: 'plastic',
  PAPER: 'paper',
  TETRAPAK: 'tetraPak',
} as const
export type garbageClassify = (typeof garbageClassify)[keyof typeof garbageClassify]

export const GARBAGECLASSIFY_LIST = Object.values(garbageClassify)

export const GARBAGE_COLOR: Record<garbageClassify, string> = {
  wovenFabric: '#57d1ae',
  metal: '#c19b1a',
  glass: '#4776ce',
  dry: '#fc9c6a',
  wet: '#6c44a2',
  coffeeGrounds: '#6b381a',
  dangerous: '#e63636',
  plastic: '#b6c367',
  paper: '#a97251',
  tetraPak: '#5bbcea',
}

export const GARBAGE_ICON: Record<garbageClassify, string> = {
  wovenFabric: 'braided-fabric-garbage',
  metal: 'metal',
  glass: 'glass',
  dry: 'dry-refuse',
  wet: 'wet-garbage',
  coffeeGrounds: 'coffee-grounds',
  dangerous: 'dangerous-garbage',
  plastic: 'plastic-garbage',
  paper: 'paper-products',
  tetraPak: 'teapak-garbage',
}

export const GARBAGE_DAY_ICON_FONT_SIZE: Record<garbageClassify, number> = {
  wovenFabric: 24,
  metal: 24,
  glass: 26,
  dry: 24,
  wet: 24,
  coffeeGrounds: 24,
  dangerous: 24,
  plastic: 26,
  paper: 24,
  tetraPak: 26,
}

export const GARBAGE_MONTH_ICON_FONT_SIZE: Record<garbageClassify, number> = {
  wovenFabric: 15,
  metal: 15,
  glass: 17,
  dry: 15,
  wet: 15,
  coffeeGrounds: 15,
  dangerous: 15,
  plastic: 17,
  paper: 15,
  tetraPak: 17,
}
