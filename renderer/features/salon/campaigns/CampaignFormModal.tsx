import { useQuery } from '@tanstack/react-query'
import { type CampaignInput, campaignsApi } from '@/services/api/campaigns'
import { allProductsQuery } from '@/services/api/products'
import { allServicesQuery } from '@/services/api/salonServices'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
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
  const { data: services = [] } = useQuery(allServicesQuery())
  const { data: products = [] } = useQuery(allProductsQuery())
  const create = useWrite({
    // The key keeps a repeated request from notifying every customer twice.
    send: (data: CampaignInput, { idempotencyKey }) => campaignsApi.create(data, idempotencyKey),
    changes: ['store'],
    done: 'Kampanya başarıyla oluşturuldu',
    failed: 'Kampanya oluşturulurken hata oluştu',
    onClose,
  })
  const form = useForm({ initialValues: newCampaign(), onSubmit: values => create.run(toCampaignInput(values)) })
  const { values } = form
  return (
    <RecordDialog
      size="xl"
      dismissible={false}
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
        <FormField label="İndirim Oranı (%) - İsteğe Bağlı">
          <TextInput
            type="number"
            min={0}
            max={100}
            step={1}
            placeholder="0"
            value={values.discountPercentage || ''}
            onChange={form.handleNumberChange('discountPercentage')}
          />
        </FormField>
        <TargetList
          title="Hedef Hizmetler (Opsiyonel)"
          options={services.map(({ id, name, price }) => ({
            id,
            label: `${name} - ${formatTl(price)}`,
          }))}
          {...form.control('serviceIds')}
        />
        <TargetList
          title="Hedef Ürünler (Opsiyonel)"
          options={products.map(({ id, name }) => ({ id, label: name }))}
          {...form.control('productIds')}
        />
        <Checkbox checked={values.notifyCustomers} onChange={form.handleChange('notifyCustomers')}>
          Tüm müşterilere bildirim gönder
        </Checkbox>
      </div>
    </RecordDialog>
  )
}

interface TargetListProps {
  title: string
  options: readonly { id: string; label: string }[]
  value: string[]
  onValueChange: (chosenIds: string[]) => void
}

const TargetList = ({ title, options, value, onValueChange }: TargetListProps) =>
  options.length > 0 && (
    <fieldset>
      <legend className="mb-1 font-medium text-sm">{title}</legend>
      <div className="max-h-40 space-y-2 overflow-y-auto rounded-md border border-line-strong p-3">
        {options.map(({ id, label }) => (
          <Checkbox key={id} checked={value.includes(id)} onChange={() => onValueChange(toggleChoice(value, id))}>
            {label}
          </Checkbox>
        ))}
      </div>
    </fieldset>
  )
