import { getList, once, path, post, put, remove } from '../http/calls'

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
  create: (data: UnitConversionInput, idempotencyKey?: string) => post('/unit-conversions', data, once(idempotencyKey)),
  update: (id: string, data: UnitConversionInput) => put(path`/unit-conversions/${id}`, data),
  delete: (id: string) => remove(path`/unit-conversions/${id}`),
}
