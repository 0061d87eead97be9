/*
 * Shows how often a sold package has been used, and lists each use with its time, service, staff
 * member and note. The package name comes from the record passed in, while the counts and the uses
 * come from a query made for this dialog.
 */
import { useQuery } from '@tanstack/react-query'
import { type CustomerPackage, customerPackagesApi } from '@/services/api/packages'
import { LoadingState } from '@/ui/loading'
import { DialogClose, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { formatTime } from '@/utils/dates'

export function PackageUsageHistoryModal({ sold, onClose }: { sold: CustomerPackage; onClose: () => void }) {
  // The package id in the key gives each sold package its own cache entry. With a staleTime of 0
  // the entry is stale at once, so by the library's default reopening the dialog fetches again,
  // even if a cached history can be shown meanwhile.
  const history = useQuery({
    queryKey: ['packageUsageHistory', sold.id],
    queryFn: () => customerPackagesApi.getUsageHistory(sold.id),
    meta: { shows: ['customers', 'money'] },
    staleTime: 0,
  })
  // An answer without `usages` is treated as an empty list. The empty text then replaces the whole
  // block, including the line with the counts.
  return (
    <Modal title="Kullanim Gecmisi" subtitle={sold.packageName} size="lg" onClose={onClose}>
      <QueryView query={history} loading={<LoadingState />} errorText="Kullanım geçmişi yüklenemedi">
        {({ usedSessions, totalSessions, usages = [] }) =>
          usages.length === 0 ? (
            <p className="py-6 text-center text-muted">Henuz kullanim yok</p>
          ) : (
            <>
              <p className="mb-2 font-medium">
                {usedSessions} / {totalSessions} seans kullanildi
              </p>
              <ol className="divide-y divide-line">
                {usages.map(({ id, usageDate, serviceName, staffName, notes }) => (
                  <li key={id} className="py-3">
                    <p className="flex flex-wrap justify-between gap-x-4">
                      <span className="font-medium">{serviceName || 'Hizmet belirtilmemis'}</span>
                      <span className="text-faint text-sm">{formatTime(usageDate, 'd MMMM yyyy HH:mm')}</span>
                    </p>
                    {staffName && <p className="text-muted text-sm">Personel: {staffName}</p>}
                    {notes && <p className="text-muted text-sm">Not: {notes}</p>}
                  </li>
                ))}
              </ol>
            </>
          )
        }
      </QueryView>
      <DialogClose onClose={onClose} />
    </Modal>
  )
}
