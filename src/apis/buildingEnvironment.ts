import { get } from './config/request'

const IBMS = '/ibms-adaptor/v1'
const PUBLIC = { requireLogin: false }

export interface Reading {
  insideValue?: number
  outsideValue?: number
}

/** In °C, AQI, ppm and percent. */
export type EnvironmentReadings = Partial<Record<'temperature' | 'pm25' | 'co2' | 'humidity', Reading>>

export interface Weather {
  temperature?: string | number
  weather?: string
  pm25?: number
  /** The picture's file name is the code of the weather. */
  weatherPic?: string
}

/** Where nothing is measured there may be nothing to tell. */
export async function getEnvironmentInfo(query: { buildingId: string; floorId: string; projectId: string }) {
  return (await get.optional<EnvironmentReadings>(`${IBMS}/envinfo/quality`, query, PUBLIC)) ?? {}
}

export async function getWeatherData(query: { lat: number | string; lng: number | string }) {
  return get.record<Weather>(`${IBMS}/weather`, query, PUBLIC)
}
