import { type ReactNode, useState } from 'react'
import type { ReportCard } from '@/services/api/reportCards'
import { ToneBadge } from '@/ui/ToneBadge'
import { MediaTile } from './MediaTile'
import { ReportCardLightbox } from './ReportCardLightbox'
import { usedProductName } from './reportCard'

export function ReportCardView({ card }: { card: ReportCard }) {
  const { description, services, products, images, customerPackageId, sessionNumber } = card
  const [viewed, setViewed] = useState<string | null>(null)
  return (
    <div className="space-y-5">
      {description && (
        <Part title="Aciklama">
          <p className="whitespace-pre-line wrap-anywhere">{description}</p>
        </Part>
      )}
      {services && services.length > 0 && (
        <Part title="Yapilan Hizmetler">
          <div className="flex flex-wrap gap-2">
            {services.map(({ serviceId, serviceName, service }) => (
              <ToneBadge key={serviceId} tone="purple">
                {serviceName || service?.name || 'Hizmet'}
              </ToneBadge>
            ))}
          </div>
        </Part>
      )}
      {products && products.length > 0 && (
        <Part title="Kullanilan Urunler">
          {products.map(product => (
            <p key={product.productId} className="flex justify-between">
              <span>{usedProductName(product)}</span>
              <span className="tabular-nums">x{product.quantity}</span>
            </p>
          ))}
        </Part>
      )}
      {images && images.length > 0 && (
        <Part title="Gorseller / Videolar">
          <div className="grid grid-cols-3 gap-2">
            {images.map(({ imageUrl, caption }, index) => (
              <button
                key={imageUrl}
                type="button"
                className="aspect-square overflow-hidden rounded-md border border-line"
                onClick={() => setViewed(imageUrl)}
              >
                <MediaTile address={imageUrl} name={caption || `Gorsel ${index + 1}`} />
              </button>
            ))}
          </div>
        </Part>
      )}
      {customerPackageId && (
        <Part title="Paket Seansi">
          <p>Seans No: {sessionNumber || '-'}</p>
        </Part>
      )}
      {viewed && <ReportCardLightbox address={viewed} onClose={() => setViewed(null)} />}
    </div>
  )
}

const Part = ({ title, children }: { title: string; children: ReactNode }) => (
  <section>
    <h3 className="mb-1 font-medium text-sm">{title}</h3>
    {children}
  </section>
)
