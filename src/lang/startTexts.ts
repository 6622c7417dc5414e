import chinese from './zh.json'

/** The Chinese texts that are there from the beginning. A release has only those that the first script names. */
export default chinese
