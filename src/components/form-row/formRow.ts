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

/** The attributes of a control that has a complaint with this id. Screen readers then read both together. */
export const faultOf = (complaint: string | undefined, id: string) =>
  complaint ? { 'aria-invalid': true, 'aria-describedby': id } : undefined

export type Fault = ReturnType<typeof faultOf>
