/*
 * Asks for confirmation before an account is suspended, and shows whose account it is. Confirming
 * runs `suspendUser` with the id of the request. A cancelled dialog passes the failure of the last
 * try to `onClose`, so the error outlives the dialog.
 */
import { type AccountDeletionRequest, accountDeletionRequestsApi } from '@/services/api/accountDeletionRequests'
import { RecordDialog } from '@/ui/RecordDialog'
import { useWrite } from '@/ui/useWrite'

interface SuspendAccountDialogProps {
  request: AccountDeletionRequest
  /** Gets the error text of the last try, if it failed. */
  onClose: (failure?: string) => void
}

export function SuspendAccountDialog({ request, onClose }: SuspendAccountDialogProps) {
  // These describe the matched account. `userEmail` can differ from the address in the request,
  // which is why it is labelled as the account's own.
  const { userFullName, userPhone, userRole, userEmail, tenantName } = request
  const suspend = useWrite<void, unknown>({
    // The call takes the request's id, not a user's id.
    send: () => accountDeletionRequestsApi.suspendUser(request.id),
    changes: ['businesses'],
    failed: 'Kullanıcı askıya alınamadı.',
    // Called without an argument, which tells the page that there is no failure and clears an
    // older error.
    onClose: () => onClose(),
  })
  return (
    <RecordDialog
      title="Hesabı Askıya Al"
      onSubmit={() => suspend.run()}
      save={suspend}
      submitLabel="Askıya Al"
      submitLook="danger"
      savingLabel="Askıya Al"
      cancelLabel="Vazgeç"
      onClose={() => onClose(suspend.failure)}
    >
      <p className="text-muted">Askıya alınacak hesap:</p>
      <div className="my-3 rounded-md bg-sunken px-4 py-3 wrap-anywhere">
        <p className="font-medium">{userFullName || 'İsimsiz kullanıcı'}</p>
        {(userPhone || userRole) && <p>{[userPhone, userRole].filter(Boolean).join(' · ')}</p>}
        <p>{userEmail ? `Hesap e-postası: ${userEmail}` : 'Hesapta e-posta yok'}</p>
        {tenantName && <p>İşletme: {tenantName}</p>}
      </div>
      <p>
        Kullanıcı bir daha <strong>giriş yapamaz</strong>.
      </p>
      <p className="text-muted">
        Hesap ve verileri silinmez, sadece erişim kapatılır. Talep "İşlendi" olarak işaretlenir.
      </p>
    </RecordDialog>
  )
}
