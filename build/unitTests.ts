// The simulated browser of the unit tests lacks it.
globalThis.reportError ??= (error) => console.error(error)
