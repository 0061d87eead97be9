/*
 * Supplies the cards for selling and booking online. Booking, sales and checkout are there for
 * everyone, the digital menu needs an address and its module, and the payout account needs the
 * owner. The cards are pushed in the order in which they appear, so moving a condition also moves
 * its card.
 */
import { useQuery } from '@tanstack/react-query'
import { CalendarCheck, Landmark, QrCode, ShoppingBag, Truck } from 'lucide-react'
import { moduleSettingsQuery } from '@/services/api/modules'
import { useIsOwner } from '@/services/session'
import { isModuleEnabled } from '@/shell/app/menuVisibility'
import { onlineSettingsQuery } from '../panels/onlineSettings'
import { type SettingsCard, stateOf } from './card'

export function useOnlineCards(): SettingsCard[] {
  const isOwner = useIsOwner()
  const { data: modules = [] } = useQuery(moduleSettingsQuery())
  const { data, isError } = useQuery(onlineSettingsQuery())
  // `stateOf` takes anything but undefined for an answer and would pass null on to the
  // descriptions, which read fields of it. Null therefore becomes undefined together with an
  // error: the cards then say 'Ayarlar yüklenemedi.' instead of 'Yükleniyor...'.
  const settings = { data: data ?? undefined, isError: isError || data === null }
  const cards: SettingsCard[] = [
    {
      icon: CalendarCheck,
      tone: 'purple',
      label: 'Online Randevu',
      description: stateOf(settings, ({ isOnlineBookingEnabled }) =>
        isOnlineBookingEnabled ? 'Aktif - Müşterileriniz online randevu alabilir' : 'Pasif - Online randevu kapalı',
      ),
      opens: { panel: 'onlineBooking' },
    },
    {
      icon: ShoppingBag,
      tone: 'green',
      label: 'Online Ürün Satışı',
      description: stateOf(settings, ({ isOnlineSalesEnabled }) =>
        isOnlineSalesEnabled
          ? 'Aktif - Tarvesa\'da listelenirsiniz; siparişler "Online Siparişler" sayfasına düşer'
          : "Pasif - Tarvesa'da görünmüyorsunuz",
      ),
      opens: { panel: 'onlineSales' },
    },
  ]
  // While the settings or the modules are loading, this card is missing rather than shown with a
  // waiting text.
  if (data?.menuUrl && isModuleEnabled(modules, 'resto_menu'))
    cards.push({
      icon: QrCode,
      tone: 'orange',
      label: 'Dijital Menü',
      description: 'QR kod ve menü linklerini görüntüleyin, indirin ve paylaşın',
      opens: { panel: 'digitalMenu' },
    })
  cards.push({
    icon: Truck,
    tone: 'blue',
    label: 'E-ticaret Kargo & Online Ödeme',
    description: 'Kargo ücreti, ücretsiz kargo eşiği ve kartla ödeme (Tarvesa)',
    opens: { panel: 'checkout' },
  })
  if (isOwner)
    cards.push({
      icon: Landmark,
      tone: 'teal',
      label: 'Pazaryeri Ödeme Hesabı',
      description: 'Online kart ödemelerinin aktarılacağı IBAN, ödemeler ve aktarımlar',
      opens: { panel: 'payout' },
    })
  return cards
}
