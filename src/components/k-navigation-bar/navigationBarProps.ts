/** The props with which a page controls its bar. */
export interface NavigationBarProps {
  /** If empty, the slot is shown instead. */
  title?: string
  /** If there is no page below, "back" leads to the home tab. */
  backToTabbar?: boolean
  /** The bar has no background, and the page's content starts beneath it. */
  transparent?: boolean
  /** How many pages the back button closes. */
  backDelta?: number
  showLeftCapsule?: boolean
  showHomeButton?: boolean
  /** "white" or "black" for icons and title. By default, the colour that fits the background. */
  navStyle?: string
  rightLinkColor?: string
  /** The address that a tap on the right area opens. */
  rightLink?: string
}
