/** The props that all rows of a form share. */
export interface FormRowProps {
  label: string
  /** The glyph before the label. */
  icon?: string
  placeholder?: string
  required?: boolean
  disabled?: boolean
  /** What is wrong with the value: `:complaint="form.complaints.name"`. */
  complaint?: string
}
