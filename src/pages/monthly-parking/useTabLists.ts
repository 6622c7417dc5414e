import { computed, ref, type WatchSource } from 'vue'
import { useList, type List, type ListPage } from '@/app/useList'

/** One list for each tab. It is asked for when its tab is first shown, and kept while the user looks at another. */
export function useTabLists<Tab, Item>(
  tabs: readonly Tab[],
  ask: (tab: Tab, page: number) => Promise<ListPage<Item>>,
  about: WatchSource,
) {
  const lists: List<Item>[] = tabs.map((tab) => useList((page) => ask(tab, page), about))
  const current = ref(0)
  const shown = computed(() => lists[current.value]!)

  function show(index: number): void {
    current.value = index
    if (shown.value.isFirst) void shown.value.refresh()
  }
  show(0)

  /** What happened to an item may have taken it from one tab to another. */
  function refresh(): void {
    for (const list of lists) if (!list.isFirst) void list.refresh()
  }
  return { current, shown, show, refresh }
}
