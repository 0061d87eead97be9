/*
 * Collects items in a cart beside the menu and adds them to the bill of a table. `useRestoCart`
 * holds the lines, the menu and the dialogs for choices; `useCartSends` offers two ways out, to
 * the kitchen or directly to the bill. Both get the same lines, and while either is pending the
 * dialog is locked and both buttons are disabled, so one cart can't go both ways at once. Once the
 * cart has been emptied by sending, `onEmptied` closes the dialog.
 */
import { useState } from 'react'
import { MenuPicker } from '@/features/restaurant/MenuPicker'
import { useParticipants } from '@/features/restaurant/orderSettings'
import { RestoCartLineRow } from '@/features/restaurant/RestoCartLineRow'
import { restoCartItemCount, restoCartTotal } from '@/features/restaurant/restoCart'
import { useRestoCart } from '@/features/restaurant/useRestoCart'
import type { RestoTable } from '@/services/api/restoTables'
import { isStaffUser } from '@/services/roles'
import { useAuthStore } from '@/services/session'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { focusQuietly } from '@/ui/focusQuietly'
import { DialogActions, Modal } from '@/ui/Modal'
import { useSentRows } from '@/ui/SentFields'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { formatLira } from '@/utils/money'
import { useCartSends } from './useCartSends'

/**
 * Staff need access to the `resto_menu` module; users who aren't staff may add items without it.
 */
export const useMayAddItems = () =>
  useAuthStore(({ user, hasModuleAccess }) => !isStaffUser(user) || hasModuleAccess('resto_menu'))

interface AddItemsDialogProps {
  table: RestoTable
  onClose: () => void
}

/**
 * A ref callback: React passes the element on mounting and null on unmounting, hence the `?.`. It
 * stands outside the component to keep its identity. An inline function would be new at each
 * render, and React would call it again and pull the focus back to the search field.
 */
const focusSearch = (menu: HTMLElement | null) => focusQuietly(menu?.querySelector('input'))

/** Adds to a table's bill without leaving the cash desk, through the kitchen or straight onto it. */
export function AddItemsDialog({ table, onClose }: AddItemsDialogProps) {
  // Undefined means that the table isn't split by guests. The distinction is passed on as
  // `isCustomerMode`, so an empty list still counts as that mode.
  const participants = useParticipants(table.id)
  const cart = useRestoCart()
  const { lines } = cart
  // Registers the cart as unsaved work for as long as it holds a line.
  useUnsavedChanges(lines.length > 0)
  const sends = useCartSends({ table, cart, isCustomerMode: participants !== undefined, onEmptied: onClose })
  // One flag for both ways of sending. It locks the dialog, both send buttons and the cancel
  // button, and tells `useSentRows` that the rows are on their way.
  const isSending = sends.toKitchen.isPending || sends.toBill.isPending
  const rows = useSentRows<HTMLUListElement>(isSending)
  const [isAsking, setAsking] = useState(false)
  // Kept here rather than in the picker, which gets the category and its setter as props.
  const [categoryId, setCategoryId] = useState<string | null>(null)
  // Used by the cancel button and by the dialog's own closing: an empty cart closes at once, a
  // filled one asks first. The confirmation calls `onClose` directly, because calling `close`
  // there would just ask again while lines remain.
  const close = () => (lines.length > 0 ? setAsking(true) : onClose())
  return (
    <Modal
      size="6xl"
      title={`Ürün Ekle — ${table.name}`}
      subtitle='"Adisyona Ekle" ürünleri mutfağa göndermeden hesaba yazar; "Mutfağa Gönder" mutfak fişiyle birlikte gönderir.'
      isLocked={isSending}
      closesAtOnce
      onClose={close}
    >
      {/* Each half scrolls by itself, so that the cart stays visible beside the menu. */}
      <div className="grid gap-6 cw-sm:h-[58vh] cw-sm:grid-cols-2">
        <div ref={focusSearch} className="min-h-0 overflow-y-auto p-1">
          <MenuPicker
            menu={cart.menu}
            onPickMenuItem={cart.pickMenuItem}
            onPickProduct={cart.pickProduct}
            categoryId={categoryId}
            onCategoryChange={setCategoryId}
          />
        </div>
        <section aria-label="Eklenecek Ürünler" className="min-h-0 min-w-0 overflow-y-auto">
          <h3 className="flex justify-between gap-3 font-semibold">
            Eklenecek Ürünler <span className="text-muted">{restoCartItemCount(lines)} ürün</span>
          </h3>
          {lines.length === 0 && (
            <div className="py-8 text-center">
              <p className="font-medium">Sepet boş</p>
              <p className="text-muted">Soldan ürün seçin</p>
            </div>
          )}
          <ul ref={rows}>
            {lines.map(line => (
              <RestoCartLineRow
                key={line.cartItemId}
                line={line}
                onChange={cart.changeLines}
                participants={participants}
              />
            ))}
          </ul>
        </section>
      </div>
      <DialogActions>
        <p className="mr-auto self-center">
          Eklenecek tutar <b className="ml-1 text-lg tabular-nums">{formatLira(restoCartTotal(lines))}</b>
        </p>
        <Button size="lg" look="secondary" disabled={isSending} onClick={close}>
          Vazgeç
        </Button>
        <Button
          size="lg"
          look="secondary"
          disabled={lines.length === 0 || isSending}
          busy={sends.toKitchen.isPending && 'Gönderiliyor...'}
          onClick={() => sends.toKitchen.run(lines)}
        >
          Mutfağa Gönder
        </Button>
        <Button
          size="lg"
          disabled={lines.length === 0 || isSending}
          busy={sends.toBill.isPending && 'Ekleniyor...'}
          onClick={() => sends.toBill.run(lines)}
        >
          Adisyona Ekle
        </Button>
      </DialogActions>
      {cart.dialogs}
      <ConfirmDialog
        isOpen={isAsking}
        type="warning"
        title="Ürün Ekle"
        message="Sepetteki ürünler eklenmeden kapatılsın mı?"
        confirmText="Kapat"
        onConfirm={onClose}
        onClose={() => setAsking(false)}
      />
    </Modal>
  )
}
