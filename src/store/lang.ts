import { defineStore } from 'pinia'
import { CURRENT_LANG, getCurrentLang, initLang, isLang, Lang } from '@/lang'
import { $emit } from '@/platform/events'
import { storage } from '@/platform/storage'

/** The language as pages compare it; empty on the very first start, which is in Chinese. */
export const useLangStore = defineStore('lang', {
  state: () => ({ language: storage.read(CURRENT_LANG, isLang) ?? ('' as Lang | '') }),
  actions: {
    async toggleLang() {
      const lang = getCurrentLang() === Lang.EN ? Lang.ZH : Lang.EN
      await initLang(lang)
      this.language = lang
      $emit('LANGUAGE_CHANGED', { lang })
    },
  },
})
