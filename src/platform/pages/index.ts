export type { Page, PageOptions, PageQuery } from './page'
export type { Layer } from './stack'
export {
  dropField,
  followLink,
  followPages,
  isAppInFront,
  keepNote,
  mountedPages,
  navigateBack,
  pushPage,
  openLayer,
  pagesSettled,
  pageStack,
  raisePage,
  replacePage,
  relaunch,
  restartAt,
  returnTo,
  setAppInFront,
  startOver,
  startPages,
  showTab,
  topPage,
} from './stack'
export * from './usePage'
export { default as PageStack } from './PageStack.vue'
