import { useQuery } from '@tanstack/react-query'
import { useRef } from 'react'
import type { ConsultingLead } from '@/services/api/consulting'
import { caseTypesQuery } from '@/services/api/consultingSetup'
import { currencyCode } from '@/utils/money'

const LIRA_SIGNS = ['TL', '₺']

/** The currency of a case type is typed by hand. */
function typedCurrency(currency: string | null | undefined) {
  const code = currencyCode(currency)
  return LIRA_SIGNS.includes(code) ? 'TRY' : code
}

/** "Tutar (EUR)". Lira go without saying. */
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
 * The amounts of a form are in the currency of the type that is chosen in it. An amount that was typed for another
 * currency is taken out of its field, and comes back with that currency.
 */
export function useTypeCurrency<Amount extends string>(
  { control }: FormWithType<Amount>,
  amounts: readonly Amount[],
  /** Its type may be passive by now, and then isn't among those to choose from. */
  lead?: Pick<ConsultingLead, 'caseTypeId' | 'currency'>,
) {
  const { value, onValueChange } = control('caseTypeId')
  const { data: types = [] } = useQuery({ ...caseTypesQuery(), enabled: value !== '' })
  /** Keyed by name and currency. */
  const typed = useRef(new Map<string, number | null>())
  const currencyOf = (typeId: string) => {
    const known = types.find(({ id }) => id === typeId) ?? (typeId && typeId === lead?.caseTypeId ? lead : undefined)
    return typedCurrency(known?.currency)
  }
  return {
    currency: currencyOf(value),
    /** For the `CaseTypeField`. */
    typeField: {
      value,
      onValueChange(typeId: string) {
        const [before, after] = [currencyOf(value), currencyOf(typeId)]
        for (const name of before === after ? [] : amounts) {
          const amount = control(name)
          typed.current.set(`${name} ${before}`, amount.value)
          amount.onValueChange(typed.current.get(`${name} ${after}`) ?? null)
        }
        onValueChange(typeId)
      },
    },
  }
}
