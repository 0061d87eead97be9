/*
 * Asks for a zone, a name prefix, a count, a first number and a capacity, and has the server
 * create all the tables in one request. The form keeps what the user types as text. On every
 * render validateBulkTableRequest turns that text into either a request or an error, and the
 * button, the preview and the submit handler work from that result. The server's answer is
 * normalized before it becomes the toast.
 */
import toast from 'react-hot-toast'
import { type BulkTableRequest, type RestoZone, restoTablesApi } from '@/services/api/restoTables'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { numberTextField } from '@/ui/numberField'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { isInUse } from '../floor'
import {
  BULK_TABLE_DEFAULT_PREFIX,
  BULK_TABLE_PREFIX_MAX_LENGTH,
  type BulkTableForm,
  bulkTableResultMessage,
  normalizeBulkTableResult,
  previewBulkTableNames,
  validateBulkTableRequest,
} from './bulkTables'

interface BulkTableCreateModalProps {
  /**
   * May hold zones that are out of use; the dialog drops them itself.
   */
  zones: readonly RestoZone[]
  /** The zone that the page shows. */
  zoneId?: string
  /**
   * Handed to the write as well as to the dialog.
   */
  onClose: () => void
}

export function BulkTableCreateModal({ zones, zoneId, onClose }: BulkTableCreateModalProps) {
  // New tables can only go to zones in use, so with none the list is empty, zoneId starts as ''
  // and submitting stays blocked.
  const choices = zones.filter(isInUse)
  const create = useWrite({
    // The idempotency key travels with the request so that a repeated send can be told from a
    // second order for more tables.
    send: async (request: BulkTableRequest, { idempotencyKey }) =>
      normalizeBulkTableResult(await restoTablesApi.bulkCreate(request, idempotencyKey)),
    changes: ['settings', 'floor'],
    failed: 'Masalar oluşturulurken hata oluştu',
    // A request can succeed without creating a table, for example when every name exists already,
    // so zero gets a neutral toast instead of the green one.
    onDone(result) {
      const message = bulkTableResultMessage(result)
      if (result.createdCount > 0) toast.success(message)
      else toast(message, { icon: 'ℹ️' })
    },
    onClose,
  })
  // The page's zone is preselected only if it is among the choices. With A in use and B out of
  // use, a page showing B starts the form on A.
  const initialValues: BulkTableForm = {
    zoneId: (choices.find(({ id }) => id === zoneId) ?? choices[0])?.id ?? '',
    prefix: BULK_TABLE_DEFAULT_PREFIX,
    count: '',
    startNumber: '1',
    capacity: '',
  }
  const form = useForm({
    initialValues,
    // Submitting checks the values again because the write needs the parsed request, not the
    // form's text. Values that fail send nothing.
    onSubmit(values) {
      const submitted = validateBulkTableRequest(values)
      if (submitted.ok) create.run(submitted.request)
    },
  })
  // A passing check with a count of 25 labels the button "25 Masa Oluştur". An empty zone blocks
  // submitting on its own, whatever the check says.
  const check = validateBulkTableRequest(form.values)
  // Builds the props of the three whole-number inputs. Each stays bound to the text in the form,
  // so an empty field remains '' and can be told from a typed 0.
  const whole = (name: 'count' | 'startNumber' | 'capacity') => ({
    decimals: 0,
    ...numberTextField(form.values[name], typed => form.setValue(name, typed)),
  })
  return (
    <RecordDialog
      title="Çoklu Masa Ekle"
      submitLabel={check.ok ? `${check.request.count} Masa Oluştur` : 'Masaları Oluştur'}
      savingLabel="Oluşturuluyor..."
      canSubmit={check.ok && form.values.zoneId !== ''}
      form={form}
      save={create}
      onClose={onClose}
    >
      <p className="mb-4 text-muted">
        Seçtiğiniz bölgeye önek ve sıra numarasıyla birden çok masayı tek seferde ekleyin. Aynı adlı masa zaten varsa
        atlanır; işlemi tekrar çalıştırmak güvenlidir.
      </p>
      <div className="grid grid-cols-2 gap-4">
        <FormField label="Bölge" required>
          <SelectInput
            placeholder="Bölge seçin"
            options={choices.map(({ id, name }) => ({ value: id, label: name }))}
            {...form.field('zoneId')}
          />
        </FormField>
        <FormField label="Masa Adı Öneki" required>
          <TextInput placeholder="örn: Masa-" maxLength={BULK_TABLE_PREFIX_MAX_LENGTH} {...form.field('prefix')} />
        </FormField>
        <FormField label="Adet" required>
          <MoneyInput data-first-field placeholder="örn: 25 (en fazla 200)" {...whole('count')} />
        </FormField>
        <FormField label="Başlangıç Numarası">
          <MoneyInput placeholder="1" {...whole('startNumber')} />
        </FormField>
        <FormField label="Kapasite" className="col-span-2">
          <MoneyInput placeholder="Kişi sayısı (isteğe bağlı, en fazla 1000)" {...whole('capacity')} />
        </FormField>
      </div>
      <div aria-live="polite" className="mt-4 rounded-md bg-sunken p-3">
        <p className="font-medium text-sm">Önizleme</p>
        <Preview check={check} hasCount={form.values.count !== ''} />
      </div>
    </RecordDialog>
  )
}

function Preview({ check, hasCount }: { check: ReturnType<typeof validateBulkTableRequest>; hasCount: boolean }) {
  if (check.ok) {
    return (
      <>
        <p className="wrap-anywhere">
          <strong>{check.request.count} masa:</strong> {previewBulkTableNames(check.request)}
        </p>
        <p className="text-faint text-xs">
          Numaralar en az iki haneli sıfır dolgulu yazılır; son numara 9999 değerini aşamaz.
        </p>
      </>
    )
  }
  // An untouched form fails the check too, so the error waits until a count is typed; before that
  // only a hint shows.
  if (hasCount) return <p className="text-red-ink">{check.error}</p>
  return <p className="text-faint">Önizleme için önek ve adet girin.</p>
}
