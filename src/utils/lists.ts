/** The elements of `list` that `other` lacks. */
export function differenceWith<Element>(
  list: readonly Element[] = [],
  other: readonly Element[] = [],
): Element[] {
  return list.filter((element) => !other.includes(element))
}

/** Keeps only the first of all elements that have the same value in the field `key`. */
export function deduplicate<Element>(list: readonly Element[], key: keyof Element): Element[] {
  return list.filter((element, index) => list.findIndex((earlier) => earlier[key] === element[key]) === index)
}
