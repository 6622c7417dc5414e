export interface StatusLook {
  /** The colour of the border. */
  color: string
  background?: string
  /** The glyph before the text. */
  icon: string
}

/** The appearance of the statuses of people and identities in all lists. */
export const STATUS_LOOKS = {
  waiting: { color: '#000000', icon: 'verified' },
  verified: { color: '#D98750', background: '#F1D9CB', icon: 'verified' },
  verifiedInOffice: { color: '#064C8A', background: '#CDDBE8', icon: 'verified' },
  verifiedInMall: { color: '#644A79', background: '#C0B6C9', icon: 'verified' },
  left: { color: '#000000', icon: 'logout' },
  rejected: { color: '#B5482A', background: '#E1B6AA', icon: 'rejected' },
  disabled: { color: '#B5482A', background: '#E1B6AA', icon: 'disabled' },
  expired: { color: '#000000', icon: 'expired' },
  withoutFace: { color: '#000000', icon: 'uploaded' },
  withFace: { color: '#C87035', background: '#E9C6AE', icon: 'uploaded' },
} satisfies Record<string, StatusLook>
