import { ReceiptText, Settings } from 'lucide-react'
import { useState } from 'react'
import { useStore } from 'zustand'
import { posLayoutQuery } from '@/services/api/restoPosSettings'
import { ActiveBranch } from '@/shell/layout/ActiveBranch'
import { Button, IconButton } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { TextInput } from '@/ui/TextInput'
import { documentAmounts } from '@/utils/lineAmounts'
import { formatLira } from '@/utils/money'
import { CartLineRow } from './CartLineRow'
import { PosLayoutSettingsDialog } from './PosLayoutSettingsDialog'
import { SaleActions } from './SaleActions'
import { SaleCustomer } from './SaleCustomer'
import { SaleWarehouse } from './SaleWarehouse'
import { activeTabOf, type SaleDesk } from './saleDesk'
import type { SalePreferences } from './salePreferences'

interface SaleCartProps {
  isRestaurant: boolean
  desk: SaleDesk
  preferences: SalePreferences
  /** Called at the press that sells the cart or sends it on: focuses the search for the next customer. */
  onSend: () => void
}

/** The cart of the active tab, with the buttons that sell it or send it on. */
export function SaleCart({ isRestaurant, desk, preferences, onSend }: SaleCartProps) {
  const tab = useStore(desk.store, activeTabOf)
  const { layout } = preferences
  const { cart } = tab
  return (
    <section
      aria-label="Sepet"
      className="flex min-h-0 flex-col gap-2 overflow-y-auto rounded-lg border border-line bg-surface p-4 shadow-card [&_[aria-haspopup]]:min-h-11"
    >
      <CartHeader lineCount={cart.length} isRestaurant={isRestaurant} preferences={preferences} />
      <div className="flex min-h-20 flex-1 flex-col gap-2 cw-xs:overflow-y-auto">
        <ul className="flex-1">
          {cart.length === 0 && <li className="py-8 text-center text-muted">Sepet boş</li>}
          {cart.map(line => (
            <CartLineRow key={line.cartItemId} line={line} onChange={desk.changeCart} />
          ))}
        </ul>
        {layout.showCustomer && <SaleCustomer key={tab.id} tab={tab} onChange={desk.changeActive} />}
        <div className="flex gap-2 empty:hidden">
          {layout.showWarehouse && (
            <SaleWarehouse value={tab.warehouseId} onChange={warehouseId => desk.changeActive({ warehouseId })} />
          )}
          {isRestaurant && layout.showTableNo && (
            <TextInput
              className="min-h-11 min-w-0 flex-1"
              aria-label="Masa No"
              placeholder="Masa No (opsiyonel)"
              value={tab.tableNo}
              onChange={event => desk.changeActive({ tableNo: event.target.value })}
            />
          )}
        </div>
      </div>
      {layout.showTotal && (
        <p role="status" className="flex items-baseline justify-between font-semibold text-xl">
          <span>Toplam:</span>
          <span className="tabular-nums">{formatLira(documentAmounts(cart).total)}</span>
        </p>
      )}
      <SaleActions
        // The next customer can pay while the answer for this one is under way.
        key={tab.id}
        desk={desk}
        isRestaurant={isRestaurant}
        tab={tab}
        about={desk.tryStore(tab.id)}
        layout={layout}
        printsReceipt={preferences.printsReceipt}
        onSend={onSend}
      />
    </section>
  )
}

interface CartHeaderProps {
  lineCount: number
  isRestaurant: boolean
  preferences: SalePreferences
}

function CartHeader({ lineCount, isRestaurant, preferences }: CartHeaderProps) {
  const [isSettingUp, setUp] = useState(false)
  const close = () => setUp(false)
  const { printsReceipt, setPrintsReceipt } = preferences
  return (
    <header className="flex items-center gap-1">
      <div className="min-w-0 flex-1">
        <h2 className="font-semibold text-lg">Sepet ({lineCount})</h2>
        <ActiveBranch />
      </div>
      <Button
        look="quiet"
        icon={ReceiptText}
        className={`min-h-11 ${printsReceipt ? 'not-forced-colors:text-accent-ink!' : ''}`}
        title="Satış sonrası fiş çıkar"
        aria-pressed={printsReceipt}
        onClick={() => setPrintsReceipt(!printsReceipt)}
      >
        Fiş: {printsReceipt ? 'Açık' : 'Kapalı'}
      </Button>
      {isRestaurant && (
        <IconButton icon={Settings} label="Sepet ayarları" className="size-11" onClick={() => setUp(true)} />
      )}
      {isSettingUp && (
        <EditedRecord query={posLayoutQuery()} title="Sepet Ayarları" errorText="Ayarlar alınamadı" onClose={close}>
          {settings => <PosLayoutSettingsDialog settings={settings} onSaved={preferences.startFrom} onClose={close} />}
        </EditedRecord>
      )}
    </header>
  )
}
