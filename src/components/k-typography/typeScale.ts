/** The steps of the type scale. The font size of step n is 22 + 4n rpx. */
export const TYPE_SCALE = {
  Title1: 4.5,
  Title2: 4,
  Title3: 3,
  Heading01: 2.5,
  Heading02: 2,
  Heading03: 1.5,
  Heading04: 1,
  Heading05: 0.5,
  Heading06: 0,
  caption1: 0.5,
  caption2: 0,
}

export type TypeStep = keyof typeof TYPE_SCALE
