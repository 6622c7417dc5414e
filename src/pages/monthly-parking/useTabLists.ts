import { computed, ref, type WatchSource } from 'vue'
import { useList, type List, type ListPage } from '@/app/page/useList'

/** Creates one list for each tab. A list is loaded when its tab is first shown, and kept while another tab is shown. */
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

  /** An item may have moved to another tab. */
  function refresh(): void {
    for (const list of lists) if (!list.isFirst) void list.refresh()
  }
  return { current, shown, show, refresh }
}
