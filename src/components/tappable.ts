import { getCurrentInstance } from 'vue'

/** Returns "button" if the component's parent listens for clicks, else the given element. */
export function useTappableTag(still: 'div' | 'span'): 'button' | 'div' | 'span' {
  return getCurrentInstance()?.vnode.props?.onClick ? 'button' : still
}
