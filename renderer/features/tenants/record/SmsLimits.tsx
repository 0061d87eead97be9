/*
 * Lets an administrator read and change the SMS limits of one business. The query's record feeds a
 * working copy of three numbers, and the panel's heading offers to save once one of them is
 * touched. The badge comes from the stored record and tells whether the business has limits of its
 * own or the defaults.
 */
import { useQuery } from '@tanstack/react-query'
import {
  type SmsLimits,
  type TenantSmsLimits,
  tenantSmsLimitsApi,
  tenantSmsLimitsQuery,
} from '@/services/api/tenantSms'
import { FoldingPanel } from '@/ui/FoldingPanel'
import { FormField } from '@/ui/FormField'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWorkingCopy } from '@/ui/useWorkingCopy'
import { WholeNumberInput } from '@/ui/WholeNumberInput'

/**
 * Pairs each input with its label, in screen order. "satisfies" checks the names against
 * SmsLimits, and "as const" keeps them literal, so values[name] is known to be a number.
 */
const FIELDS = [
  ['dailySmsLimit', 'Gunluk SMS Limiti'],
  ['campaignWeeklyLimit', 'Haftalik Kampanya Limiti'],
  ['campaignMaxPerSend', 'Kampanya Tek Sefer Max'],
] as const satisfies (readonly [keyof SmsLimits, string])[]

/**
 * The working copy needs a record from the first render, before the query has answered. These
 * zeros fill that gap and are not real limits.
 */
const UNKNOWN: TenantSmsLimits = {
  dailySmsLimit: 0,
  campaignWeeklyLimit: 0,
  campaignMaxPerSend: 0,
  isOverride: false,
}

/**
 * Leaves out isOverride, which is a fact about the record and not something the user edits, so it
 * is not among the values sent.
 */
const limitsOf = ({ dailySmsLimit, campaignWeeklyLimit, campaignMaxPerSend }: SmsLimits): SmsLimits => ({
  dailySmsLimit,
  campaignWeeklyLimit,
  campaignMaxPerSend,
})

export function TenantSmsLimitsPanel({ tenantId }: { tenantId: string }) {
  // 'all', because the closed panel reads only `data`: React wouldn't render it for a failure alone.
  const limits = useQuery({ ...tenantSmsLimitsQuery(tenantId), notifyOnChangeProps: 'all' })
  const { values, isTouched, change, save, isSaving } = useWorkingCopy({
    stored: limits.data ?? UNKNOWN,
    query: tenantSmsLimitsQuery(tenantId),
    valuesOf: limitsOf,
    send: values => tenantSmsLimitsApi.updateTenantSmsLimits(tenantId, values),
    // Once limits have been saved, the business has its own. The flag is set after the spread, so
    // it wins over whatever the reply says, and the badge can read "Override aktif" even when the
    // numbers equal the defaults.
    savedAs: (_, saved) => ({ ...saved, isOverride: true }),
    changes: ['businesses'],
    done: 'SMS limitleri kaydedildi',
    failed: 'SMS limitleri kaydedilirken hata olustu',
  })
  return (
    <FoldingPanel title="SMS Limitleri" save={{ isOffered: isTouched, isPending: isSaving, onSave: save }}>
      <QueryView query={limits} errorText="SMS limit bilgileri yuklenemedi.">
        {({ isOverride }: TenantSmsLimits) => (
          <>
            <ToneBadge tone={isOverride ? 'blue' : 'gray'}>
              {isOverride ? 'Override aktif' : 'Default degerler'}
            </ToneBadge>
            <div className="mt-3 grid items-end gap-4 cw-sm:grid-cols-3">
              {FIELDS.map(([name, label]) => (
                <FormField key={name} label={label}>
                  <WholeNumberInput value={values[name]} onValueChange={value => change({ [name]: value })} />
                </FormField>
              ))}
            </div>
          </>
        )}
      </QueryView>
    </FoldingPanel>
  )
}
