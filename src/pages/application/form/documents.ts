import { getCurrentLang } from '@/lang'
import type { ChosenFile } from '@/platform/chooser'
import { endingOf } from './uploadItem'

const LARGEST = 20 * 1_048_576

/** Files that a computer could execute. */
const REFUSED = ['exe', 'js', 'cmd', 'sh', 'bat', 'dll']

/** Returns why a document can't be attached, or undefined. */
export function refusalOf({ name, size }: Omit<ChosenFile, 'path'>): string | undefined {
  const isChinese = getCurrentLang() === 'zh'
  if (size > LARGEST) return isChinese ? `文件${name}大小超过限制` : `${name} is too large`
  if (!REFUSED.includes(endingOf(name).toLowerCase())) return undefined
  return isChinese ? `文件${name}类型不被允许` : `Files like ${name} can’t be attached`
}
