import type { Component } from 'vue'
import type { FormCategory, FormType } from '@/apis/customizedProcess'
import AirConditioningForm from './AirConditioningForm.vue'
import ConstructionForm from './ConstructionForm.vue'
import DirectoryForm from './DirectoryForm.vue'
import ElevatorForm from './ElevatorForm.vue'
import GeneralForm from './GeneralForm.vue'
import PurchaseForm from './PurchaseForm.vue'

export interface KnownForm {
  /** The same in every language. */
  title: string
  category: FormCategory
  type: FormType
  /** The component that creates and shows applications of this type. */
  form: Component
}

/** All forms that the app supports. */
export const FORM_LIST: readonly KnownForm[] = [
  { title: '加时空调申请', category: 'ACCESS', type: 'ADD_OVERTIME', form: AirConditioningForm },
  { title: '加时空调撤销', category: 'ACCESS', type: 'CANCEL_OVERTIME', form: AirConditioningForm },
  { title: '通用申请表', category: 'ACCESS', type: 'COMMON', form: GeneralForm },
  { title: '物品购买申请表', category: 'ACCESS', type: 'ITEM_PURCHASE', form: PurchaseForm },
  { title: '名录条申请', category: 'DIRECTORY', type: 'DIRECTORY', form: DirectoryForm },
  { title: '临时施工申请表', category: 'ACCESS', type: 'CONSTRUCTION', form: ConstructionForm },
  { title: '货梯使用申请表', category: 'ACCESS', type: 'FREIGHT_ELEVATOR', form: ElevatorForm },
]

/** The types that lists of forms and applications are limited to. */
export const formTypes = FORM_LIST.map(({ type }) => type).join()
