export interface AgreementPiece {
  text: string
  /** The agreement that a tap opens; missing for plain text. */
  link?: 'member' | 'policy'
}

/**
 * Splits a sentence like "I agree to <b>{member}</b> and <b>{policy}</b>" into plain text and links. Leaves out an
 * agreement that the brand doesn't have, together with the word that connects the two.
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
