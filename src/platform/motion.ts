/** Returns true if the user has switched animations off on their phone. */
export const isMotionReduced = () => matchMedia('(prefers-reduced-motion: reduce)').matches
