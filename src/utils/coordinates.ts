import type { Coordinates } from '@/platform/position'

/** The Krasovsky ellipsoid: semi-major axis in metres, and eccentricity squared. */
const AXIS = 6378245
const ECCENTRICITY = 0.00669342162296594323

const { PI, abs, cos, sin, sqrt } = Math
const DEGREE = PI / 180

/** Converts a position of the phone for Chinese maps, whose coordinates are shifted by some hundred metres. */
export function wgs84ToGcj02({ latitude, longitude }: Coordinates): Coordinates {
  if (!isInChina(latitude, longitude)) return { latitude, longitude }
  const x = longitude - 105
  const y = latitude - 35
  const flattening = 1 - ECCENTRICITY * sin(latitude * DEGREE) ** 2
  const metresPerLatitude = ((AXIS * (1 - ECCENTRICITY)) / flattening ** 1.5) * DEGREE
  const metresPerLongitude = (AXIS / sqrt(flattening)) * cos(latitude * DEGREE) * DEGREE
  return {
    latitude: latitude + metresNorth(x, y) / metresPerLatitude,
    longitude: longitude + metresEast(x, y) / metresPerLongitude,
  }
}

function isInChina(latitude: number, longitude: number): boolean {
  return longitude >= 72.004 && longitude <= 137.8347 && latitude >= 0.8293 && latitude <= 55.8271
}

function metresNorth(x: number, y: number): number {
  return (
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    waves(x, [
      [20, 6],
      [20, 2],
    ]) +
    waves(y, [
      [20, 1],
      [40, 1 / 3],
      [160, 1 / 12],
      [320, 1 / 30],
    ])
  )
}

function metresEast(x: number, y: number): number {
  return (
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    waves(x, [
      [20, 6],
      [20, 2],
      [20, 1],
      [40, 1 / 3],
      [150, 1 / 12],
      [300, 1 / 30],
    ])
  )
}

function waves(angle: number, parts: [height: number, frequency: number][]): number {
  return parts.reduce((sum, [height, frequency]) => sum + height * sin(angle * frequency * PI), 0) * (2 / 3)
}
