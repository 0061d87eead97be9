/*
 * Lists the packages on offer as cards and lets the user create, edit and delete them. The
 * checkbox decides which query fills the list, and the same choice gives the record dialogs their
 * list key. Editing and creating go straight to those dialogs, whereas a deletion first passes a
 * check on the customers who still use the package.
 */
import { useQuery } from '@tanstack/react-query'
import { Package, Plus } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { packagesApi, packagesQuery, type ServicePackage } from '@/services/api/packages'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { formatLira } from '@/utils/money'
import { PackageFormModal } from './PackageFormModal'

/** The session packages that the business sells. */
export default function PackagesPage() {
  const [showInactive, setShowInactive] = useState(false)
  const packages = useQuery(packagesQuery(showInactive))
  // The rest of the result stays in `records`, because its askToDelete would otherwise clash with
  // the stricter function of that name below.
  const { create, edit, dialogs, ...records } = useRecordDialogs({
    // `true` includes inactive packages: this one may have been taken off sale since the list was read.
    queryOf: id => recordIn(packagesQuery(true), id),
    listKey: packagesQuery(showInactive).queryKey,
    title: 'Paket Duzenle',
    errorText: 'Paket yüklenemedi',
    form: (definition, onClose) => <PackageFormModal definition={definition} onClose={onClose} />,
    // These settings serve the confirmation that opens once askToDelete has let the package
    // through.
    deletionOf: ({ id, name }) => ({
      title: 'Paketi Sil',
      message: `"${name}" paketini silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`,
      confirmText: 'Evet, Sil',
      cancelText: 'İptal',
      send: () => packagesApi.delete(id),
      changes: ['products'],
      done: 'Paket başarıyla silindi',
      failed: 'Paket silinirken bir hata oluştu',
    }),
  })
  // Any count above 0 ends in a message, and no confirmation opens. The count is that of the
  // card's row, so a sale made after the list was read isn't in it; the write itself has to catch
  // that case, as the test of a package just sold expects.
  const askToDelete = (definition: ServicePackage) =>
    definition.activeCustomerCount > 0
      ? toast.error('Bu paketi kullanan aktif müşteriler var. Önce paketleri deaktif edin veya iptal edin.')
      : records.askToDelete(definition)
  // The dialogs stand beside the QueryView, not inside it, so they don't depend on which of its
  // states is showing. That matters for an empty list too, where the button for the first package
  // opens one of them.
  return (
    <>
      <PageHeader title="Paket Yonetimi" subtitle="Seans paketlerini tanimlayın ve yonetin">
        <Checkbox checked={showInactive} onChange={event => setShowInactive(event.target.checked)}>
          Pasif paketleri goster
        </Checkbox>
        <Button icon={Plus} onClick={create}>
          Yeni Paket
        </Button>
      </PageHeader>
      <QueryView
        query={packages}
        loading={<PageLoader />}
        errorText="Paketler yüklenemedi"
        empty={
          <EmptyState
            icon={Package}
            title="Henuz paket yok"
            description="Ilk paketinizi olusturun"
            action={{ label: 'Paket Olustur', onClick: create }}
          />
        }
      >
        {rows => (
          <ul className="card-grid">
            {rows.map(definition => (
              <ServicePackageCard
                key={definition.id}
                definition={definition}
                onEdit={() => edit(definition)}
                onDelete={() => askToDelete(definition)}
              />
            ))}
          </ul>
        )}
      </QueryView>
      {dialogs}
    </>
  )
}

interface ServicePackageCardProps {
  definition: ServicePackage
  onEdit: () => void
  onDelete: () => void
}

/**
 * Works purely from its props: the page decides what editing and deleting do. The price per
 * session at the bottom is a plain division, so 3000 for 12 sessions shows 250; it needs a session
 * count above 0.
 */
function ServicePackageCard({ definition, onEdit, onDelete }: ServicePackageCardProps) {
  const { name, description, price, sessionCount, validityDays, isActive, activeCustomerCount } = definition
  // The labels double as React keys below, so they must differ from each other.
  const rows = [
    ['Fiyat', formatLira(price)],
    ['Seans', `${sessionCount} Seans`],
    ['Gecerlilik', `${validityDays} Gun`],
    ['Aktif Kullanici', activeCustomerCount],
  ]
  return (
    <li
      className={`flex flex-col rounded-lg border border-line border-l-4 bg-surface p-4 shadow-card ${isActive ? 'border-l-accent' : 'border-l-gray'}`}
    >
      <div className="flex items-start gap-1">
        <div className="min-w-0 flex-1">
          <h2 className="font-semibold text-lg wrap-anywhere">{name}</h2>
          {!isActive && <ToneBadge tone="gray">Pasif</ToneBadge>}
        </div>
        <EditAndDelete onEdit={onEdit} onDelete={onDelete} />
      </div>
      {description && <p className="mt-1 text-muted text-sm">{description}</p>}
      <dl className="my-3 space-y-1">
        {rows.map(([label, value]) => (
          <div key={label} className="flex justify-between">
            <dt className="text-faint">{label}</dt>
            <dd className="font-medium tabular-nums">{value}</dd>
          </div>
        ))}
      </dl>
      <p className="mt-auto border-line border-t pt-3 text-muted text-sm">
        Seans basi: {formatLira(price / sessionCount)}
      </p>
    </li>
  )
}
