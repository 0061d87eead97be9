/*
 * Creates or edits a quote request in one form. `firstValues` turns a record into plain form
 * values, `refuse` checks them, and `onSubmit` turns them back into the input that `save` sends.
 * Lines come from the add button or from `PastePanel`, and both go through `add`, so they end up
 * in the same list that `RequestLines` edits.
 */
import { ClipboardPaste, Plus } from 'lucide-react'
import { useMemo, useState } from 'react'
import { CustomerChoice } from '@/features/customers/CustomerChoice'
import {
  lastDayOf,
  type QuoteRequest,
  type QuoteRequestInput,
  quoteRequestQuery,
  quoteRequestsApi,
} from '@/services/api/quoteRequests'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea } from '@/ui/TextInput'
import { useForm, useListChange } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { formatNumber } from '@/utils/numbers'
import { PastePanel } from './PastePanel'
import { newRequestLine, type RequestDraftLine, toDraftLines, toRequestLines } from './pastedLines'
import { RequestLines } from './RequestLines'

interface EditRequestProps {
  requestId: string
  onClose: () => void
}

/**
 * Loads the request before the form is shown, so the form can take its first values from a
 * complete record.
 */
export function EditRequest({ requestId, onClose }: EditRequestProps) {
  return (
    <EditedRecord
      query={quoteRequestQuery(requestId)}
      title="Teklif Talebi Düzenle"
      errorText="Teklif talebi yüklenemedi"
      onClose={onClose}
    >
      {request => <QuoteRequestFormModal request={request} onClose={onClose} />}
    </EditedRecord>
  )
}

interface QuoteRequestFormModalProps {
  /** Undefined for a new record. */
  request?: QuoteRequest
  onClose: () => void
}

/**
 * Everything is held as the inputs need it: an empty string means no value, and dates are plain
 * days such as 2024-05-03.
 */
interface Values {
  customerId: string
  requestDate: string
  validUntil: string
  description: string
  lines: readonly RequestDraftLine[]
}

/**
 * Dates are cut to their first ten characters, so 2024-05-03T00:00:00 becomes 2024-05-03. A new
 * request starts with today in local time, no last day and no lines; the user has to fill in the
 * latter two before `refuse` lets it pass.
 */
const firstValues = (request?: QuoteRequest): Values => ({
  customerId: request?.customerId ?? '',
  requestDate: request?.requestDate.slice(0, 10) ?? toLocalIsoDate(new Date()),
  validUntil: (request && lastDayOf(request)?.slice(0, 10)) ?? '',
  description: request?.description ?? '',
  lines: request ? toDraftLines(request) : [],
})

/**
 * Returns the first problem found, or undefined when the values may be sent. Lines come first, so
 * an empty form asks for a line before it asks for the last day.
 */
function refuse({ lines, validUntil, requestDate }: Values) {
  if (lines.length === 0) return 'En az bir kalem ekleyin'
  if (lines.some(({ productId }) => !productId)) return 'Tüm kalemlerde ürün seçilmelidir'
  if (!validUntil) return 'Son tarih zorunludur'
  return requestDate ? undefined : 'Talep tarihi zorunludur'
}

export function QuoteRequestFormModal({ request, onClose }: QuoteRequestFormModalProps) {
  // Only hides or shows the panel, which stays mounted and so keeps its text.
  const [isPasting, setPasting] = useState(false)
  const save = useWrite({
    // Creating carries a key by which a repeated request can be recognised. An update names its
    // record by id and is sent without one.
    send: (input: QuoteRequestInput, { idempotencyKey }) =>
      request ? quoteRequestsApi.update(request.id, input) : quoteRequestsApi.create(input, idempotencyKey),
    changes: ['documents'],
    done: request ? 'Teklif talebi güncellendi' : 'Teklif talebi oluşturuldu',
    failed: 'İşlem başarısız',
    onClose,
  })
  // `useMemo` keeps the same initial values until `request` changes; otherwise each render would
  // hand the form a new object.
  const form = useForm({
    initialValues: useMemo(() => firstValues(request), [request]),
    rowNames: { lines: 'productId' },
    refuse,
    // Empty strings are left out as undefined. An empty description falls back to the request's
    // `notes`, which the field itself doesn't show.
    onSubmit: ({ customerId, requestDate, validUntil, description, lines }) =>
      save.run({
        customerId: customerId || undefined,
        requestDate,
        validUntil,
        description: description || request?.notes || undefined,
        lines: toRequestLines(lines),
      }),
  })
  const { lines } = form.values
  const setLines = useListChange(form, 'lines')
  // Appends to the list as it is when the change is applied. This matters for pasted lines, which
  // arrive after a wait and mustn't undo edits made before that.
  const add = (added: readonly RequestDraftLine[]) => setLines(before => [...before, ...added])
  // Adds up bare quantities whatever their units: 10 and 2.5 give 12.5, and no lines give 0.
  const total = lines.reduce((sum, { quantity }) => sum + quantity, 0)
  return (
    <RecordDialog
      title={request ? 'Teklif Talebi Düzenle' : 'Yeni Teklif Talebi'}
      size="5xl"
      submitLabel={request ? 'Güncelle' : 'Oluştur'}
      form={form}
      save={save}
      noValidate
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-[2fr_1fr_1fr]">
        <CustomerChoice {...form.control('customerId')} placeholder="Müşteri seçin (opsiyonel)" />
        <FormField label="Talep Tarihi" required>
          <DateInput {...form.control('requestDate')} />
        </FormField>
        <FormField label="Son Tarih" required>
          <DateInput {...form.control('validUntil')} />
        </FormField>
        <FormField label="Açıklama" className="col-span-full">
          <TextArea rows={2} placeholder="Teklif talebi hakkında açıklama (opsiyonel)" {...form.field('description')} />
        </FormField>
      </div>
      <div className="mt-5 mb-3 flex flex-wrap items-center gap-3">
        <h3 className="mr-auto font-semibold">
          Kalemler ({lines.length} kalem, toplam: {formatNumber(total, [0, 3])})
        </h3>
        <Button look="secondary" size="sm" icon={ClipboardPaste} onClick={() => setPasting(!isPasting)}>
          Excel'den Aktar
        </Button>
        <Button look="secondary" size="sm" icon={Plus} onClick={() => add([newRequestLine()])}>
          Kalem Ekle
        </Button>
      </div>
      <PastePanel isOpen={isPasting} onAdd={add} onClose={() => setPasting(false)} />
      <RequestLines lines={lines} onChange={setLines} />
    </RecordDialog>
  )
}
