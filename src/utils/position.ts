import { t } from '@/lang'

export interface Position {
  buildingName?: string
  area?: string
  roomName?: string
}

/** Where something is: "公寓 1号楼-1203". */
export function formatPosition(position?: Position | null, format?: 'APARTMENT' | 'OFFICE'): string {
  if (!position) return ''
  const label = format ? `${t(`constants.index.format.${format}`)} ` : ''
  return label + [position.buildingName, position.area || position.roomName].filter(Boolean).join('-')
}
