export interface AgreementPiece {
  text: string
  /** Which agreement a tap opens; plain words have none. */
  link?: 'member' | 'policy'
}

/**
 * Cuts a sentence like "I agree to <b>{member}</b> and <b>{policy}</b>" into plain words and links. An agreement
 * that the brand doesn't have is left out, with the word that joins it to the other.
 */
export function agreementPieces(
  sentence: string,
  titles: { member: string; policy: string },
): AgreementPiece[] {
  const pieces = sentence.split(/<b>\s*\{\s*(member|policy)\s*\}\s*<\/b>/).map((text): AgreementPiece => {
    return text === 'member' || text === 'policy' ? { text: titles[text], link: text } : { text }
  })
  const isEmpty = (piece?: AgreementPiece) => piece?.link !== undefined && piece.text === ''
  const joinsNothing = (index: number) =>
    (isEmpty(pieces[index - 1]) && pieces[index - 1]?.link === 'member') ||
    (isEmpty(pieces[index + 1]) && pieces[index + 1]?.link === 'policy')
  return pieces.filter((piece, index) => (piece.link ? !isEmpty(piece) : piece.text && !joinsNothing(index)))
}
