export type { Page, PageOptions, PageQuery } from './page'
export {
  navigateBack,
  navigateTo,
  openLayer,
  pageStack,
  redirectTo,
  relaunch,
  restartAt,
  setAppInFront,
  startPages,
  switchTab,
  topPage,
} from './stack'
export * from './usePage'
export { default as PageStack } from './PageStack.vue'
