/*
 * Creates or edits one chat link in a dialog. EditLink loads the record by its id through
 * EditedRecord and hands it to LinkForm; rendered without a link, LinkForm is the create form.
 * Submitted values are checked by validateOutreachLinkForm and go to save.run, where the presence
 * of link decides between an update and a create. The saved record then goes to showSavedLink
 * together with the query client.
 */
import { useQueryClient } from '@tanstack/react-query'
import {
  type OutreachChatLink,
  outreachChatApi,
  outreachChatErrorMessage,
  outreachChatLinksQuery,
  showSavedLink,
} from '@/services/api/outreachChat'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { DateInput } from '@/ui/DateInput'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { RecordDialog } from '@/ui/RecordDialog'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { recordIn } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { toDateTimeInput } from '@/utils/dates'
import {
  type LinkForm as LinkValues,
  linkRequest,
  OUTREACH_LINK_TITLE_MAX,
  OUTREACH_WELCOME_MESSAGE_MAX,
  validateOutreachLinkForm,
} from './links'

interface LinkFormProps {
  /** Undefined for a new record. */
  link?: OutreachChatLink
  onClose: () => void
}

/**
 * Used while the record loads and again by the loaded form, so the dialog's title stays the same
 * when one replaces the other.
 */
const EDIT_TITLE = 'Bağlantıyı Düzenle'

/** A save sends all fields, so the form starts from the newest record. */
export const EditLink = ({ id, onClose }: { id: string; onClose: () => void }) => (
  <EditedRecord
    query={recordIn(outreachChatLinksQuery, id)}
    title={EDIT_TITLE}
    errorText="Bağlantı yüklenemedi."
    onClose={onClose}
  >
    {link => <LinkForm link={link} onClose={onClose} />}
  </EditedRecord>
)

export function LinkForm({ link, onClose }: LinkFormProps) {
  const client = useQueryClient()
  const save = useWrite({
    // The idempotency key goes with a create alone, where a repeated request could add a second
    // link; an update already names its record by id. The update also adds isActive, which matches
    // the checkbox being shown for an existing link only.
    send: (values: LinkValues, { idempotencyKey }) =>
      link
        ? outreachChatApi.updateLink(link.id, { ...linkRequest(values), isActive: values.isActive })
        : outreachChatApi.createLink(linkRequest(values), idempotencyKey),
    changes: ['messages'],
    done: link ? 'Bağlantı güncellendi.' : 'Bağlantı oluşturuldu.',
    failed: 'Bağlantı kaydedilemedi.',
    errorText: outreachChatErrorMessage,
    onDone: saved => showSavedLink(client, saved),
    onClose,
  })
  // A new link starts with empty texts and isActive true. The `??` replaces null and undefined but
  // not false, so a link that was saved as inactive opens with its box unchecked.
  const initialValues: LinkValues = {
    title: link?.title ?? '',
    welcomeMessage: link?.welcomeMessage ?? '',
    expiresAt: toDateTimeInput(link?.expiresAt),
    isActive: link?.isActive ?? true,
  }
  const form = useForm({ initialValues, refuse: validateOutreachLinkForm, onSubmit: save.run })
  // Read from the form because these parts follow the typing: the character count, the button that
  // removes the end, and the checkbox. Setting expiresAt to '' also hides that button, since an
  // empty string is falsy.
  const { welcomeMessage, expiresAt, isActive } = form.values
  return (
    <RecordDialog
      title={link ? EDIT_TITLE : 'Yeni Görüşme Bağlantısı'}
      size="lg"
      form={form}
      save={save}
      noValidate
      submitLabel={link ? 'Kaydet' : 'Oluştur'}
      cancelLabel="Vazgeç"
      onClose={onClose}
    >
      <div className="space-y-4">
        <FormField label="Başlık" hint="Ziyaretçi sohbet ekranının başlığında bu metni görür.">
          <TextInput
            maxLength={OUTREACH_LINK_TITLE_MAX}
            placeholder="Örn. Ekim kampanyası görüşmeleri"
            {...form.field('title')}
          />
        </FormField>
        <FormField
          label="Karşılama mesajı (opsiyonel)"
          hint={`Ziyaretçi telefonunu doğrulayınca sohbetin ilk mesajı olarak gösterilir. ${welcomeMessage.length} / ${OUTREACH_WELCOME_MESSAGE_MAX}`}
        >
          <TextArea
            rows={3}
            maxLength={OUTREACH_WELCOME_MESSAGE_MAX}
            placeholder="Örn. Merhaba, sorularınızı yazabilirsiniz. Ekibimiz kısa süre içinde yanıtlayacak."
            {...form.field('welcomeMessage')}
          />
        </FormField>
        <FormField
          label="Bitiş tarihi (opsiyonel)"
          action={
            expiresAt && (
              <Button size="sm" look="quiet" onClick={() => form.setValue('expiresAt', '')}>
                Süresiz yap
              </Button>
            )
          }
        >
          <DateInput type="datetime-local" {...form.control('expiresAt')} />
        </FormField>
        {link && (
          <Checkbox checked={isActive} onChange={form.handleChange('isActive')}>
            Bağlantı aktif (pasif bağlantı ziyaretçiye açılmaz)
          </Checkbox>
        )}
      </div>
    </RecordDialog>
  )
}
