import { useQuery, useQueryClient } from '@tanstack/react-query'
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
import { useWrite } from '@/ui/useWrite'
import { WholeNumberInput } from '@/ui/WholeNumberInput'

const FIELDS = [
  ['dailySmsLimit', 'Gunluk SMS Limiti'],
  ['campaignWeeklyLimit', 'Haftalik Kampanya Limiti'],
  ['campaignMaxPerSend', 'Kampanya Tek Sefer Max'],
] as const satisfies (readonly [keyof SmsLimits, string])[]

const UNKNOWN: SmsLimits = { dailySmsLimit: 0, campaignWeeklyLimit: 0, campaignMaxPerSend: 0 }

const limitsOf = ({ dailySmsLimit, campaignWeeklyLimit, campaignMaxPerSend }: SmsLimits): SmsLimits => ({
  dailySmsLimit,
  campaignWeeklyLimit,
  campaignMaxPerSend,
})

export function TenantSmsLimitsPanel({ tenantId }: { tenantId: string }) {
  const queryClient = useQueryClient()
  // While the panel is closed only the data is read, and a failure would go unnoticed.
  const limits = useQuery({ ...tenantSmsLimitsQuery(tenantId), notifyOnChangeProps: 'all' })
  const { values, touched, change, reset } = useWorkingCopy(limitsOf(limits.data ?? UNKNOWN))
  const save = useWrite({
    send: (data: SmsLimits) => tenantSmsLimitsApi.updateTenantSmsLimits(tenantId, data),
    changes: ['businesses'],
    done: 'SMS limitleri kaydedildi',
    failed: 'SMS limitleri kaydedilirken hata olustu',
    onDone(_, saved) {
      queryClient.setQueryData(tenantSmsLimitsQuery(tenantId).queryKey, { ...saved, isOverride: true })
      reset()
    },
  })
  return (
    <FoldingPanel
      title="SMS Limitleri"
      save={{ isOffered: touched !== null, isPending: save.isPending, onSave: () => save.run(values) }}
    >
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
