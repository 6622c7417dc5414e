/** The elements that `other` doesn't have. */
export function differenceWith<Element>(
  list: readonly Element[] = [],
  other: readonly Element[] = [],
): Element[] {
  return list.filter((element) => !other.includes(element))
}

/** The first element of each value that `key` has. */
export function deduplicate<Element>(list: readonly Element[], key: keyof Element): Element[] {
  return list.filter((element, index) => list.findIndex((earlier) => earlier[key] === element[key]) === index)
}
