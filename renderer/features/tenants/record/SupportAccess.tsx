/*
 * Creates temporary logins that let the support team act for a business, and lists and revokes
 * existing ones. A new login's email and password come back from the create call and stay in this
 * component's state, to be read or copied while it is on screen. The list below comes from its own
 * query and shows a hint of the email with the dates, but no password. Creating and revoking both
 * declare the same "businesses" change.
 */
import { useQuery } from '@tanstack/react-query'
import { Copy, LifeBuoy } from 'lucide-react'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { type SupportLogin, type SupportLoginCredentials, supportLoginsQuery, tenantsApi } from '@/services/api/tenants'
import { Button } from '@/ui/Button'
import { copyToClipboard } from '@/ui/clipboard'
import { QueryView } from '@/ui/QueryView'
import { useWrite } from '@/ui/useWrite'
import { formatTime } from '@/utils/dates'

/**
 * Used for the expiry of a new login and for both dates in the list, so that they can be compared
 * at a glance.
 */
const WITH_TIME = 'd MMM yyyy HH:mm'

/** Temporary logins with which the support team works in the business's place. */
export function SupportAccess({ tenantId }: { tenantId: string }) {
  // Nothing here stores the password elsewhere, so it is gone when this section unmounts. Creating
  // another login replaces the credentials shown.
  const [credentials, setCredentials] = useState<SupportLoginCredentials | null>(null)
  // Takes no input, hence void and the bare run(). The idempotency key comes from useWrite as part
  // of the second argument and is passed to the server with the request.
  const create = useWrite<void, SupportLoginCredentials>({
    send: (_, { idempotencyKey }) => tenantsApi.createSupportUser(tenantId, idempotencyKey),
    changes: ['businesses'],
    done: 'Destek girişi oluşturuldu',
    failed: 'Destek girişi oluşturulamadı',
    onDone: setCredentials,
  })
  return (
    <section className="mt-6 space-y-3 border-line border-t pt-4">
      <h3 className="font-medium">Destek Girişi</h3>
      <Button
        look="secondary"
        size="sm"
        icon={LifeBuoy}
        busy={create.isPending && 'Oluşturuluyor...'}
        onClick={() => create.run()}
      >
        Destek Girişi Oluştur
      </Button>
      {credentials && <Credentials {...credentials} />}
      <SupportLoginsPanel tenantId={tenantId} />
    </section>
  )
}

/**
 * Serves the single rows and the button that copies both. The caller gives the success text, so
 * the toast names what was copied without repeating the value.
 */
async function copy(text: string, done: string) {
  if (await copyToClipboard(text)) toast.success(done)
  else toast.error('Kopyalama başarısız')
}

function Credentials({ email, password, expiresAt }: SupportLoginCredentials) {
  // Both texts begin with a space because they follow the full stop of the previous sentence
  // directly. The 24 hours are fixed text in either case; expiresAt adds the exact date when there
  // is one.
  const validity = expiresAt
    ? ` Giriş ${formatTime(expiresAt, WITH_TIME)} tarihine kadar (24 saat) geçerlidir.`
    : ' Giriş 24 saat geçerlidir.'
  return (
    <div className="space-y-2 rounded-md bg-amber-soft p-4 text-amber-ink">
      <p className="text-sm">
        Bu bilgilerle destek ekibi işletme yerine giriş yapabilir (tam yetki). Şifre yalnız şimdi gösterilir, tekrar
        görüntülenemez.{validity}
      </p>
      <CredentialRow label="E-posta" value={email} done="E-posta kopyalandı" />
      <CredentialRow label="Şifre" value={password} done="Şifre kopyalandı" />
      <Button
        look="secondary"
        size="sm"
        icon={Copy}
        onClick={() => copy(`E-posta: ${email}\nŞifre: ${password}`, 'Giriş bilgileri kopyalandı')}
      >
        Tümünü Kopyala
      </Button>
    </div>
  )
}

/**
 * The visible button text is the same in both rows, so the aria-label adds the row's label to tell
 * them apart for screen readers.
 */
const CredentialRow = ({ label, value, done }: { label: string; value: string; done: string }) => (
  <p className="flex items-center gap-2">
    <span className="w-16 shrink-0 text-sm">{label}</span>
    <span className="min-w-0 flex-1 font-mono wrap-anywhere">{value}</span>
    <Button look="secondary" size="sm" icon={Copy} aria-label={`${label}: Kopyala`} onClick={() => copy(value, done)}>
      Kopyala
    </Button>
  </p>
)

function SupportLoginsPanel({ tenantId }: { tenantId: string }) {
  const logins = useQuery(supportLoginsQuery(tenantId))
  // One write serves the whole list, so while a login is being revoked, isPending disables the
  // buttons of the other active rows as well.
  const revoke = useWrite({
    send: (userId: string) => tenantsApi.revokeSupportUser(tenantId, userId),
    changes: ['businesses'],
    done: 'Destek girişi iptal edildi',
    failed: 'Destek girişi iptal edilemedi',
  })
  // An empty list renders nothing, not even the heading. The test is "length > 0" because React
  // would print a bare 0. With loading set to null, no loading view is asked for either.
  return (
    <QueryView query={logins} loading={null} errorText="Destek girişleri yüklenemedi.">
      {rows =>
        rows.length > 0 && (
          <>
            <p className="mb-1 text-faint text-sm">Destek girişleri (son 50)</p>
            <ul className="max-h-80 divide-y divide-line overflow-y-auto">
              {rows.map(login => (
                <li key={login.userId} className="flex items-center gap-3 py-2">
                  <span className="min-w-0 flex-1">
                    <span className="block truncate" title={login.emailHint}>
                      {login.emailHint}
                    </span>
                    <span className="block text-faint text-xs">
                      {formatTime(login.createdAt, WITH_TIME)} → {formatTime(login.expiresAt, WITH_TIME)}
                    </span>
                  </span>
                  <LoginState login={login} isBusy={revoke.isPending} onRevoke={() => revoke.run(login.userId)} />
                </li>
              ))}
            </ul>
          </>
        )
      }
    </QueryView>
  )
}

interface LoginStateProps {
  login: SupportLogin
  /**
   * True while a revocation from any row is running, not just from this one.
   */
  isBusy: boolean
  onRevoke: () => void
}

/**
 * The order of the checks matters: a login that is both inactive and expired reads as revoked, not
 * as expired. The button is left for logins that are active and not yet expired.
 */
function LoginState({ login: { isActive, isExpired }, isBusy, onRevoke }: LoginStateProps) {
  if (!isActive) return <span className="text-faint text-sm">İptal edildi</span>
  if (isExpired) return <span className="text-faint text-sm">Süresi doldu</span>
  return (
    <Button look="secondary" size="sm" disabled={isBusy} onClick={onRevoke}>
      İptal Et
    </Button>
  )
}
