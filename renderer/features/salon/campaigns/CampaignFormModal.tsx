/*
 * Dialog that creates a campaign, optionally limited to chosen services and products, and
 * optionally announces it to customers. `newCampaign` supplies the starting values, and on submit
 * `toCampaignInput` translates them into the request that `create` sends. The two target lists
 * load as soon as their fields mount, and submitting is blocked while either has nothing to choose
 * from yet. This matters because a campaign without targets applies to everything.
 */
import { useEffect, useEffectEvent } from 'react'
import { type CampaignInput, campaignsApi } from '@/services/api/campaigns'
import { activeProductSource, type Product } from '@/services/api/products'
import { allServicesQuery, type SalonService } from '@/services/api/salonServices'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { MultiSelect } from '@/ui/MultiSelect'
import { useRecordChoice } from '@/ui/RecordChoice'
import { RecordDialog } from '@/ui/RecordDialog'
import type { ChoiceList, SelectOption } from '@/ui/SearchableSelect'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { WholeNumberInput } from '@/ui/WholeNumberInput'
import { addLocalDays, toLocalIsoDate } from '@/utils/days'
import { formatTl } from '@/utils/money'

const USUAL_DAYS = 7

/**
 * `now` is read once, so both dates come from the same moment even around midnight. The period
 * ends seven days after its start: one that starts on the 1st ends on the 8th.
 */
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

/**
 * Translates form names into request names: the description travels as `message`, and
 * `notifyCustomers` as `sendNotification`. A discount of 0 and an empty list of targets become
 * undefined, so the request carries no '0 percent' and no empty list. A discount of 20 or a list
 * with one id passes unchanged.
 */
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

/**
 * The price is part of the label, so it is visible while choosing; the id is what the form stores.
 */
const serviceOption = ({ id, name, price }: SalonService) => ({ value: id, label: `${name} - ${formatTl(price)}` })
const productOption = ({ id, name }: Product) => ({ value: id, label: name })

export function CampaignFormModal({ onClose }: { onClose: () => void }) {
  const create = useWrite({
    // The key keeps a repeated request from notifying every customer twice.
    send: (data: CampaignInput, { idempotencyKey }) => campaignsApi.create(data, idempotencyKey),
    changes: ['store'],
    done: 'Kampanya başarıyla oluşturuldu',
    failed: 'Kampanya oluşturulurken hata oluştu',
    onClose,
  })
  // A discount of 100 still passes and 101 doesn't. The error appears under the field through
  // `form.errors`.
  const form = useForm({
    initialValues: newCampaign(),
    validationRules: { discountPercentage: [validators.max(100)] },
    onSubmit: values => create.run(toCampaignInput(values)),
  })
  const services = useRecordChoice(allServicesQuery(), '', serviceOption)
  // Products are searched for rather than offered as one full list like the services. The search
  // also gets the chosen ids from the form, which therefore has to be set up first.
  const products = useRecordSearch(activeProductSource, form.values.productIds, productOption)
  // Until there is something to choose, the campaign would be for everything, and all customers would be told so.
  const isLoading = [services, products].some(({ options, list }) => options.length === 0 && list.isLoading)
  // `canSubmit` is false only while a list is both empty and loading. Further loading in a list
  // that already has options doesn't disable the button, and neither does a list that finished
  // without options.
  return (
    <RecordDialog
      isFinal
      size="xl"
      title="Yeni Kampanya Oluştur"
      submitLabel="Oluştur"
      savingLabel="Oluşturuluyor..."
      form={form}
      save={create}
      canSubmit={!isLoading}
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
          noun="hizmet"
          choice={services}
          {...form.control('serviceIds')}
        />
        <TargetList title="Hedef Ürünler (Opsiyonel)" noun="ürün" choice={products} {...form.control('productIds')} />
        <Checkbox checked={form.values.notifyCustomers} onChange={form.handleChange('notifyCustomers')}>
          Tüm müşterilere bildirim gönder
        </Checkbox>
      </div>
    </RecordDialog>
  )
}

interface TargetListProps {
  title: string
  noun: string
  /**
   * Both hooks return this shape, so one component serves services and products alike.
   */
  choice: { options: readonly SelectOption[]; list: ChoiceList }
  value: string[]
  onValueChange: (chosenIds: string[]) => void
}

/**
 * Has three outcomes: the field if there are options, an error with a retry if loading failed, and
 * nothing if the list is empty without an error.
 */
function TargetList({ title, noun, choice: { options, list }, value, onValueChange }: TargetListProps) {
  // Loaded at once, not when the user opens the list: without options the field isn't shown at all.
  const read = useEffectEvent(list.onOpen)
  // Runs on mount only. `useEffectEvent` lets the effect call the current `onOpen` without listing
  // it as a dependency, so a new function on a later render doesn't start another load.
  useEffect(() => read(), [])
  if (options.length === 0) {
    // A campaign without targets is for everything: a list that failed must not pass for an empty one.
    const message = `${title}: liste yüklenemedi`
    // The retry calls the same `onOpen` as the first load. Once options arrive, the error gives
    // way to the field.
    return list.loadingError && <ErrorState variant="inline" message={message} onRetry={list.onOpen} />
  }
  // `list` is spread first, so the props written after it win over any of the same name.
  return (
    <FormField label={title}>
      <MultiSelect {...list} noun={noun} options={options} values={value} onChange={onValueChange} />
    </FormField>
  )
}
