import type { Plugin } from 'postcss'

/** Turns `rpx` into rem. Designs are 750rpx wide, and 100rpx are 1rem: see `src/styles/base.css`. */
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
