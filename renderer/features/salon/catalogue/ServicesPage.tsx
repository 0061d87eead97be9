/*
 * Fetches the salon's services, narrows them by a search text held in local state, and shows each
 * match as a card with edit and delete actions. The search runs over the list already fetched, so
 * typing sends no request. Creating, editing and deleting go through useRecordDialogs: the page
 * hands over functions that build the form and the deletion request, and renders the dialogs it
 * gets back next to the list. The status pill on a card sends its own request and needs no dialog.
 */
import { useQuery } from '@tanstack/react-query'
import { Plus, Scissors } from 'lucide-react'
import { useState } from 'react'
import { allServicesQuery, type SalonService, servicesApi } from '@/services/api/salonServices'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { CardRow } from '@/ui/RecordCard'
import { TextInput } from '@/ui/TextInput'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { formatMoney } from '@/utils/money'
import { normalizeSearchText } from '@/utils/text'
import { CatalogueCard } from './CatalogueCard'
import { ServiceFormModal } from './ServiceFormModal'
import { StatusPill } from './StatusPill'

/**
 * Shown in two cases: the query returned no services, or there are services but none matches the
 * search.
 */
const NothingFound = () => <EmptyState icon={Scissors} title="Hizmet bulunamadı" />

export default function ServicesPage() {
  const services = useQuery(allServicesQuery())
  const [search, setSearch] = useState('')
  const { create, edit, askToDelete, dialogs } = useRecordDialogs({
    // An edit looks the record up by id in the same list query the page reads, so the form need
    // not rely on the copy the card was drawn from.
    queryOf: id => recordIn(allServicesQuery(), id),
    title: 'Hizmeti Düzenle',
    errorText: 'Hizmet yüklenemedi',
    form: (service, onClose) => <ServiceFormModal service={service} onClose={onClose} />,
    // The name is only for the question put to the user. The request closes over the id, so two
    // services with the same name can't be mixed up.
    deletionOf: ({ id, name }) => ({
      title: 'Hizmeti Sil',
      message: `"${name}" hizmetini silmek istediğinize emin misiniz? Bu işlem geri alınamaz.`,
      confirmText: 'Evet, Sil',
      send: () => servicesApi.delete(id),
      changes: ['settings'],
      done: 'Hizmet başarıyla silindi',
      failed: 'Hizmet silinirken hata oluştu',
      closesOnFailure: true,
    }),
  })
  // Both sides of the comparison pass through normalizeSearchText. Normalizing just one of them
  // would make names miss that ought to match. When this text is empty, includes is true for every
  // name, so the whole list is shown.
  const wanted = normalizeSearchText(search)
  const isWanted = ({ name }: SalonService) => normalizeSearchText(name).includes(wanted)
  return (
    <>
      <PageHeader title="Hizmetler" subtitle="Sunulan hizmetleri yönetin">
        <Button icon={Plus} onClick={create}>
          Yeni Hizmet
        </Button>
      </PageHeader>
      <TextInput
        type="search"
        aria-label="Hizmet ara"
        placeholder="Hizmet ara..."
        className="mb-4"
        value={search}
        onChange={event => setSearch(event.target.value)}
      />
      <QueryView
        query={services}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Hizmetler yüklenemedi"
        empty={<NothingFound />}
      >
        {all =>
          all.some(isWanted) ? (
            <ul className="card-grid">
              {all.filter(isWanted).map(service => (
                <ServiceCard
                  key={service.id}
                  service={service}
                  onEdit={() => edit(service)}
                  onDelete={() => askToDelete(service)}
                />
              ))}
            </ul>
          ) : (
            <NothingFound />
          )
        }
      </QueryView>
      {dialogs}
    </>
  )
}

interface ServiceCardProps {
  service: SalonService
  onEdit: () => void
  onDelete: () => void
}

/**
 * A const is not hoisted with its value, yet ServicesPage above can use it because it is read
 * during rendering, after the module has run. The rest object carries onEdit and onDelete straight
 * to CatalogueCard, so a new prop added here lands there too unless it is taken out by name.
 */
const ServiceCard = ({ service, ...actions }: ServiceCardProps) => (
  <CatalogueCard
    badge={<Scissors size={18} />}
    name={service.name}
    note={
      service.description && (
        <p className="truncate text-muted text-sm" title={service.description}>
          {service.description}
        </p>
      )
    }
    isActive={service.isActive}
    {...actions}
  >
    <dl className="mt-auto">
      <CardRow label="Fiyat:">{formatMoney(service.price, { place: 'before', decimals: [0, 3] })}</CardRow>
      <CardRow label="Süre:">{service.durationMinutes} dk</CardRow>
      <CardRow label="Durum:">
        <StatusPill
          isActive={service.isActive}
          send={isActive => servicesApi.toggleStatus(service.id, isActive)}
          changes={['settings']}
          done="Hizmet durumu güncellendi"
        />
      </CardRow>
    </dl>
  </CatalogueCard>
)
