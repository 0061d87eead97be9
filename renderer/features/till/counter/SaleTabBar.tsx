/*
 * Shows the open sales of the desk as a row of tabs and lets the cashier switch, close and open
 * them. The tabs live in the desk's store, so this bar only reads them and calls the desk. After
 * each such call it runs onSwitch, which lets the screen start its search afresh.
 */
import { Plus, ShoppingCart, X } from 'lucide-react'
import { useStore } from 'zustand'
import { OfflineSyncBadge } from '@/features/restaurant/OfflineSyncBadge'
import { IconButton } from '@/ui/Button'
import { ToneBadge } from '@/ui/ToneBadge'
import { activeTabOf, type SaleDesk } from './saleDesk'
import type { SaleTab } from './saleTabs'

interface SaleTabBarProps {
  desk: SaleDesk
  /**
   * Called after the desk has changed, also when the closed tab wasn't the active one.
   */
  onSwitch: () => void
}

/**
 * An empty cart closes without a question. The number counts lines and not pieces: three teas on
 * one line are 1.
 */
const mayClose = ({ name, cart }: SaleTab) =>
  cart.length === 0 ||
  window.confirm(`"${name}" sekmesinde ${cart.length} ürün var. Kapatmak istediğinize emin misiniz?`)

/** One tab for each customer at the counter. */
export function SaleTabBar({ desk, onSwitch }: SaleTabBarProps) {
  const { tabs } = useStore(desk.store)
  // Falls back to the first tab if the active id belongs to none, so one tab is marked in any
  // case.
  const active = useStore(desk.store, activeTabOf)
  return (
    <div className="flex flex-wrap items-center gap-2">
      {tabs.map(tab => {
        const { id, name, cart } = tab
        const isActive = id === active.id
        return (
          <div
            key={id}
            className={`flex items-center rounded-md border ${
              isActive ? 'border-accent bg-accent-soft text-accent-ink' : 'border-line-strong bg-surface'
            }`}
          >
            <button
              type="button"
              aria-pressed={isActive}
              className="flex min-h-11 items-center gap-2 px-4 font-medium"
              onClick={() => {
                desk.select(id)
                onSwitch()
              }}
            >
              <ShoppingCart size={16} aria-hidden />
              <span className="max-w-40 truncate">{name}</span>
              {cart.length > 0 && <ToneBadge tone="purple">{cart.length}</ToneBadge>}
            </button>
            {tabs.length > 1 && (
              <IconButton
                icon={X}
                label={`${name} sekmesini kapat`}
                className="size-11"
                onClick={() => {
                  // A "no" leaves the tab and the search as they are. The last tab has no such
                  // button, so the desk keeps at least one.
                  if (!mayClose(tab)) return
                  desk.close(id)
                  onSwitch()
                }}
              />
            )}
          </div>
        )
      })}
      <IconButton
        icon={Plus}
        label="Yeni Satış Sekmesi (yeni müşteri)"
        className="size-11 border border-line-strong bg-surface"
        onClick={() => {
          desk.open()
          onSwitch()
        }}
      />
      <OfflineSyncBadge />
    </div>
  )
}
