/** The first character of a plate: the province where the car is registered. */
export const PROVINCES = [...'沪京津苏浙皖闽赣鲁豫鄂川湘粤冀晋桂琼渝黔滇藏陕甘青宁辽吉黑新蒙台港澳']

/** The part after the province: for cars with engines, new-energy cars, and special plates. */
const NUMBERS = [
  /^[A-Z]{2}[A-Z\d]{5}$/,
  /^[A-Z][DdFf][A-Z\d]{5}$/,
  /^[A-Z](?:[A-Z]\d{5}[DF]|[DF][A-HJ-NP-Z\d]\d{4}|[A-Z][A-HJ-NP-Z\d]{4}[A-HJ-NP-Z\d挂学警港澳])$/,
  /^[A-Za-z][A-Za-z\d]{5,6}$/,
]

export const isCarNumber = (text: string) => NUMBERS.some((form) => form.test(text))
