import { queryOptions } from '@tanstack/react-query'
import type { DiscountType } from '../enums/store'
import { getList, getPage, once, path, post, put, remove } from '../http/calls'
import { fetchAll, findRecord } from '../lists'

/** A code that customers enter in the cart to get a discount. Amounts are in lira. */
export interface DiscountCode {
  id: string
  code: string
  description?: string | null
  discountType: DiscountType
  /** Percent or lira, depending on `discountType`. */
  discountValue: number
  /** Upper limit of a percentage discount. */
  maxDiscountAmount?: number | null
  minOrderAmount?: number | null
  validFrom?: string | null
  validTo?: string | null
  /** 0 for no limit, as in `perUserLimit`. */
  maxUsageCount?: number
  perUserLimit?: number
  firstOrderOnly?: boolean
  isActive?: boolean
  usedCount?: number
}

export type DiscountCodeRequest = Required<Omit<DiscountCode, 'id' | 'usedCount'>>

export interface DiscountCodeUsage {
  id: string
  createdAt?: string | null
  orderId: string
  orderNo?: string | null
  customerName?: string | null
  discountAmount?: number
  /** True if the order was cancelled or returned. */
  isReverted?: boolean
}

export const SHOP_DISCOUNT_CODES_PAGE_SIZE = 20

/** Menu and shop have separate pools of codes: both may have a code of the same name. */
const discountCodesAt = (address: string, usagesPageSize?: number) => {
  const codePath = (id: string) => `${address}/${path`${id}`}`
  return {
    create: (data: DiscountCodeRequest, idempotencyKey: string) => post(address, data, once(idempotencyKey)),
    update: (id: string, data: DiscountCodeRequest) => put(codePath(id), data),
    delete: (id: string) => remove(codePath(id)),
    usages: (id: string, page: number) =>
      getPage<DiscountCodeUsage>(`${codePath(id)}/usages`, { page, pageSize: usagesPageSize }),
  }
}

/** For the business's menu in the web and the restaurants' marketplace. */
export const menuDiscountCodesApi = {
  ...discountCodesAt('/menu-discount-codes'),
  list: () => getList<DiscountCode>('/menu-discount-codes'),
  getById: (id: string) => findRecord(menuDiscountCodesApi.list(), code => code.id === id),
}

/** For the business's shop. */
export const shopDiscountCodesApi = {
  ...discountCodesAt('/shop-discount-codes', SHOP_DISCOUNT_CODES_PAGE_SIZE),
  list: (page: number, pageSize = SHOP_DISCOUNT_CODES_PAGE_SIZE) =>
    getPage<DiscountCode>('/shop-discount-codes', { page, pageSize }),
  getById: (id: string) => findRecord(fetchAll(shopDiscountCodesApi.list), code => code.id === id),
}

export const menuDiscountCodesQuery = () =>
  queryOptions({
    queryKey: ['menu-discount-codes'],
    queryFn: () => menuDiscountCodesApi.list(),
    meta: { shows: ['store'] },
    staleTime: 30_000,
  })
