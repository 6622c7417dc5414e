/** Who can't bear movement has told his phone so. */
export const isMotionReduced = () => matchMedia('(prefers-reduced-motion: reduce)').matches
