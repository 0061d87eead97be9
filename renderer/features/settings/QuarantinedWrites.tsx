import toast from 'react-hot-toast'
import { useOfflineSyncStatus } from '@/services/offline/useOfflineSyncStatus'
import { isOwnerUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { deleteWrites } from './deleteWrites'

const keptText = (count: number) =>
  `${count} işlem bu oturuma ait olmadığı ya da sahibi bilinmediği için karantinada bırakıldı; silebilirsiniz.`

/** Writes that couldn't be sent. They stay until a user puts them back into the queue or deletes them. */
export function QuarantinedWrites() {
  const { quarantinedCount, quarantinedOwnCount, requeueQuarantinedOps, discardQuarantinedOps } = useOfflineSyncStatus()
  const isOwner = useAuthStore(session => isOwnerUser(session.user))
  if (quarantinedCount === 0) return null

  const deletable = isOwner ? quarantinedCount : quarantinedOwnCount
  const tryAgain = async () => {
    try {
      const { requeued, kept } = await requeueQuarantinedOps()
      if (requeued > 0) toast.success(`${requeued} işlem yeniden kuyruğa alındı.`)
      if (kept > 0) toast(keptText(kept), { id: 'offline-requeue-kept', duration: 8000 })
    } catch {
      toast.error('İşlemler yeniden kuyruğa alınamadı. Lütfen tekrar deneyin.')
    }
  }
  const remove = () =>
    deleteWrites(
      `${deletable} işlem kalıcı olarak silinecek. Emin misiniz?`,
      () => discardQuarantinedOps({ includeOtherIdentities: isOwner }),
      'Karantinadaki işlemler silinemedi. Lütfen tekrar deneyin.',
    )
  return (
    <Notice tone="red" className="grid gap-3">
      <h3 className="font-semibold">{quarantinedCount} işlem karantinada</h3>
      <p>
        Bu işlemler gönderilemedi ve hiçbir işletmeye otomatik gönderilmeyecek (bağlı işletme erişimi kaldırıldı, bağlı
        işletme oturumu sona erdi, işletme hesabı askıdayken 24 saatten eski kaldılar ya da hangi oturuma ait oldukları
        belirlenemedi). Tekrar Dene yalnız bu oturuma ait işlemleri yeniden gönderir; diğerleri karantinada kalır ve
        kalıcı olarak silinebilir.
      </p>
      <div className="flex gap-3">
        <Button look="secondary" size="sm" onClick={tryAgain}>
          Tekrar Dene
        </Button>
        {deletable > 0 && (
          <Button look="danger" size="sm" onClick={remove}>
            {isOwner ? 'Sil' : 'Kendi işlemlerimi sil'}
          </Button>
        )}
      </div>
      {!isOwner && quarantinedCount > quarantinedOwnCount && (
        <p className="text-sm">Başka oturumlara ait karantina kayıtlarını yalnızca işletme sahibi silebilir.</p>
      )}
    </Notice>
  )
}
