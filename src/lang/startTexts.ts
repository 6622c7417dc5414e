import chinese from './zh.json'

/** The Chinese texts in the app's first script. `build/startTexts.ts` leaves only those that the script uses. */
export default chinese
