/*
 * Connects a number with the ids and access token of the business's own Meta app. On submit the
 * form first runs refuse, and only values that pass are trimmed and sent. A successful connection
 * empties the token field and then tells the parent.
 */
import { whatsAppApi } from '@/services/api/whatsApp'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useConnect } from './useConnect'

/**
 * Also serves as the type of the form's values, so a new field starts here.
 */
const EMPTY = { phoneNumberId: '', wabaId: '', accessToken: '' }

/**
 * Returns the text for the first problem, or undefined when the form may be sent. Blanks count as
 * empty, as '  ' trims to ''. The WABA id is optional and so isn't checked.
 */
function refuse({ phoneNumberId, accessToken }: typeof EMPTY): string | undefined {
  if (!phoneNumberId.trim()) return 'Telefon Numarası Id (PhoneNumberId) zorunludur'
  if (!accessToken.trim()) return 'Kalıcı erişim anahtarı (Access Token) zorunludur'
}

/** For a business with a Meta app of its own. */
export function WhatsAppManualConnectForm({ onConnected }: { onConnected: () => void }) {
  // The callback uses form, which is declared below. That works because it runs only after a
  // request, when form has long been set; calling it during render would throw.
  const connect = useConnect(whatsAppApi.connectManual, () => {
    // Keeps the secret from staying in the form after it has served. The two ids remain.
    form.setValue('accessToken', '')
    onConnected()
  })
  const form = useForm({
    initialValues: EMPTY,
    refuse,
    // Pasted blanks are cut off, so ' 444 ' is sent as '444'. A blank WABA id is sent as null
    // instead of an empty text.
    onSubmit: ({ phoneNumberId, accessToken, wabaId }) =>
      connect.run({
        phoneNumberId: phoneNumberId.trim(),
        accessToken: accessToken.trim(),
        wabaId: wabaId.trim() || null,
      }),
  })
  return (
    <form noValidate className="space-y-4" onSubmit={form.handleSubmit}>
      <p className="text-muted">
        Kendi Meta uygulamanız varsa WhatsApp Business numaranızı doğrudan bağlayabilirsiniz. Bilgileri Meta for
        Developers {'>'} WhatsApp {'>'} API Kurulumu ekranından alabilirsiniz.
      </p>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Telefon Numarası Id" required>
          <TextInput autoComplete="off" placeholder="örn: 444555666" {...form.field('phoneNumberId')} />
        </FormField>
        <FormField label="WABA Id">
          <TextInput autoComplete="off" placeholder="örn: 111222333 (opsiyonel)" {...form.field('wabaId')} />
        </FormField>
      </div>
      <FormField
        label="Kalıcı Erişim Anahtarı"
        required
        hint="Anahtar sunucuda şifreli saklanır ve hiçbir ekranda tekrar gösterilmez."
      >
        <TextInput type="password" autoComplete="new-password" placeholder="EAAG..." {...form.field('accessToken')} />
      </FormField>
      {form.refusal && <ErrorState variant="inline" message={form.refusal} />}
      <Button type="submit" busy={connect.isPending && 'Doğrulanıyor...'}>
        Bağlan
      </Button>
    </form>
  )
}
