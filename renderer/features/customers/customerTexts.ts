/*
 * Words a customer's amounts and kind for display.
 */
import type { Customer } from '@/services/api/customers'
import { formatMoney } from '@/utils/money'

/** 1234.5 as "1.234,5 ₺". */
export const formatShortLira = (lira: number | undefined) => formatMoney(lira, { decimals: [0, 3] })

/**
 * A customer without the flag counts as a person.
 */
export const customerKind = ({ isIndividual = true }: Pick<Customer, 'isIndividual'>) =>
  isIndividual ? 'Bireysel' : 'Kurumsal'
