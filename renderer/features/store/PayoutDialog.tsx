/*
 * Shows a fixed explanation of how card payments are paid out, above two tabs: the payout account
 * form and the list of payments. One table drives both the tab bar and the panels, and the chosen
 * key is the only state kept here.
 */
import { useState } from 'react'
import { Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { TabBar } from '@/ui/TabBar'
import { TabPanels } from '@/ui/TabPanels'
import { PaymentsList } from './payout/PaymentsList'
import { PayoutAccountForm } from './payout/PayoutAccountForm'

/**
 * The as const keeps each key a literal type, from which the state below takes its type, so a key
 * that is not in this table fails to compile. Each Content is rendered without props, so a new tab
 * needs a component that requires none.
 */
const TABS = [
  { key: 'account', label: 'Hesap Bilgileri', Content: PayoutAccountForm },
  { key: 'payments', label: 'Ödemeler & Aktarımlar', Content: PaymentsList },
] as const

/** How card payments reach the business. For its owner. */
export function PayoutDialog({ onClose }: { onClose: () => void }) {
  // Starts on the account tab each time the dialog is mounted.
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('account')
  return (
    <Modal title="Pazaryeri Ödeme Hesabı" size="5xl" onClose={onClose}>
      <Notice tone="blue" className="mb-4 space-y-1">
        <p>
          tarvesa, dulmaro ve QR menü siparişlerindeki <strong>online kart ödemeleri PayTR</strong> (lisanslı ödeme
          kuruluşu) üzerinden tahsil edilir ve sipariş teslim edildikten sonra bekleme süresi dolunca aşağıdaki IBAN'a
          aktarılır.
        </p>
        <p>
          Aktarılan tutardan yalnızca <strong>PayTR'nin o işlem için kestiği ücret</strong> düşülür.{' '}
          <strong>Platform komisyon almaz.</strong>
        </p>
      </Notice>
      <div className="mb-4">
        <TabBar ariaLabel="Pazaryeri ödemeleri" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      <TabPanels tabs={TABS} activeTab={tab}>
        {({ Content }) => <Content />}
      </TabPanels>
    </Modal>
  )
}
