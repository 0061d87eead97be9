import { useQuery } from '@tanstack/react-query'
import { useRef } from 'react'
import type { ConsultingLead } from '@/services/api/consulting'
import { caseTypesQuery } from '@/services/api/consultingSetup'
import { currencyCode } from '@/utils/money'

const LIRA_SIGNS = ['TL', '₺']

/** Employees type the currency of a case type by hand, so lira also come as "TL" or "₺". */
function typedCurrency(currency: string | null | undefined) {
  const code = currencyCode(currency)
  return LIRA_SIGNS.includes(code) ? 'TRY' : code
}

/** "Tutar (EUR)". For lira, the label stays without a currency. */
export const amountLabel = (label: string, currency: string | null | undefined) => {
  const code = typedCurrency(currency)
  return code === 'TRY' ? label : `${label} (${code})`
}

interface Control<Value> {
  value: Value
  onValueChange: (value: Value) => void
}

interface FormWithType<Amount extends string> {
  control: {
    (name: 'caseTypeId'): Control<string>
    (name: Amount): Control<number | null>
  }
}

/**
 * A form's amounts are in the currency of the chosen case type. When the type changes to one with another currency, the
 * amounts are emptied; they come back when a type with their currency is chosen again. Amounts typed before any type was
 * chosen stay, because they are meant for it.
 */
export function useTypeCurrency<Amount extends string>(
  { control }: FormWithType<Amount>,
  amounts: readonly Amount[],
  /**
   * The lead whose form this is. Its case type may be passive by now: then the list of types lacks it, and its currency
   * comes from here. Without a type, its estimate is in lira.
   */
  lead?: Pick<ConsultingLead, 'caseTypeId' | 'currency' | 'estimatedValue'>,
) {
  const { value, onValueChange } = control('caseTypeId')
  // Loaded with the form: a type that came late would empty amounts that were typed for it.
  const { data: types = [] } = useQuery(caseTypesQuery())
  /** Amounts taken out of their fields, by field name and currency. */
  const typed = useRef(new Map<string, number | null>())
  const currencyOf = (typeId: string) => {
    const known = types.find(({ id }) => id === typeId) ?? (typeId && typeId === lead?.caseTypeId ? lead : undefined)
    return typedCurrency(known?.currency)
  }
  return {
    currency: currencyOf(value),
    /** Props for `CaseTypeField`. */
    typeField: {
      value,
      onValueChange(typeId: string) {
        const [before, after] = [currencyOf(value), currencyOf(typeId)]
        const isFirstType = !value && !lead?.estimatedValue
        for (const name of before === after ? [] : amounts) {
          const amount = control(name)
          typed.current.set(`${name} ${before}`, amount.value)
          amount.onValueChange(typed.current.get(`${name} ${after}`) ?? (isFirstType ? amount.value : null))
        }
        onValueChange(typeId)
      },
    },
  }
}
