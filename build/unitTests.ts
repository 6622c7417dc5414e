// The sample dates of the tests are times in the buildings.
import '../gateway/timeZone'

// The simulated browser of the unit tests lacks it.
globalThis.reportError ??= (error) => console.error(error)
