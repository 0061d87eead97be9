import { useState } from 'react'
import toast from 'react-hot-toast'
import { whatsAppApi } from '@/services/api/whatsApp'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { TextInput } from '@/ui/TextInput'
import { useConnect } from './useConnect'

/** For a business with a Meta app of its own. */
export function WhatsAppManualConnectForm({ onConnected }: { onConnected: () => void }) {
  const [phoneNumberId, setPhoneNumberId] = useState('')
  const [wabaId, setWabaId] = useState('')
  const [accessToken, setAccessToken] = useState('')
  const connect = useConnect(whatsAppApi.connectManual, () => {
    setAccessToken('')
    onConnected()
  })
  const submit = () => {
    if (!phoneNumberId.trim()) return toast.error('Telefon Numarası Id (PhoneNumberId) zorunludur')
    if (!accessToken.trim()) return toast.error('Kalıcı erişim anahtarı (Access Token) zorunludur')
    connect.run({
      phoneNumberId: phoneNumberId.trim(),
      accessToken: accessToken.trim(),
      wabaId: wabaId.trim() || null,
    })
  }
  return (
    <form
      noValidate
      className="space-y-4"
      onSubmit={event => {
        event.preventDefault()
        submit()
      }}
    >
      <p className="text-muted">
        Kendi Meta uygulamanız varsa WhatsApp Business numaranızı doğrudan bağlayabilirsiniz. Bilgileri Meta for
        Developers {'>'} WhatsApp {'>'} API Kurulumu ekranından alabilirsiniz.
      </p>
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField label="Telefon Numarası Id" required>
          <TextInput
            autoComplete="off"
            placeholder="örn: 444555666"
            value={phoneNumberId}
            onChange={event => setPhoneNumberId(event.target.value)}
          />
        </FormField>
        <FormField label="WABA Id">
          <TextInput
            autoComplete="off"
            placeholder="örn: 111222333 (opsiyonel)"
            value={wabaId}
            onChange={event => setWabaId(event.target.value)}
          />
        </FormField>
      </div>
      <FormField
        label="Kalıcı Erişim Anahtarı"
        required
        hint="Anahtar sunucuda şifreli saklanır ve hiçbir ekranda tekrar gösterilmez."
      >
        <TextInput
          type="password"
          autoComplete="new-password"
          placeholder="EAAG..."
          value={accessToken}
          onChange={event => setAccessToken(event.target.value)}
        />
      </FormField>
      <Button type="submit" busy={connect.isPending && 'Doğrulanıyor...'}>
        Bağlan
      </Button>
    </form>
  )
}
