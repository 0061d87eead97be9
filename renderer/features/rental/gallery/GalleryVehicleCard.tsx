/*
 * Draws one gallery listing as a card and lets the user publish it or take it down from there.
 * `shownPhotos` picks at most one picture, over which the badges are laid. The publish button
 * takes its label, its colour and its next action from the `publishStatus` of the prop, so it
 * turns round once a changed listing is passed in.
 */
import { CarFront } from 'lucide-react'
import type { ReactNode } from 'react'
import { type GalleryVehicle, galleryVehiclesApi } from '@/services/api/vehicleGallery'
import { GalleryPublishStatus, GallerySaleStatus, VEHICLE_BODY_TYPE_LABELS } from '@/services/enums/gallery'
import { Button } from '@/ui/Button'
import { CoverPhoto } from '@/ui/CoverPhotos'
import { RecordCard } from '@/ui/RecordCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { coverOf } from '@/utils/coverPhotos'
import { formatTl } from '@/utils/money'
import { formatNumber } from '@/utils/numbers'
import { joined } from '@/utils/text'
import { PublishStatusBadge } from '../statusBadges'

/** Shows `coverImageUrl` if the cover has no `objectName`. */
function shownPhotos({ images, coverImageUrl }: GalleryVehicle) {
  const cover = coverOf(images)
  // A stored cover wins. Without `coverImageUrl` the cover is returned even if it has no
  // `objectName`, and the result is undefined if there is no cover at all. For a cover with just a
  // `url` and a filled `coverImageUrl`, the latter is shown.
  if (cover?.objectName || !coverImageUrl) return cover && [cover]
  return [{ url: coverImageUrl }]
}

interface GalleryVehicleCardProps {
  vehicle: GalleryVehicle
  actions: ReactNode
}

export function GalleryVehicleCard({ vehicle, actions }: GalleryVehicleCardProps) {
  const { brand, model, year, km, city, price, vehicleType, saleStatus, publishStatus } = vehicle
  const name = `${brand} ${model}`
  // `price == null` covers null and undefined alike, so a price of 0 is still formatted as a
  // price. `vehicleType` is compared with undefined for the same reason: a type numbered 0 would
  // keep its label.
  return (
    <RecordCard isActive className="gap-2">
      <CoverPhoto photos={shownPhotos(vehicle)} alt={name} icon={CarFront} className="mb-2">
        <div className="absolute inset-x-2 top-2 flex justify-between">
          <PublishStatusBadge value={publishStatus} />
          {saleStatus === GallerySaleStatus.ShowcaseOnly && <ToneBadge tone="red">Satışa kapalı</ToneBadge>}
        </div>
      </CoverPhoto>
      <h2 className="font-semibold wrap-anywhere">{name}</h2>
      <p className="text-muted text-sm">
        {year} • {formatNumber(km)} km
      </p>
      <p className="text-muted text-sm">
        {joined(' • ', vehicleType !== undefined && VEHICLE_BODY_TYPE_LABELS[vehicleType], city)}
      </p>
      <p className="font-bold text-lg tabular-nums">{price == null ? 'Fiyat belirtilmemiş' : formatTl(price)}</p>
      <div className="mt-auto flex items-center justify-between border-line border-t pt-3">
        <PublishButton {...vehicle} />
        {actions}
      </div>
    </RecordCard>
  )
}

function PublishButton({ id, publishStatus }: GalleryVehicle) {
  // Each status other than `Published` counts as not published, and the button then offers to
  // publish.
  const isPublished = publishStatus === GalleryPublishStatus.Published
  const move = useWrite({
    // The direction is an argument, so the call made here and the message in `done` follow the
    // same flag.
    send: (publish: boolean) => (publish ? galleryVehiclesApi.publish(id) : galleryVehiclesApi.unpublish(id)),
    changes: ['vehicles'],
    done: (_, publish) => (publish ? 'Yayınlandı' : 'Yayından kaldırıldı'),
    failed: 'İşlem sırasında hata oluştu',
  })
  return (
    <Button look="secondary" size="sm" disabled={move.isPending} onClick={() => move.run(!isPublished)}>
      <span className={isPublished ? 'text-amber-ink' : 'text-green-ink'}>
        {isPublished ? 'Yayından Kaldır' : 'Yayınla'}
      </span>
    </Button>
  )
}
