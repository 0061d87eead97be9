/*
 * Lists the brands from one query and lets staff add, rename, switch, delete and share them. A row
 * only reports what was pressed: the list keeps the one open dialog in its state and renders the
 * matching modal beside the query view, while switching a brand on or off is written at once
 * without a dialog. The menu link is built per brand from the business's public menu address, for
 * the row's copy button and again for the QR dialog.
 */
import { useQuery } from '@tanstack/react-query'
import { Pencil, Plus, Power, QrCode, Trash2 } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { restoBrandsApi, restoBrandsQuery } from '@/services/api/restoBrands'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { LoadingState } from '@/ui/loading'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'
import { type RestoBrand, withBrandMenuParam } from '@/utils/brands'
import { BrandFormModal } from './BrandFormModal'
import { copyLink } from './copyLink'
import { QrLinkModal } from './QrLinkModal'
import { MISSING_PUBLIC_LINK_MESSAGE } from './qrSheet'

/**
 * A single value, so two dialogs can't be open together. Every kind except 'create' carries its
 * brand, which lets the render code read open.brand after checking what.
 */
type Open = { what: 'create' } | { what: 'rename' | 'qr' | 'delete'; brand: RestoBrand }

interface BrandListProps {
  /** The business's public menu; null while it has none. */
  menuUrl: string | null
}

/** The brands that one kitchen sells under, each with a menu link of its own. */
export function BrandList({ menuUrl }: BrandListProps) {
  const query = useQuery(restoBrandsQuery())
  // Holds the brand object as it was when its button was pressed. A later refetch of the list
  // doesn't replace it, so an open dialog keeps that name and id.
  const [open, setOpen] = useState<Open | null>(null)
  const close = () => setOpen(null)
  // One write shared by all rows: while it is pending, the power button is disabled in each row,
  // not just in the one that was pressed.
  const switching = useWrite({
    // Sends the opposite of the state in the row that was pressed, so the result depends on the
    // list as it was shown, not on a toggle made by the server.
    send: ({ id, isActive }: RestoBrand) => restoBrandsApi.update(id, { isActive: !isActive }),
    changes: ['settings', 'floor'],
    // isActive is the state before the switch, since it comes from the brand given to run. A brand
    // that was active therefore reports 'pasifleştirildi'.
    done: (_, { isActive }) => (isActive ? 'Marka pasifleştirildi' : 'Marka aktifleştirildi'),
    failed: 'Marka güncellenirken hata oluştu',
  })
  return (
    <Panel
      title="Markalar"
      note="Bölgeleri markalara bağlayın. Markanın QR bağlantısında menü aynıdır; işletme adı yerine marka adı görünür."
      actions={
        <Button size="sm" icon={Plus} onClick={() => setOpen({ what: 'create' })}>
          Marka Ekle
        </Button>
      }
    >
      <QueryView
        query={query}
        loading={<LoadingState message="Markalar yükleniyor..." />}
        errorText="Markalar yüklenemedi"
        empty="Henüz marka eklenmemiş"
      >
        {brands => (
          <ul className="divide-y divide-line">
            {brands.map(brand => (
              <BrandRow
                key={brand.id}
                brand={brand}
                link={withBrandMenuParam(menuUrl, brand.id)}
                isSwitching={switching.isPending}
                onSwitch={() => switching.run(brand)}
                onOpen={what => setOpen({ what, brand })}
              />
            ))}
          </ul>
        )}
      </QueryView>
      {(open?.what === 'create' || open?.what === 'rename') && (
        <BrandFormModal
          brand={open.what === 'rename' ? open.brand : undefined}
          nextDisplayOrder={Math.max(-1, ...(query.data ?? []).map(({ displayOrder }) => displayOrder)) + 1}
          onClose={close}
        />
      )}
      {open?.what === 'qr' && (
        <QrLinkModal
          title="Marka QR Kodu"
          name={open.brand.name}
          hint="QR'ı okutun · menüyü marka adıyla görün"
          url={withBrandMenuParam(menuUrl, open.brand.id)}
          filePrefix="marka-qr"
          onClose={close}
        />
      )}
      {open?.what === 'delete' && (
        <ConfirmWrite
          title="Markayı Sil"
          message="Marka silinsin mi? Bu markaya bağlı bölgeler markasız kalır."
          confirmText="Sil"
          send={() => restoBrandsApi.delete(open.brand.id)}
          seen={factsIn(restoBrandsQuery(), all => all.find(({ id }) => id === open.brand.id)?.zoneCount)}
          changes={['settings', 'floor']}
          done="Marka silindi"
          failed="Marka silinirken hata oluştu"
          onClose={close}
        />
      )}
    </Panel>
  )
}

interface BrandRowProps {
  brand: RestoBrand
  /** Empty while the business has no public menu. */
  link: string
  /**
   * True while any brand in the list is being switched, not only this one.
   */
  isSwitching: boolean
  onSwitch: () => void
  onOpen: (what: 'rename' | 'qr' | 'delete') => void
}

function BrandRow({ brand: { name, isActive, zoneCount }, link, isSwitching, onSwitch, onOpen }: BrandRowProps) {
  // Wraps a click handler: with a link it runs the action, with an empty one it shows the reason
  // as a toast. The copy and QR buttons both go through it, so neither works with an empty link.
  const withLink = (use: () => void) => () => (link ? use() : toast.error(MISSING_PUBLIC_LINK_MESSAGE))
  // Without a link the two buttons are only dimmed and given a tooltip. They aren't disabled,
  // because a disabled button would get no click and the toast from withLink would never appear.
  const linkLook = { title: link ? undefined : MISSING_PUBLIC_LINK_MESSAGE, className: link ? '' : 'opacity-50' }
  return (
    <li className={`flex flex-wrap items-center gap-2 py-2 ${isActive ? '' : 'opacity-60'}`}>
      <span className="min-w-0 truncate font-medium" title={name}>
        {name}
      </span>
      <ActiveBadge isActive={isActive} offTone="gray" />
      <span className="mr-auto text-faint text-sm">{zoneCount} bölge</span>
      <Button look="quiet" size="sm" {...linkLook} onClick={withLink(() => copyLink(link))}>
        QR bağlantısını kopyala
      </Button>
      <IconButton icon={QrCode} label="Marka QR Kodu" {...linkLook} onClick={withLink(() => onOpen('qr'))} />
      <IconButton icon={Pencil} label="Yeniden adlandır" onClick={() => onOpen('rename')} />
      <IconButton
        icon={Power}
        label={isActive ? 'Pasif yap' : 'Aktif yap'}
        className={isActive ? 'text-green-ink!' : ''}
        disabled={isSwitching}
        onClick={onSwitch}
      />
      <IconButton icon={Trash2} label="Sil" onClick={() => onOpen('delete')} />
    </li>
  )
}
