import type { Application } from '@/apis/customizedProcess'
import type { TenantRoom } from '../tenants'

/** The summary of an application for the back office. */
export interface OfficeCopy {
  contactUser?: string
  contactPhone?: string
  summary: readonly SummaryRow[]
  align?: 'flex-start'
  amount?: string
  subject?: string
}

export function officeCopy(rooms: readonly TenantRoom[], office?: OfficeCopy): Application['oaContent'] {
  if (!office) return { contactUser: '', contactPhone: '', htmlContent: '', buildingName: '', roomName: '' }
  const { contactUser = '', contactPhone = '', summary, align, ...money } = office
  const buildings = new Map(rooms.map(({ buildingId, buildingName }) => [buildingId, buildingName]))
  return {
    contactUser,
    contactPhone,
    htmlContent: generateHTMLTable(summary, align),
    buildingName: [...buildings.values()].join(),
    roomName: rooms.map(({ roomNo }) => roomNo).join(),
    ...money,
  }
}

/** A line of the summary. */
export interface SummaryRow {
  label: string
  text?: string | number
  /** HTML instead of a text. The texts in it must be escaped with `escapeText`. */
  markup?: string
  /** Keeps the width of the label, however long the value is. */
  isRigid?: boolean
}

/** The back office shows this HTML unchanged, and other systems parse it, so not even a space may change. */
export function generateHTMLTable(
  rows: readonly SummaryRow[],
  align: 'center' | 'flex-start' = 'center',
): string {
  const lines = rows.map(({ label, text = '', markup = escapeText(text), isRigid }) => {
    const rigid = isRigid ? 'flex-shrink:0;' : ''
    return (
      `<div style="display:flex;align-items: ${align};">` +
      `<div style="width:100px; padding:3px;text-align:right;font-weight:bold;${rigid}" >${escapeText(label)}</div>` +
      `<div style="padding:3px;">${markup}</div>` +
      '</div>'
    )
  })
  return `<div style="display:flex;flex-direction: column;gap: 10px;">${lines.join('')}</div>`
}

export function escapeText(text: string | number): string {
  return String(text).replace(/&/g, '&amp;').replace(/</g, '&lt;').replace(/>/g, '&gt;')
}
