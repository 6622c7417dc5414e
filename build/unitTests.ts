// Sets the time zone to China's, since the tests compare dates with the sample world's.
import '../gateway/world/timeZone'

// The simulated browser of the unit tests lacks this function.
globalThis.reportError ??= (error) => console.error(error)
