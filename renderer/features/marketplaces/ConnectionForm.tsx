import { useQuery } from '@tanstack/react-query'
import {
  connectionsQuery,
  type MarketplaceConnection,
  marketplaceApi,
  platformsQuery,
} from '@/services/api/marketplace'
import type { PlatformDescriptor } from '@/services/api/platformAccounts'
import { MarketplacePlatform } from '@/services/enums/marketplaces'
import { Checkbox } from '@/ui/Checkbox'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { RecordDialog } from '@/ui/RecordDialog'
import { RecordOpening } from '@/ui/RecordOpening'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { recordIn } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { CredentialFields } from './CredentialFields'
import { type ConnectionValues, toConnectionRequest, toConnectionValues } from './connectionValues'

interface ConnectionFormProps {
  /** Undefined for a new record. */
  connectionId?: string
  onClose: () => void
}

/** An account's name and access data. */
export function ConnectionForm({ connectionId, onClose }: ConnectionFormProps) {
  const platforms = useQuery(platformsQuery())
  const opening = {
    title: connectionId ? 'Bağlantıyı Düzenle' : 'Yeni Pazaryeri Bağlantısı',
    errorText: 'Bağlantı bilgileri yüklenemedi.',
    onClose,
  }
  return (
    <RecordOpening query={platforms} {...opening}>
      {descriptors => {
        const form = { title: opening.title, platforms: descriptors, onClose }
        if (!connectionId) return <OpenForm {...form} />
        return (
          <EditedRecord query={recordIn(connectionsQuery(), connectionId)} {...opening}>
            {connection => <OpenForm {...form} connection={connection} />}
          </EditedRecord>
        )
      }}
    </RecordOpening>
  )
}

interface OpenFormProps {
  title: string
  platforms: readonly PlatformDescriptor[]
  connection?: MarketplaceConnection
  onClose: () => void
}

function OpenForm({ title, platforms, connection, onClose }: OpenFormProps) {
  const save = useWrite({
    send: (values: ConnectionValues, { idempotencyKey }) => {
      const data = toConnectionRequest(values)
      return connection
        ? marketplaceApi.updateConnection(connection.id, data)
        : marketplaceApi.createConnection({ ...data, platform: Number(values.platform) }, idempotencyKey)
    },
    changes: ['store'],
    done: connection ? 'Bağlantı güncellendi' : 'Bağlantı oluşturuldu',
    failed: connection ? 'Güncelleme başarısız' : 'Bağlantı eklenemedi',
    onClose,
  })
  const form = useForm({
    initialValues: toConnectionValues(connection),
    units: ['credentials'],
    refuse: ({ displayName }) => (displayName.trim() ? undefined : 'Bağlantı adı zorunludur'),
    onSubmit: save.run,
  })
  const { values } = form
  const descriptor = platforms.find(({ platform }) => String(platform) === values.platform)
  const isDemo = values.platform === String(MarketplacePlatform.Demo)
  return (
    <RecordDialog
      title={title}
      size="lg"
      noValidate
      submitLabel={connection ? 'Güncelle' : 'Oluştur'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Platform" hint={connection ? undefined : descriptor?.description}>
          <SelectInput
            disabled={connection !== undefined}
            options={platforms.map(({ platform, name }) => ({ value: String(platform), label: name }))}
            {...form.field('platform')}
          />
        </FormField>
        {isDemo && (
          <Notice tone="sky">
            Demo / Test bağlantısı gerçek bir pazaryerine bağlanmaz. Sahte ürün, sipariş ve stok verisiyle tüm akışı
            (içe aktarma, eşleştirme, senkronizasyon, loglar) güvenle test edebilirsiniz.
          </Notice>
        )}
        <FormField label="Bağlantı Adı" required>
          <TextInput placeholder="Örn: Ana Mağaza Hesabı" {...form.field('displayName')} />
        </FormField>
        {descriptor && <CredentialFields platform={descriptor} {...form.control('credentials')} />}
        <div className="space-y-3">
          {!isDemo && (
            <Checkbox
              checked={values.isSandbox}
              hint="Üretim yerine pazaryerinin test (staging) ortamına bağlanır. Test ortamı olmayan pazaryerlerinde (ör. N11) bu seçeneğin etkisi yoktur."
              onChange={form.handleChange('isSandbox')}
            >
              Sandbox / Test ortamı
            </Checkbox>
          )}
          <Checkbox checked={values.isActive} onChange={form.handleChange('isActive')}>
            Aktif (otomatik senkronizasyona dahil)
          </Checkbox>
        </div>
      </div>
    </RecordDialog>
  )
}
