/*
 * Books the use of one session from a package that the customer has already bought. Service, staff
 * member and notes are optional form values, which go into a request sent under the sold package's
 * id. The write compares the number of used sessions first, so a use booked elsewhere in the
 * meantime is shown before another one is added.
 */
import {
  type CustomerPackage,
  customerPackagesApi,
  customerPackagesQuery,
  type SessionUseRequest,
} from '@/services/api/packages'
import { activeServicesQuery } from '@/services/api/salonServices'
import { allStaffQuery } from '@/services/api/staff'
import { staffName } from '@/services/staffName'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { factsIn } from '@/ui/seenFacts'
import { TextArea } from '@/ui/TextInput'
import { useChoices } from '@/ui/useChoices'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

interface PackageSessionUseModalProps {
  customerId: string
  /**
   * The subtitle reads the remaining sessions from this record, so the parent has to pass the
   * refreshed one for a changed count to appear in the open dialog.
   */
  sold: CustomerPackage
  onClose: () => void
}

export function PackageSessionUseModal({ customerId, sold, onClose }: PackageSessionUseModalProps) {
  const session = useWrite({
    // The key goes along with the request so that pressing again after a lost answer counts as the
    // same use, not as a second session.
    send: (request: SessionUseRequest, { idempotencyKey }) =>
      // biome-ignore lint/correctness/useHookAtTopLevel: it uses a session of the package
      customerPackagesApi.useSession(sold.id, request, idempotencyKey),
    // A colleague may have used the session for the same visit.
    seen: factsIn(customerPackagesQuery(customerId), rows => rows.find(({ id }) => id === sold.id)?.usedSessions),
    changes: ['customers'],
    failed: 'Seans kullanimi basarisiz oldu',
    onClose,
  })
  const form = useForm({
    initialValues: { serviceId: '', staffId: '', notes: '' },
    // Untouched fields hold '' and are sent as undefined, so the request carries no empty ids.
    onSubmit: ({ serviceId, staffId, notes }) =>
      session.run({ serviceId: serviceId || undefined, staffId: staffId || undefined, notes: notes || undefined }),
  })
  // The selects below spread `list` first, so the options and onChange written after it win over
  // props of the same name. The value isn't written there and has to come from `list`.
  const services = useChoices(activeServicesQuery(), form.values.serviceId)
  const staff = useChoices(allStaffQuery(), form.values.staffId)
  return (
    <RecordDialog
      title="Seans Kullan"
      subtitle={`${sold.packageName} - ${sold.remainingSessions} seans kaldi`}
      cancelLabel="Iptal"
      submitLabel="Seans Kullan"
      form={form}
      save={session}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Hizmet (Opsiyonel)">
          <SearchableSelect
            {...services.list}
            placeholder="Hizmet seçin (opsiyonel)..."
            emptyMessage="Hizmet bulunamadı"
            options={services.rows.map(({ id, name }) => ({ value: id, label: name }))}
            onChange={serviceId => form.setValue('serviceId', serviceId)}
          />
        </FormField>
        <FormField label="Personel (Opsiyonel)">
          <SearchableSelect
            {...staff.list}
            placeholder="Personel seçin (opsiyonel)..."
            emptyMessage="Personel bulunamadı"
            options={staff.rows.map(member => ({ value: member.id, label: staffName(member, 'Isimsiz') }))}
            onChange={staffId => form.setValue('staffId', staffId)}
          />
        </FormField>
        <FormField label="Notlar">
          <TextArea rows={2} {...form.field('notes')} />
        </FormField>
      </div>
    </RecordDialog>
  )
}
