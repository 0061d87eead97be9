import { getList } from '../http/calls'
import { writesAt } from '../http/records'

export interface ProductUnitOption {
  value: number
  /** Its code. */
  name: string
  displayName: string
}

/** One unit of a kind makes so many of another. */
export interface UnitConversion {
  id: string
  fromUnit: number
  toUnit: number
  fromUnitDisplayName: string
  toUnitDisplayName: string
  conversionRate: number
  /** What the user wrote about it. */
  name?: string | null
  isActive?: boolean
}

export interface UnitConversionInput {
  fromUnit: number
  toUnit: number
  conversionRate: number
  name?: string
  isActive: boolean
}

export const unitConversionsApi = {
  getProductUnits: () => getList<ProductUnitOption>('/unit-conversions/units'),
  getAll: () => getList<UnitConversion>('/unit-conversions'),
  ...writesAt<UnitConversionInput>('/unit-conversions'),
}
