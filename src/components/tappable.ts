import { getCurrentInstance } from 'vue'

/** The element for something that can be tapped where its owner listens, and is only looked at elsewhere. */
export function useTappableTag(still: 'div' | 'span'): 'button' | 'div' | 'span' {
  return getCurrentInstance()?.vnode.props?.onClick ? 'button' : still
}
