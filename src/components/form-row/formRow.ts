/** What the rows of a form have in common. */
export interface FormRowProps {
  label: string
  /** Glyph before the label. */
  icon?: string
  placeholder?: string
  required?: boolean
  disabled?: boolean
  /** What is wrong with the value: `:complaint="form.complaints.name"`. */
  complaint?: string
}
