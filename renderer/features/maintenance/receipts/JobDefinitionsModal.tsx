/*
 * Lists the jobs, and lets the user add, edit and delete them in one dialog. useFormInPlace keeps
 * track of which form is open and loads a job for editing, while deletion waits in toDelete until
 * it is confirmed. Both saving and deleting name 'equipment' as what they change, so the list is
 * brought up to date through the shared query data rather than by hand.
 */
import { useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { useState } from 'react'
import {
  type JobDefinition,
  type JobDefinitionInput,
  jobDefinitionsQuery,
  maintenanceApi,
} from '@/services/api/maintenance'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { FormField } from '@/ui/FormField'
import { InlineForm } from '@/ui/InlineForm'
import { DialogClose, Modal } from '@/ui/Modal'
import { MoneyInput } from '@/ui/MoneyInput'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useFormInPlace } from '@/ui/useFormInPlace'
import { useWrite } from '@/ui/useWrite'
import { formatMoney } from '@/utils/money'
import { joined } from '@/utils/text'
import { maintenanceErrorText } from '../errorText'

/** The jobs that the business offers, with their usual prices. */
export function JobDefinitionsModal({ onClose }: { onClose: () => void }) {
  // Inactive jobs are included because this is where they can be switched on again. The same query
  // serves the list and the form.
  const jobs = jobDefinitionsQuery({ includeInactive: true })
  const { create, edit, closeFormOf, openForm } = useFormInPlace({
    query: jobs,
    errorText: 'İş tanımı yüklenemedi',
    // Without a job the form creates one; with a job it edits that one.
    form: (job, closeForm) => <JobForm job={job} onClose={closeForm} />,
  })
  // Holds the job whose deletion is being confirmed; null means that no question is open. After a
  // deletion closeFormOf shuts the form of that job, which would otherwise edit a record that is
  // gone.
  const [toDelete, setToDelete] = useState<JobDefinition | null>(null)
  return (
    <Modal title="İş Tanımları" size="xl" onClose={onClose}>
      <div className="space-y-4">
        <Button look="secondary" icon={Plus} onClick={create}>
          Yeni
        </Button>
        <QueryView query={useQuery(jobs)} errorText="İş tanımları yüklenemedi" empty="Henüz iş tanımı yok">
          {rows => (
            <ul className="divide-y divide-line">
              {rows.map(job => (
                <JobRow key={job.id} job={job} onEdit={() => edit(job)} onDelete={() => setToDelete(job)} />
              ))}
            </ul>
          )}
        </QueryView>
        {openForm}
      </div>
      <DialogClose onClose={onClose} />
      {toDelete && (
        <ConfirmWrite
          title="İş Tanımını Sil"
          message={`"${toDelete.name}" iş tanımını silmek istediğinize emin misiniz?`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => maintenanceApi.deleteJobDefinition(toDelete.id)}
          changes={['equipment']}
          done="İş tanımı silindi"
          failed="İş tanımı silinemedi"
          errorText={maintenanceErrorText}
          closesOnFailure
          onDone={() => closeFormOf(toDelete.id)}
          onClose={() => setToDelete(null)}
        />
      )}
    </Modal>
  )
}

interface JobRowProps {
  job: JobDefinition
  onEdit: () => void
  /**
   * Only asks for the deletion; the confirmation in the dialog sends it.
   */
  onDelete: () => void
}

/**
 * Comparing with false treats a job without the flag as active. The duration is tested by type and
 * not by truth, so 0 still shows as “0 dk”, while a missing duration or price adds no text.
 */
const JobRow = ({ job, onEdit, onDelete }: JobRowProps) => (
  <li className={`flex items-center gap-1 py-2 ${job.isActive === false ? 'text-faint' : ''}`}>
    <div className="min-w-0 flex-1 wrap-anywhere">
      {job.name}
      <p className="text-faint text-sm">
        {joined(
          ' • ',
          typeof job.defaultDurationMinutes === 'number' && `${job.defaultDurationMinutes} dk`,
          formatMoney(job.defaultPrice, { missing: '' }),
          job.isActive === false && 'Pasif',
        )}
      </p>
    </div>
    <EditAndDelete onEdit={onEdit} onDelete={onDelete} />
  </li>
)

/**
 * The form's initial values come from the job, so it has to be rendered with the loaded record. A
 * new job starts active, with empty number fields.
 */
function JobForm({ job, onClose }: { job?: JobDefinition; onClose: () => void }) {
  // Creating passes the idempotency key, since a repeated request could otherwise add a second
  // job. An update names its record by id and is sent without the key.
  const save = useWrite({
    send: (input: JobDefinitionInput, { idempotencyKey }) =>
      job
        ? maintenanceApi.updateJobDefinition(job.id, input)
        : maintenanceApi.createJobDefinition(input, idempotencyKey),
    changes: ['equipment'],
    done: job ? 'İş tanımı güncellendi' : 'İş tanımı oluşturuldu',
    failed: 'İş tanımı kaydedilemedi',
    errorText: maintenanceErrorText,
    onClose,
  })
  const form = useForm({
    initialValues: {
      name: job?.name ?? '',
      minutes: job?.defaultDurationMinutes ?? null,
      price: job?.defaultPrice ?? null,
      isActive: job?.isActive ?? true,
    },
    units: ['minutes'],
    // A name of spaces alone counts as empty.
    refuse: ({ name }) => (name.trim() ? undefined : 'İş tanımı adı zorunludur'),
    // “ Yağlama ” is stored as “Yağlama”, and empty numbers become undefined, whereas a typed 0 is
    // kept. For a new job isActive is undefined as well, matching the checkbox that is shown only
    // when editing.
    onSubmit: ({ name, minutes, price, isActive }) =>
      save.run({
        name: name.trim(),
        defaultDurationMinutes: minutes ?? undefined,
        defaultPrice: price ?? undefined,
        isActive: job && isActive,
      }),
  })
  return (
    <InlineForm
      title={job ? 'İş Tanımını Düzenle' : 'Yeni İş Tanımı'}
      cancelLabel="Vazgeç"
      form={form}
      save={save}
      onCancel={onClose}
    >
      <FormField label="Ad" required>
        <TextInput placeholder="örn: Periyodik bakım" {...form.field('name')} />
      </FormField>
      <div className="grid grid-cols-2 gap-4">
        <FormField label="Varsayılan Süre (dk)">
          <MoneyInput decimals={0} {...form.control('minutes')} />
        </FormField>
        <FormField label="Varsayılan Fiyat">
          <MoneyInput {...form.control('price')} />
        </FormField>
      </div>
      {job && (
        <Checkbox checked={form.values.isActive} onChange={form.handleChange('isActive')}>
          Aktif
        </Checkbox>
      )}
    </InlineForm>
  )
}
