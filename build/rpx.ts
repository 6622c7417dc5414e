import type { Plugin } from 'postcss'

/** Designs are 750 units wide: the style sheet's root makes one rem of a hundred of them. */
export function rpxToRem(): Plugin {
  return {
    postcssPlugin: 'rpx-to-rem',
    Declaration(declaration) {
      if (!declaration.value.includes('rpx')) return
      declaration.value = declaration.value.replace(
        /(-?[\d.]+)rpx/g,
        (_, units: string) => `${Number(units) / 100}rem`,
      )
    },
  }
}
