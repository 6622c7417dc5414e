// @ts-check

/**
 * @param {number} width
 * @param {number} height
 * @param {...string} content
 */
export const svg = (width, height, ...content) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${width} ${height}">${content.join('')}</svg>\n`

/**
 * @param {string} data
 * @param {string} color
 * @param {number} [opacity]
 */
export const fill = (data, color, opacity = 1) =>
  `<path fill="${color}"${opacity < 1 ? ` fill-opacity="${opacity}"` : ''} d="${data}"/>`
