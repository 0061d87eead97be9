import { getList } from '../http/calls'
import { writesAt } from '../http/records'

export interface ProductUnitOption {
  value: number
  /** Code of the unit. */
  name: string
  displayName: string
}

/** `conversionRate` is the number of `toUnit` in one `fromUnit`. */
export interface UnitConversion {
  id: string
  fromUnit: number
  toUnit: number
  fromUnitDisplayName: string
  toUnitDisplayName: string
  conversionRate: number
  /** A description that the user typed. */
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
