import { type UseQueryResult, useQuery } from '@tanstack/react-query'
import { type CampaignInput, campaignsApi } from '@/services/api/campaigns'
import { allProductsQuery } from '@/services/api/products'
import { allServicesQuery } from '@/services/api/salonServices'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { WholeNumberInput } from '@/ui/WholeNumberInput'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { toggleChoice } from '@/utils/lists'
import { formatTl } from '@/utils/money'

const USUAL_DAYS = 7

const newCampaign = (now = new Date()) => ({
  title: '',
  description: '',
  startDate: toLocalIsoDate(now),
  endDate: toLocalIsoDate(addLocalDays(now, USUAL_DAYS)),
  discountPercentage: 0,
  notifyCustomers: true,
  serviceIds: [] as string[],
  productIds: [] as string[],
})

const toCampaignInput = (values: ReturnType<typeof newCampaign>): CampaignInput => ({
  title: values.title,
  message: values.description,
  startDate: values.startDate,
  endDate: values.endDate,
  discountPercentage: values.discountPercentage || undefined,
  sendNotification: values.notifyCustomers,
  targetServiceIds: values.serviceIds.length > 0 ? values.serviceIds : undefined,
  targetProductIds: values.productIds.length > 0 ? values.productIds : undefined,
})

export function CampaignFormModal({ onClose }: { onClose: () => void }) {
  const services = useQuery(allServicesQuery())
  const products = useQuery(allProductsQuery())
  const create = useWrite({
    // The key keeps a repeated request from notifying every customer twice.
    send: (data: CampaignInput, { idempotencyKey }) => campaignsApi.create(data, idempotencyKey),
    changes: ['store'],
    done: 'Kampanya başarıyla oluşturuldu',
    failed: 'Kampanya oluşturulurken hata oluştu',
    onClose,
  })
  const form = useForm({
    initialValues: newCampaign(),
    validationRules: { discountPercentage: [validators.max(100)] },
    onSubmit: values => create.run(toCampaignInput(values)),
  })
  return (
    <RecordDialog
      size="xl"
      title="Yeni Kampanya Oluştur"
      submitLabel="Oluştur"
      savingLabel="Oluşturuluyor..."
      form={form}
      save={create}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Kampanya Adı" required>
          <TextInput placeholder="örn: Yaz İndirimi" {...form.field('title')} />
        </FormField>
        <FormField label="Açıklama" required>
          <TextArea rows={4} placeholder="Kampanya detaylarını yazın..." {...form.field('description')} />
        </FormField>
        <div className="grid gap-4 cw-xs:grid-cols-2">
          <FormField label="Başlangıç Tarihi" required>
            <DateInput {...form.control('startDate')} />
          </FormField>
          <FormField label="Bitiş Tarihi" required>
            <DateInput {...form.control('endDate')} />
          </FormField>
        </div>
        <FormField label="İndirim Oranı (%) - İsteğe Bağlı" error={form.errors.discountPercentage}>
          <WholeNumberInput emptyWhenZero placeholder="0" {...form.control('discountPercentage')} />
        </FormField>
        <TargetList
          title="Hedef Hizmetler (Opsiyonel)"
          query={services}
          labelOf={({ name, price }) => `${name} - ${formatTl(price)}`}
          {...form.control('serviceIds')}
        />
        <TargetList
          title="Hedef Ürünler (Opsiyonel)"
          query={products}
          labelOf={({ name }) => name}
          {...form.control('productIds')}
        />
        <Checkbox checked={form.values.notifyCustomers} onChange={form.handleChange('notifyCustomers')}>
          Tüm müşterilere bildirim gönder
        </Checkbox>
      </div>
    </RecordDialog>
  )
}

interface TargetListProps<Row> {
  title: string
  query: UseQueryResult<Row[]>
  labelOf: (row: Row) => string
  value: string[]
  onValueChange: (chosenIds: string[]) => void
}

function TargetList<Row extends { id: string }>({ title, query, labelOf, value, onValueChange }: TargetListProps<Row>) {
  const { data: rows = [], isError, refetch } = query
  // A campaign without targets is for everything: a list that failed must not pass for an empty one.
  if (isError) return <ErrorState variant="inline" message={`${title}: liste yüklenemedi`} onRetry={() => refetch()} />
  if (rows.length === 0) return null
  return (
    <fieldset>
      <legend className="mb-1 font-medium text-sm">{title}</legend>
      <div className="max-h-40 space-y-2 overflow-y-auto rounded-md border border-line-strong p-3">
        {rows.map(row => (
          <Checkbox
            key={row.id}
            checked={value.includes(row.id)}
            onChange={() => onValueChange(toggleChoice(value, row.id))}
          >
            {labelOf(row)}
          </Checkbox>
        ))}
      </div>
    </fieldset>
  )
}
