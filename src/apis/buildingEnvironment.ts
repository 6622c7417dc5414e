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
  /** The file name of the picture is the code of the weather. */
  weatherPic?: string
}

/** The service may return nothing if there are no sensors. */
export async function getEnvironmentInfo(query: { buildingId: string; floorId: string; projectId: string }) {
  return (await get.optional<EnvironmentReadings>(`${IBMS}/envinfo/quality`, query, PUBLIC)) ?? {}
}

export async function getWeatherData(query: { lat: number | string; lng: number | string }) {
  return get.record<Weather>(`${IBMS}/weather`, query, PUBLIC)
}
