import { isNumber, isText, listOf, recordOf } from '@/platform/shapes'
import { storage } from '@/platform/storage'

const LBS_SEARCH_RECORDS = 'LBS_SEARCH_RECORDS'
const LONGEST = 8
const LIFETIME = 90 * 86_400_000

export interface SearchRecord {
  record: string
  /** The time of the first search. */
  time: number
}

const areRecords = listOf(recordOf<SearchRecord>({ record: isText, time: isNumber }))

/** Recent searches, the latest first. */
export function readHistory(): SearchRecord[] {
  const records = storage.read(LBS_SEARCH_RECORDS, areRecords) ?? []
  return writeHistory(records.filter(({ time }) => Date.now() - time < LIFETIME))
}

export function writeHistory(records: SearchRecord[]): SearchRecord[] {
  if (records.length > 0) storage.write(LBS_SEARCH_RECORDS, records)
  else storage.remove(LBS_SEARCH_RECORDS)
  return records
}

/** A repeated search moves to the top and keeps its time. */
export function addToHistory(records: readonly SearchRecord[], text: string): SearchRecord[] {
  const known = records.find(({ record }) => record === text) ?? { record: text, time: Date.now() }
  return writeHistory([known, ...records.filter((other) => other !== known)].slice(0, LONGEST))
}
