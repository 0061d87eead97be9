import { useState } from 'react'
import { type MenuItem, menuItemsApi } from '@/services/api/menu'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { useWrite } from '@/ui/useWrite'

/** Asks, lists the items without a stock card, and creates the missing cards. */
export function StockSyncDialog({ onClose }: { onClose: () => void }) {
  const [items, setItems] = useState<MenuItem[]>()
  const find = useWrite<void, MenuItem[]>({
    send: async () => (await menuItemsApi.getWithoutProduct()).items ?? [],
    changes: [],
    failed: 'Stok kartı olmayan ürünler çekilirken hata oluştu',
    onDone: setItems,
  })
  if (items) return <CardlessItems items={items} onClose={onClose} />
  return (
    <ConfirmDialog
      type="info"
      title="Stok Senkronizasyon"
      message="Stok kartı olmayan her menü ürünü için bir stok kartı oluşturulup eşlenecektir. Zaten stok kartı olan ürünler etkilenmez. Onaylıyor musunuz?"
      confirmText="Evet"
      cancelText="Hayır"
      isLoading={find.isPending}
      onConfirm={() => find.run()}
      onClose={onClose}
    />
  )
}

function CardlessItems({ items, onClose }: { items: MenuItem[]; onClose: () => void }) {
  const sync = useWrite({
    send: (ids: string[], { idempotencyKey }) => menuItemsApi.syncStock(ids, idempotencyKey),
    changes: ['products'],
    done: data => `${data.createdCount ?? 0} stok kartı oluşturuldu.`,
    failed: 'Stok kartları oluşturulurken hata oluştu',
    onClose,
  })
  return (
    <Modal title="Bu ürünlerin stok kartı oluşturulacaktır" isLocked={sync.isPending} onClose={onClose}>
      {items.length === 0 ? (
        <p>Tüm menü ürünlerinin stok kartı zaten var.</p>
      ) : (
        <ul className="max-h-96 divide-y divide-line overflow-y-auto">
          {items.map(({ id, name, categoryName }) => (
            <li key={id} className="flex justify-between gap-4 py-2">
              {name}
              <span className="text-muted">{categoryName}</span>
            </li>
          ))}
        </ul>
      )}
      <DialogActions>
        <CloseButton disabled={sync.isPending} onClose={onClose} />
        {items.length > 0 && (
          <Button busy={sync.isPending && 'Oluşturuluyor...'} onClick={() => sync.run(items.map(({ id }) => id))}>
            Oluştur
          </Button>
        )}
      </DialogActions>
    </Modal>
  )
}
