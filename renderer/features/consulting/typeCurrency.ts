import { useQuery } from '@tanstack/react-query'
import type { ConsultingLead } from '@/services/api/consulting'
import { caseTypesQuery } from '@/services/api/consultingSetup'
import { currencyCode } from '@/utils/money'

/** "Tutar (EUR)". Lira go without saying. */
export const amountLabel = (label: string, currency: string | null | undefined) => {
  const code = currencyCode(currency)
  return code === 'TRY' ? label : `${label} (${code})`
}

interface FormWithType {
  control: (name: 'caseTypeId') => { value: string; onValueChange: (id: string) => void }
}

/**
 * The amounts of a form are in the currency of the type that is chosen in it: what was typed for another one is no
 * amount in this.
 */
export function useTypeCurrency(
  { control }: FormWithType,
  emptyAmounts: () => void,
  /** Its type may be passive by now, and then isn't among those to choose from. */
  lead?: Pick<ConsultingLead, 'caseTypeId' | 'currency'>,
) {
  const { value, onValueChange } = control('caseTypeId')
  const { data: types = [] } = useQuery({ ...caseTypesQuery(), enabled: value !== '' })
  const currencyOf = (typeId: string) => {
    const known = types.find(({ id }) => id === typeId) ?? (typeId && typeId === lead?.caseTypeId ? lead : undefined)
    return currencyCode(known?.currency)
  }
  return {
    currency: currencyOf(value),
    /** For the `CaseTypeField`. */
    typeField: {
      value,
      onValueChange(typeId: string) {
        if (currencyOf(typeId) !== currencyOf(value)) emptyAmounts()
        onValueChange(typeId)
      },
    },
  }
}
