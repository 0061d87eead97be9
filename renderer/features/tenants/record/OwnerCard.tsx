/*
 * Shows who owns a business and lets an administrator give that owner a new password. The reset
 * starts as a button, turns into a small form, and returns to the button after a save or a cancel.
 * System administrators also get the support logins below it.
 */
import { KeyRound } from 'lucide-react'
import { type SyntheticEvent, useState } from 'react'
import { toast } from 'react-hot-toast'
import { type TenantDetail, tenantsApi } from '@/services/api/tenants'
import { useIsSystemAdmin } from '@/services/session'
import { Button } from '@/ui/Button'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { Panel } from '@/ui/Panel'
import { TextInput } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { joined } from '@/utils/text'
import { SupportAccess } from './SupportAccess'

interface OwnerCardProps {
  tenantId: string
  /**
   * The owner can be missing on the tenant's record, so the parent has to check for one before
   * rendering this card.
   */
  owner: NonNullable<TenantDetail['owner']>
}

export function OwnerCard({ tenantId, owner }: OwnerCardProps) {
  const isSystemAdmin = useIsSystemAdmin()
  return (
    <Panel title="İşletme Sahibi">
      <KeyValueRow label="Ad Soyad" value={joined(' ', owner.firstName, owner.lastName)} />
      <KeyValueRow label="E-posta (Giriş)" value={owner.email} />
      <KeyValueRow label="Telefon" value={owner.phone || '-'} />
      <PasswordReset tenantId={tenantId} />
      {isSystemAdmin && <SupportAccess tenantId={tenantId} />}
    </Panel>
  )
}

function PasswordReset({ tenantId }: { tenantId: string }) {
  // One state holds both the form and its text: null means closed, an empty string means open with
  // nothing typed, and other text is the password so far.
  const [password, setPassword] = useState<string | null>(null)
  const reset = useWrite({
    send: (newPassword: string) => tenantsApi.resetPassword(tenantId, newPassword),
    changes: [],
    done: 'Şifre sıfırlandı',
    failed: 'Şifre sıfırlama başarısız',
    // Going back to null also drops the typed password from the state.
    onClose: () => setPassword(null),
  })
  // Compared with null on purpose: an empty string is falsy too, so a plain truth test would hide
  // the form the moment the button opens it.
  if (password === null)
    return (
      <Button look="secondary" size="sm" icon={KeyRound} className="mt-4" onClick={() => setPassword('')}>
        Şifre Sıfırla
      </Button>
    )
  const submit = (event: SyntheticEvent) => {
    // Without this the browser would submit the form itself and reload the page.
    event.preventDefault()
    // Counts the text as typed, without trimming, so spaces count too. Seven characters give the
    // message and leave the form open; eight are sent.
    if (password.length < 8) toast.error('Şifre en az 8 karakter olmalıdır')
    else reset.run(password)
  }
  return (
    <form className="mt-4 flex flex-wrap gap-3" onSubmit={submit}>
      <TextInput
        type="password"
        autoComplete="new-password"
        autoFocus
        aria-label="Yeni şifre"
        className="max-w-72 flex-1 basis-48"
        placeholder="Yeni şifre (min 8 karakter)"
        disabled={reset.isPending}
        value={password}
        onChange={event => setPassword(event.target.value)}
      />
      <Button type="submit" busy={reset.isPending && '...'}>
        Kaydet
      </Button>
      <Button look="secondary" disabled={reset.isPending} onClick={() => setPassword(null)}>
        İptal
      </Button>
    </form>
  )
}
