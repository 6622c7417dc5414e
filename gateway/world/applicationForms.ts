import type { FieldGroups, FormCategory, FormDefinition, FormType } from '../../src/apis/customizedProcess'

/** Every field that the general form can have; some are required. */
const allFields: FieldGroups = {
  common: {
    applyValue: [
      { key: 'usePerson', enabled: true, required: true },
      { key: 'gender', enabled: true, required: false },
      { key: 'contactPhone', enabled: true, required: true },
      { key: 'timeRange', enabled: true, required: true },
      { key: 'photoAndVideo', enabled: true, required: false },
      { key: 'attachment', enabled: true, required: false },
    ],
  },
  layout: { static: true, applyValue: 'two-columns' },
}

const goods: FieldGroups = {
  goods: {
    applyValue: {
      list: [
        { id: 'goods-1', name: '门禁卡', price: 30, desc: '补办或新增员工门禁卡' },
        { id: 'goods-2', name: '钥匙', price: 15.5, desc: '单元备用钥匙' },
        { id: 'goods-3', name: '会议折叠椅', price: 128, desc: '灰色，可叠放，含送货' },
      ],
      unit: 3,
      isQuantityMatching: true,
      isDiscount: true,
      discountList: [
        { discount: 9, price: 200, discountRule: 2 },
        { discount: 8.5, price: 1000, discountRule: 2 },
      ],
    },
  },
}

export interface OfferedForm extends FormDefinition {
  buildingIds: string[]
}

const TOWER_1 = 'b-101'
const TOWER_3 = '10013'

/** Shown under every form, in the user's language. */
export const NOTES = {
  zh: '<p>请至少提前<strong>一个工作日</strong>提交申请。</p><p>物业服务中心电话：<a href="tel:021-60000001">021-60000001</a></p>',
  en: '<p>Please apply at least <strong>one working day</strong> ahead.</p><p>Property service center: <a href="tel:021-60000001">021-60000001</a></p>',
}

/** The forms that each building offers its tenants. */
export const forms: OfferedForm[] = [
  form('form-1', '加时空调申请', 'ADD_OVERTIME', [TOWER_1, TOWER_3]),
  form('form-2', '加时空调撤销', 'CANCEL_OVERTIME', [TOWER_1, TOWER_3]),
  form('form-3', '通用申请表', 'COMMON', [TOWER_1], allFields),
  form('form-4', '物品购买申请表', 'ITEM_PURCHASE', [TOWER_1], goods),
  form('form-5', '名录条申请', 'DIRECTORY', [TOWER_1]),
  form('form-6', '临时施工申请表', 'CONSTRUCTION', [TOWER_1, TOWER_3]),
  form('form-7', '货梯使用申请表', 'FREIGHT_ELEVATOR', [TOWER_1, TOWER_3]),
  form('form-8', '其他事项申请', 'COMMON', [TOWER_1, TOWER_3], { common: { applyValue: [] } }),
  // An old form: it only lists the names of its fields.
  form('form-9', '大件物品放行申请', 'COMMON', [TOWER_3], {
    common: { applyValue: ['contactPhone', 'photoAndVideo'] },
  }),
]

function form(
  id: string,
  formName: string,
  formType: FormType,
  buildingIds: string[],
  showFields: FieldGroups = {},
): OfferedForm {
  const category: FormCategory = formType === 'DIRECTORY' ? 'DIRECTORY' : 'ACCESS'
  return { id, formName, category, formType, showFields, notes: '', buildingIds }
}
