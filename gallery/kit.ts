/** Shows every control of the kit, in each theme. Only the development server has this page. */
import '@/styles/base.css'
import '@/styles/theme.css'
import { createApp, type Component } from 'vue'
import App from '@/App.vue'
import { startPages } from '@/platform/pages'
import { pinia } from '@/store'
import { fetchTexts, startTexts } from '../src/app/texts/textOverlay'

const views = import.meta.glob<{ default: Component }>('./kit/*.vue')
const pages = Object.keys(views).map((file) => ({ path: file.slice('./'.length, -'.vue'.length), title: '' }))

await startTexts()
void startPages({
  pages,
  entry: 'kit/Contents',
  load: async ({ path }) => (await views[`./${path}.vue`]!()).default,
  broken: {},
  onNotFound: console.error,
  onLoadFailed: async (error) => () => console.error(error),
})
createApp(App).use(pinia).mount('#app')
void fetchTexts()
