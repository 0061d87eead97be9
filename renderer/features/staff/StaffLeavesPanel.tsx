import { useQuery } from '@tanstack/react-query'
import { Trash2 } from 'lucide-react'
import { type StaffLeave, staffLeavesQuery, staffUnavailabilityApi } from '@/services/api/staffLeaves'
import { toSelectOptions } from '@/services/enums/options'
import { LEAVE_TYPE_LABELS, LeaveType } from '@/services/enums/staff'
import { Button, IconButton } from '@/ui/Button'
import { DataTable } from '@/ui/DataTable'
import { DateInput } from '@/ui/DateInput'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { SentFields } from '@/ui/SentFields'
import { TextInput } from '@/ui/TextInput'
import { statusPill } from '@/ui/ToneBadge'
import { useForm } from '@/ui/useForm'
import { useShownFailure } from '@/ui/useShownFailure'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { formatIsoDateDotted } from '@/utils/days'

const LeaveTypeBadge = statusPill(
  {
    [LeaveType.Leave]: ['blue', LEAVE_TYPE_LABELS[LeaveType.Leave]],
    [LeaveType.Sickness]: ['red', LEAVE_TYPE_LABELS[LeaveType.Sickness]],
    [LeaveType.Personal]: ['amber', LEAVE_TYPE_LABELS[LeaveType.Personal]],
    [LeaveType.Other]: ['gray', LEAVE_TYPE_LABELS[LeaveType.Other]],
  },
  { unknownLabel: () => LEAVE_TYPE_LABELS[LeaveType.Other] },
)

/** The "İzin Bilgileri" tab. */
export const StaffLeavesPanel = ({ staffId }: { staffId: string }) => (
  <div className="space-y-6">
    <NewLeave staffId={staffId} />
    <LeaveHistory staffId={staffId} />
  </div>
)

const EMPTY_LEAVE = { startDate: '', endDate: '', type: String(LeaveType.Leave), reason: '' }

const NEW_LEAVE = 'Yeni Izin Ekle'

function NewLeave({ staffId }: { staffId: string }) {
  const add = useWrite({
    send: ({ startDate, endDate, type, reason }: typeof EMPTY_LEAVE, { idempotencyKey }) =>
      staffUnavailabilityApi.create(
        { staffId, startDate, endDate: endDate || startDate, type: Number(type), reason: reason || undefined },
        idempotencyKey,
      ),
    changes: ['staff'],
    done: 'Izin kaydedildi',
    failed: 'Izin kaydedilirken hata olustu',
    onDone: () => form.clearSent(),
  })
  useShownFailure(add, NEW_LEAVE)
  const form = useForm({
    initialValues: EMPTY_LEAVE,
    // Without a start, the button is off and can't ask for a missing year.
    validationRules: { startDate: [validators.required('Başlangıç gününü yılıyla yazın.')] },
    onSubmit: add.run,
  })
  return (
    <Panel title={NEW_LEAVE}>
      <form onSubmit={form.handleSubmit}>
        {/* The answer resets the type, which would change that of a next leave begun meanwhile. */}
        <SentFields isSending={add.isPending} className="grid min-w-0 gap-4 cw-sm:grid-cols-2 cw-lg:grid-cols-4">
          <FormField label="Baslangic Tarihi" error={form.errors.startDate}>
            <DateInput looks="both" {...form.control('startDate')} onBlur={form.handleBlur('startDate')} />
          </FormField>
          <FormField label="Bitis Tarihi">
            <DateInput looks="both" {...form.control('endDate')} />
          </FormField>
          <FormField label="Izin Turu">
            <SelectInput options={toSelectOptions(LEAVE_TYPE_LABELS)} {...form.field('type')} />
          </FormField>
          <FormField label="Sebep (Opsiyonel)">
            <TextInput placeholder="Izin sebebi" {...form.field('reason')} />
          </FormField>
        </SentFields>
        {add.failure && <ErrorState variant="inline" message={add.failure} />}
        <Button type="submit" className="mt-4" disabled={!form.values.startDate} busy={add.isPending && 'Ekleniyor...'}>
          Izin Ekle
        </Button>
      </form>
      <p className="mt-4 text-muted text-sm">
        Randevu alıyorsanız: izin, takvimi kapatmaz. Randevuları taşıyın; birimi "Takvim Ayarları &gt; Birim Kapatma"dan
        kapatın.
      </p>
    </Panel>
  )
}

function LeaveHistory({ staffId }: { staffId: string }) {
  const leaves = useQuery(staffLeavesQuery(staffId))
  const remove = useWrite({
    send: (leave: StaffLeave) => staffUnavailabilityApi.delete(leave.id),
    changes: ['staff'],
    done: 'Izin silindi',
    failed: 'Izin silinirken hata olustu',
  })
  const askToRemove = (leave: StaffLeave) => {
    if (window.confirm('Bu izin kaydini silmek istediginize emin misiniz?')) remove.run(leave)
  }
  return (
    <Panel title="Izin Gecmisi">
      <QueryView query={leaves} errorText="İzinler yüklenemedi" empty="Henuz izin kaydi yok">
        {rows => (
          <DataTable
            label="Izin Gecmisi"
            rows={rows}
            columns={[
              { header: 'Tarih', cell: leaveDays },
              { header: 'Tur', cell: ({ type }) => <LeaveTypeBadge value={type} /> },
              { header: 'Sebep', from: 'sm', cell: ({ reason }) => reason || '-' },
              {
                header: 'Islem',
                isActions: true,
                cell: leave => (
                  <IconButton
                    icon={Trash2}
                    label="Sil"
                    disabled={remove.isPending}
                    onClick={() => askToRemove(leave)}
                  />
                ),
              },
            ]}
          />
        )}
      </QueryView>
    </Panel>
  )
}

const leaveDays = ({ startDate, endDate }: StaffLeave) =>
  [...new Set([startDate, endDate])].map(day => formatIsoDateDotted(day)).join(' - ')
