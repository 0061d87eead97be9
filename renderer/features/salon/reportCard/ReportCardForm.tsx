import { useQuery } from '@tanstack/react-query'
import { appointmentsApi } from '@/services/api/appointments'
import { activeCustomerPackagesQuery } from '@/services/api/packages'
import type { ReportCard, ReportCardUpdate } from '@/services/api/reportCards'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { factsIn } from '@/ui/seenFacts'
import { TextArea } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import type { ShrinkOptions } from '@/utils/imageScaling'
import { ServicePicker } from '../ServicePicker'
import { MediaEditor } from './MediaEditor'
import { type ProductNote, ProductsEditor } from './ProductsEditor'
import { type ReportCardValues, reportCardValues, toReportCardUpdate } from './reportCard'
import { SessionPicker } from './SessionPicker'

interface ReportCardFormProps {
  title: string
  appointmentId: string
  customerId?: string
  /** Null for a new record. */
  card: ReportCard | null
  productNote: ProductNote
  shrink: ShrinkOptions
  onSaved: () => void
  /** Goes back to reading the card. Undefined for a new record: there is nothing to read. */
  onCancel?: () => void
  onClose: () => void
}

export function ReportCardForm({
  title,
  appointmentId,
  customerId,
  card,
  productNote,
  shrink,
  onSaved,
  onCancel,
  onClose,
}: ReportCardFormProps) {
  const packages = useQuery({ ...activeCustomerPackagesQuery(customerId ?? ''), enabled: Boolean(customerId) })
  const initialValues = reportCardValues(card)
  /** The next session of a newly chosen package. A colleague may have used one since it was chosen. */
  const sessionOf = ({ customerPackageId, sessionNumber }: ReportCardValues) => {
    const isNew = customerPackageId !== initialValues.customerPackageId
    const chosen = isNew && packages.data?.find(({ id }) => id === customerPackageId)
    return chosen ? chosen.usedSessions + 1 : sessionNumber
  }
  const form = useForm({
    initialValues,
    rowNames: { products: 'productId', media: 'key' },
    onSubmit(values) {
      save.run(toReportCardUpdate({ ...values, sessionNumber: sessionOf(values) }))
    },
  })
  const { products, nextProduct, media, customerPackageId } = form.values
  const save = useWrite({
    send: (update: ReportCardUpdate, { idempotencyKey }) =>
      appointmentsApi.updateReportCard(appointmentId, update, idempotencyKey),
    // A colleague may have used the session for the same visit in the customer's "Paketler" tab.
    seen:
      customerId && customerPackageId && customerPackageId !== initialValues.customerPackageId
        ? factsIn(
            activeCustomerPackagesQuery(customerId),
            rows => rows.find(({ id }) => id === customerPackageId)?.usedSessions,
          )
        : undefined,
    changes: ['calendar', 'customers'],
    done: 'Karne kaydedildi',
    failed: 'Karne kaydedilirken hata olustu',
    onDone: onSaved,
  })
  return (
    <RecordDialog
      size="2xl"
      title={title}
      cancelLabel={onCancel ? 'Vazgec' : 'Kapat'}
      onCancel={onCancel}
      form={form}
      save={save}
      // Can't be saved before the packages are loaded, because one of them may pay for the visit.
      canSubmit={!packages.isLoading}
      onClose={onClose}
    >
      <div className="space-y-5">
        <ServicePicker
          label="Yapilan Hizmetler"
          loadingText="Hizmet yukleniyor..."
          value={form.values.serviceIds}
          onChange={chosen => form.setValue('serviceIds', chosen)}
        />
        <ProductsEditor
          note={productNote}
          stored={card?.products}
          value={{ products, nextProduct }}
          onChange={changed => {
            form.setValue('products', changed.products)
            form.setValue('nextProduct', changed.nextProduct)
          }}
        />
        <MediaEditor media={media} shrink={shrink} onChange={change => form.changeValue('media', change)} />
        <FormField label="Aciklama">
          <TextArea rows={3} placeholder="Randevu hakkinda notlar..." {...form.field('description')} />
        </FormField>
        {customerId && (
          <SessionPicker
            customerId={customerId}
            stored={initialValues}
            value={{ customerPackageId, sessionNumber: sessionOf(form.values) }}
            onChange={session => {
              form.setValue('customerPackageId', session.customerPackageId)
              form.setValue('sessionNumber', session.sessionNumber)
            }}
          />
        )}
      </div>
    </RecordDialog>
  )
}
