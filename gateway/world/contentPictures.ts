import type { Picture } from '../../src/apis/cms'

/** Drawn by scripts/pictures/content.js. */
export const CONTENT_PICTURES = '/cms/content-pictures'

/** The pictures are 750 by 400 pixels. */
export function contentPicture(name: string, width = 750, height = 400): Picture {
  return { id: name, url: `/api${CONTENT_PICTURES}/${name}.webp`, width, height }
}
