/*
 * Holds the dialogs that create and edit a platform connection. Both load the platform descriptors
 * first, because the fields are built from them, and both end in the same `ConnectionFields`,
 * which differs only by whether it gets an `edited` record. Each dialog owns its write and passes
 * it down, so the fields don't know which request they send. Creating may also yield a webhook
 * address, which is handed to the parent after the dialog has closed.
 */
import { useQuery } from '@tanstack/react-query'
import toast from 'react-hot-toast'
import { CredentialFields } from '@/features/marketplaces/CredentialFields'
import {
  courierConnectionsQuery,
  courierIntegrationsApi,
  type PlatformConnection,
  platformsQuery,
} from '@/services/api/courierIntegrations'
import type { PlatformDescriptor } from '@/services/api/platformAccounts'
import { Checkbox } from '@/ui/Checkbox'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { RecordOpening } from '@/ui/RecordOpening'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { recordIn } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { validators } from '@/ui/validators'
import { type ConnectionForm, connectionForm, connectionUpdate, newConnection } from './connectionSettings'

const NEW_TITLE = 'Yeni Kurye Entegrasyonu'
const EDIT_TITLE = 'Bağlantıyı Düzenle'

interface NewConnectionDialogProps {
  /** Gets the whole webhook address, which the server sends only this once. */
  onAddress: (url: string) => void
  /**
   * Also called after a successful creation, before `onAddress`.
   */
  onClose: () => void
}

/**
 * The query hook sits inside a prop but still runs on every render of this component, as hooks
 * must. The form is a component of its own because it calls hooks too, and those can't be called
 * from the render function below.
 */
export const NewConnectionDialog = (props: NewConnectionDialogProps) => (
  <RecordOpening
    query={useQuery(platformsQuery())}
    title={NEW_TITLE}
    errorText="Platformlar yüklenemedi."
    onClose={props.onClose}
  >
    {platforms => <NewConnectionForm platforms={platforms} {...props} />}
  </RecordOpening>
)

function NewConnectionForm({
  platforms,
  onAddress,
  onClose,
}: NewConnectionDialogProps & { platforms: PlatformDescriptor[] }) {
  const save = useWrite({
    // The idempotency key goes along with the creation, so that a repeated send can be recognised
    // as the same one and needn't create a second connection.
    send: (form: ConnectionForm, { idempotencyKey }) =>
      courierIntegrationsApi.createConnection(newConnection(form), idempotencyKey),
    changes: ['settings'],
    done: 'Bağlantı oluşturuldu',
    failed: 'Bağlantı eklenemedi',
    // The order matters. In `ConnectionsTab` both callbacks set the same `open` state: closing
    // sets it to null, then `onAddress` sets it to the address dialog. The other way round, null
    // would win and the address would never be shown. Without an address in the answer, the dialog
    // just closes.
    onClose({ webhookUrl }) {
      onClose()
      if (webhookUrl) onAddress(webhookUrl)
    },
  })
  return <ConnectionFields title={NEW_TITLE} platforms={platforms} save={save} onClose={onClose} />
}

interface EditConnectionProps {
  /**
   * Only its id is used here. The values in the form come from the record that `EditedRecord`
   * finds under that id in the connections query.
   */
  connection: PlatformConnection
  onClose: () => void
}

/** The server takes a connection whole, so the form starts from the connection as it is now. */
export function EditConnection({ connection, onClose }: EditConnectionProps) {
  const platforms = useQuery(platformsQuery())
  const save = useWrite({
    send: (form: ConnectionForm) => courierIntegrationsApi.updateConnection(connection.id, connectionUpdate(form)),
    changes: ['settings'],
    done: 'Bağlantı güncellendi',
    failed: 'Güncelleme başarısız',
    // An update can succeed and still carry a warning. It gets a toast of its own that stays for
    // 8000 ms, which is 8 seconds.
    onDone: answer => {
      if (answer?.warning) toast(answer.warning, { icon: '⚠️', duration: 8000 })
    },
    onClose,
  })
  // Shared by both loading wrappers and the fields, so that the title and the way to close stay
  // the same while one replaces another.
  const opening = { title: EDIT_TITLE, onClose }
  return (
    <RecordOpening query={platforms} errorText="Platformlar yüklenemedi." {...opening}>
      {known => (
        <EditedRecord
          query={recordIn(courierConnectionsQuery(), connection.id)}
          errorText="Bağlantı yüklenemedi."
          {...opening}
        >
          {edited => <ConnectionFields {...opening} platforms={known} edited={edited} save={save} />}
        </EditedRecord>
      )}
    </RecordOpening>
  )
}

interface ConnectionFieldsProps {
  title: string
  platforms: PlatformDescriptor[]
  /**
   * Its absence means a new connection. When present, it locks the platform, hides the platform
   * description, changes the submit label and adds the active checkbox.
   */
  edited?: PlatformConnection
  /**
   * Lists just the parts needed here, so that the creating and the updating write both fit
   * although their answers differ.
   */
  save: Pick<ReturnType<typeof useWrite>, 'isPending' | 'failure' | 'showFailure'> & {
    run: (form: ConnectionForm) => void
  }
  onClose: () => void
}

const COST_HINT = 'Maliyet/kâr hesabı için; siparişte elle düzeltilebilir.'

function ConnectionFields({ title, platforms, edited, save, onClose }: ConnectionFieldsProps) {
  // The initial values need the descriptors as well as the record, which is why this component is
  // rendered only once both are there. A commission rate of exactly 100 passes the rule; 100.5
  // doesn't.
  const form = useForm({
    initialValues: connectionForm(platforms, edited),
    units: ['credentials'],
    validationRules: {
      displayName: [validators.required('Bağlantı adı zorunludur')],
      commissionRate: [validators.max(100, 'Komisyon oranı en fazla 100 olabilir')],
    },
    onSubmit: save.run,
  })
  const { platform } = form.values
  // Looked up on each render, so choosing another platform swaps the credential fields at once.
  // The comparison is strict and select values are strings, so the select turns its value back
  // into a number: platform 3 becomes the option "3" and is stored as 3 again. If nothing matches,
  // no credential fields are drawn.
  const descriptor = platforms.find(known => known.platform === platform)
  // Ties a checkbox to a boolean field of the form. The names are limited to the four flags, so a
  // text field can't be passed by mistake.
  const check = (name: 'isSandbox' | 'autoAccept' | 'autoPrint' | 'isActive') => ({
    checked: form.values[name],
    onChange: form.handleChange(name),
  })
  return (
    <RecordDialog
      title={title}
      size="lg"
      noValidate
      submitLabel={edited ? 'Güncelle' : 'Oluştur'}
      form={form}
      save={save}
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Platform" hint={!edited && descriptor?.description}>
          <SelectInput
            disabled={Boolean(edited)}
            options={platforms.map(({ platform: value, name }) => ({ value: String(value), label: name }))}
            value={String(platform)}
            onChange={event => form.setValue('platform', Number(event.target.value))}
          />
        </FormField>
        <FormField label="Bağlantı Adı" required error={form.errors.displayName}>
          <TextInput placeholder="Örn: Merkez Şube Hesabı" {...form.field('displayName')} />
        </FormField>
        {descriptor && <CredentialFields platform={descriptor} {...form.control('credentials')} />}
        <div>
          <div className="grid gap-4 cw-sm:grid-cols-2">
            <FormField label="Komisyon Oranı (%)" error={form.errors.commissionRate}>
              <MoneyInput {...form.control('commissionRate')} />
            </FormField>
            <FormField label="Paket Başı Kurye Ücreti (₺)">
              <MoneyInput {...form.control('defaultCourierFee')} />
            </FormField>
          </div>
          <p className="mt-1 text-faint text-xs">{COST_HINT}</p>
        </div>
        <div className="space-y-2">
          <Checkbox hint="Üretim yerine platformun test (staging) ortamına bağlanır." {...check('isSandbox')}>
            Sandbox / Test ortamı
          </Checkbox>
          <Checkbox hint="Sipariş düşer düşmez otomatik kabul edilir." {...check('autoAccept')}>
            Otomatik Kabul
          </Checkbox>
          <Checkbox hint="Sipariş düşer düşmez fiş otomatik basılır." {...check('autoPrint')}>
            Otomatik Yazdır
          </Checkbox>
          {edited && <Checkbox {...check('isActive')}>Aktif (otomatik sipariş çekmeye dahil)</Checkbox>}
        </div>
      </div>
    </RecordDialog>
  )
}
