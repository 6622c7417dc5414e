/** Returns the text of a badge for a number of unread messages; empty for no badge. */
export function badgeText(count: number): string {
  return count > 99 ? '...' : count > 0 ? String(count) : ''
}
