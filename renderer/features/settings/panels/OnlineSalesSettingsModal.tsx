/*
 * Two switches save at once when they are clicked; there is no draft and no save button. They show
 * the values of the loaded record, so they move when that record changes and not at the click.
 * Each write merges the requested value with the server's answer and passes the result to the
 * function from useShowOnlineSales. The review switch and the links appear while sales are on.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { Info, Link } from 'lucide-react'
import { type MenuSiteSettings, onlineBookingSettingsApi } from '@/services/api/menuSite'
import { useAuthStore } from '@/services/session'
import { ErrorState } from '@/ui/ErrorState'
import { Modal } from '@/ui/Modal'
import { Notice } from '@/ui/Notice'
import { QueryView } from '@/ui/QueryView'
import { ShareLinkField } from '@/ui/ShareLinkField'
import { SwitchRow } from '@/ui/SwitchRow'
import { useWrite } from '@/ui/useWrite'
import { onlineSettingsQuery, readOnlineSalesFlag, shareTextOf, useShowOnlineSales } from './onlineSettings'

const LOAD_ERROR = 'Ayarlar yüklenemedi.'

export function OnlineSalesSettingsModal({ onClose }: { onClose: () => void }) {
  // With a stale time of 0 the record is fetched again whenever the window opens, even if a copy
  // is cached. The switches save the opposite of what they show, so an old value would be a poor
  // start.
  const settings = useQuery({ ...onlineSettingsQuery(), staleTime: 0 })
  return (
    <Modal title="Online Ürün Satışı" size="lg" onClose={onClose}>
      <QueryView query={settings} errorText={LOAD_ERROR}>
        {record =>
          record ? (
            <SalesSwitches settings={record} />
          ) : (
            <ErrorState message={LOAD_ERROR} onRetry={() => settings.refetch()} />
          )
        }
      </QueryView>
    </Modal>
  )
}

function SalesSwitches({ settings }: { settings: MenuSiteSettings }) {
  const client = useQueryClient()
  const show = useShowOnlineSales()
  // A missing or null flag counts as off, for both switches.
  const isOpen = settings.isOnlineSalesEnabled === true
  const isModerated = settings.productReviewPreModeration === true
  // The requested value comes first and the answer is spread over it, so the server has the last
  // word. After run(true), an answer without the flag leaves true, while an answer with false
  // makes it false, and the message then says that sales were closed.
  const sales = useWrite({
    send: async (isOnlineSalesEnabled: boolean) => ({
      isOnlineSalesEnabled,
      ...(await onlineBookingSettingsApi.updateOnlineSales({ isOnlineSalesEnabled })),
    }),
    changes: ['store'],
    done: answer => (answer.isOnlineSalesEnabled ? 'Online ürün satışı açıldı' : 'Online ürün satışı kapatıldı'),
    failed: 'Online ürün satışı ayarı kaydedilemedi',
    onDone: show,
  })
  // The endpoint is the same as for the sales switch and takes the sales flag too, so the current
  // flag is read first and sent along. If that read fails, the review setting isn't sent either.
  const reviews = useWrite({
    send: async (productReviewPreModeration: boolean) => ({
      productReviewPreModeration,
      ...(await onlineBookingSettingsApi.updateOnlineSales({
        isOnlineSalesEnabled: await readOnlineSalesFlag(client),
        productReviewPreModeration,
      })),
    }),
    changes: ['store'],
    // The text follows the merged answer, not the click, so it names the mode that the server
    // reports if it reports one.
    done: answer =>
      answer.productReviewPreModeration
        ? 'Ürün yorumları artık yayınlanmadan önce onayınızı bekleyecek'
        : 'Ürün yorumları doğrudan yayınlanacak',
    failed: 'Yorum onay ayarı kaydedilemedi',
    onDone: show,
  })
  // The two writes mustn't overlap: the one for reviews also sends the sales flag, and could undo a change of it.
  const isSaving = sales.isPending || reviews.isPending
  return (
    <div className="space-y-4">
      <SwitchRow
        title="Online Ürün Satışı"
        description={
          isOpen
            ? "Aktif - Mağazanız Tarvesa'da listelenir, müşteriler sipariş verebilir"
            : "Pasif - Tarvesa'da görünmüyorsunuz"
        }
        value={isOpen}
        disabled={isSaving}
        onToggle={() => sales.run(!isOpen)}
      />
      <Notice tone="blue" className="flex gap-3">
        <Info size={18} aria-hidden className="shrink-0" />
        <p>
          Açıkken mağazanız ve ürünleriniz Tarvesa'da listelenir ve müşteriler sipariş verebilir. Kapalıyken Tarvesa'da
          görünmezsiniz. Online Randevu ve QR Menü bu ayardan bağımsızdır. Açıkken panelinizde{' '}
          <strong>“Online Siparişler”</strong> sayfası görünür (hangi modda olursanız olun) ve gelen siparişler sesli
          uyarıyla oraya düşer.
        </p>
      </Notice>
      {isOpen && (
        <>
          <SwitchRow
            title="Yorumları yayınlamadan önce onayla"
            description={
              isModerated
                ? 'Açık - Her ürün yorumu "Onay bekliyor" olarak düşer; siz onaylayana kadar vitrinde görünmez'
                : 'Kapalı - Yorumlar doğrudan yayınlanır; yalnızca bağlantı/e-posta/telefon içerenler onaya düşer'
            }
            value={isModerated}
            disabled={isSaving}
            onToggle={() => reviews.run(!isModerated)}
          />
          <SalesLinks {...settings} />
        </>
      )}
    </div>
  )
}

function SalesLinks({ publicSlug, salesUrl, shortCode, salesShortUrl }: MenuSiteSettings) {
  // The store hook has to run before the early return below, or the number of hooks would change
  // once an address appears.
  const shareText = shareTextOf(
    useAuthStore(({ tenant }) => tenant?.name),
    'online mağazası',
  )
  // The section needs both the slug and the address of the sales page. The short link is optional
  // and is left out without a short code.
  if (!publicSlug || !salesUrl) return null
  return (
    <section className="space-y-3">
      <h3 className="flex items-center gap-2 font-semibold">
        <Link size={16} aria-hidden /> Satış Sayfası Linkleri
      </h3>
      <ShareLinkField label="Satış Sayfası" url={salesUrl} shareText={shareText} />
      {shortCode && (
        <ShareLinkField label="Kısa Link (Instagram için ideal)" url={salesShortUrl} shareText={shareText} />
      )}
    </section>
  )
}
