/** What a page tells its bar. */
export interface NavigationBarProps {
  /** When empty, the slot is shown in its place. */
  title?: string
  /** On a page that is alone in the stack, back leads to the home tab. */
  backToTabbar?: boolean
  /** No background, and the page reserves no room for the bar. */
  transparent?: boolean
  /** Pages that the back button closes. */
  backDelta?: number
  showLeftCapsule?: boolean
  showHomeButton?: boolean
  /** "white" or "black" for icons and title; when not given, what the bar's background asks for. */
  navStyle?: string
  rightLinkColor?: string
  /** Address that a tap on the right-hand area opens. */
  rightLink?: string
}
