/*
 * Lists the addresses an administrator has to copy into the PayTR shop panel, as a numbered list
 * with a copy button per row. `ADDRESSES` fixes the order, the labels and a fallback path, while
 * the `callbackUrls` of the settings may supply the full address. The component keeps no state and
 * sends nothing.
 */
import type { MarketplaceSettings } from '@/services/api/marketplaceAdmin'
import { CLOUD_SERVER_URL } from '@/services/connection'
import { CopyValueButton } from '@/ui/CopyValueButton'
import { Panel } from '@/ui/Panel'

/**
 * Each `key` does two jobs: it looks up the address in `callbackUrls` and identifies the row for
 * React. It must therefore stay unique and match the property name in the settings.
 */
const ADDRESSES = [
  {
    key: 'paymentNotification',
    panelField: 'Bildirim URL (ödeme bildirimi)',
    path: '/api/public/marketplace/paytr/payment-callback',
    instruction:
      'PayTR panelindeki "Bildirim URL" alanına yapıştırın. iFrame token isteği de bu adresi merchant_notify_url olarak gönderir.',
  },
  {
    key: 'transferResultNotification',
    panelField: 'Platform Transfer Sonuç Bildirim URL',
    path: '/api/public/marketplace/paytr/transfer-callback',
    instruction: 'PayTR panelindeki "Platform Transfer Sonuç Bildirim URL" alanına yapıştırın.',
  },
  {
    key: 'cashoutNotification',
    panelField: 'Geri dönen ödemeler / hesaptan gönder bildirimi',
    path: '/api/public/marketplace/paytr/cashout-callback',
    instruction:
      'Geri dönen ödemelerin "hesaptan gönder" sonuç bildirimi (mode=cashout) için PayTR\'ye bildirilecek adrestir.',
  },
]

/**
 * Addresses that the payment service calls. They always belong to the cloud server: the service can't reach any other.
 */
export const CallbackAddresses = ({ settings: { callbackUrls } }: { settings: MarketplaceSettings }) => (
  <Panel
    title="PayTR Paneline Girilecek Adresler"
    note="Bu adresler çalışan API kökünden üretilir. PayTR mağaza panelinde ilgili alanlara birebir yapıştırın; eksik adres bildirimlerin kaybolmasına yol açar (ödeme/transfer sonucu işlenmez)."
  >
    <ol className="list-inside list-decimal space-y-4">
      {ADDRESSES.map(({ key, panelField, path, instruction }) => {
        // The server's address wins. One that is absent or holds nothing but spaces falls back to
        // the cloud server plus `path`: "  " trims to nothing, so the cashout row shows
        // `CLOUD_SERVER_URL` followed by `/api/public/marketplace/paytr/cashout-callback`. The
        // text and the copy button share this value, so they can't differ.
        const address = callbackUrls?.[key]?.trim() || CLOUD_SERVER_URL + path
        return (
          <li key={key}>
            <strong className="font-medium">{panelField}</strong>
            <div className="my-1 flex flex-wrap items-center gap-2">
              <code className="min-w-0 flex-1 basis-80 select-all rounded-md bg-sunken px-3 py-1.5 font-mono text-sm wrap-anywhere">
                {address}
              </code>
              <CopyValueButton value={address} />
            </div>
            <p className="text-faint text-sm">{instruction}</p>
          </li>
        )
      })}
    </ol>
  </Panel>
)
