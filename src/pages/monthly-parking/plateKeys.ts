export type KeyboardLayout = 'provinces' | 'areas'

/**
 * The first layout has the regions and the last characters of special plates, the second one letters and digits. No
 * plate contains I or O.
 */
export const PLATE_KEYS: Record<KeyboardLayout, readonly string[]> = {
  provinces: ['京津渝沪冀晋辽吉黑苏', '浙皖闽赣鲁豫鄂湘粤琼', '川贵云陕甘青蒙桂宁新', '藏使领警学港澳台临'],
  areas: ['1234567890', 'QWERTYUIOP', 'ASDFGHJKL', 'ZXCVBNM'],
}

export const isUnused = (key: string) => key === 'I' || key === 'O'
