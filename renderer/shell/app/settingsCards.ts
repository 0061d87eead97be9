/*
 * Keeps a fixed catalogue of cards in titled sections and narrows it to those that the current
 * viewer may open. The same filter feeds both the cards and the list of routes that count as part
 * of the settings page, so a card and its route appear and vanish together. The hook adds two
 * sources that the catalogue lacks: the general settings paths, which are listed unconditionally,
 * and the courier settings path, which waits for its own gate.
 */
import { useCourierSettingsGate } from '@/shell/modes/courierSettings'
import { isTileVisible } from '@/shell/modes/modeTiles'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import {
  COURIER_SETTINGS_PATH,
  GENERAL_SETTINGS_PATHS,
  INVOICE_INTEGRATION_SETTINGS_PATHS,
  PAYMENT_MESSAGING_SETTINGS_PATHS,
} from '@/utils/paths'
import type { SidebarRole } from './menuEntries'
import type { ModuleViewer } from './menuVisibility'

/** Pages of other features that belong to the settings page, which shows a card for each. */

interface SettingsCard {
  /**
   * Serves twice: as the card's target and as an entry in the list of useSettingsHubRoutes.
   */
  to: string
  label: string
  description: string
  /** Further words by which a search finds the card. */
  keywords: string
  /**
   * Not unique: the three WhatsApp cards share 'whatsapp', so this key can't identify a card,
   * while `to` can.
   */
  moduleKey: string
  roles: readonly SidebarRole[]
}

/**
 * Without `as const` the arrays would widen to string[] and lose the literal role names.
 */
const BUSINESS = ['owner', 'staff'] as const
const OWNER = ['owner'] as const

const { virtualPos, paymentLinks, whatsappConnection, whatsappTemplates, whatsappMenuBot } =
  PAYMENT_MESSAGING_SETTINGS_PATHS
const { einvoice, marketplaceIntegrations } = INVOICE_INTEGRATION_SETTINGS_PATHS

/**
 * The order here is the order of the result, since map and filter both keep it. A section whose
 * cards are all filtered out still comes back with its title and an empty list: with no module
 * settings loaded, the result is two titles and no cards.
 */
const SETTINGS_CARD_SECTIONS: readonly { title: string; cards: readonly SettingsCard[] }[] = [
  {
    title: 'Sanal POS & WhatsApp',
    cards: [
      {
        to: virtualPos,
        label: 'Sanal POS',
        description: 'Kartla online tahsilat için sanal POS (PayTR) mağaza bilgileri',
        keywords: 'paytr, kredi kartı, kart, ödeme, tahsilat, pos, 3d secure',
        moduleKey: 'virtual_pos',
        roles: BUSINESS,
      },
      {
        to: paymentLinks,
        label: 'Ödeme Linkleri',
        description: 'Müşterilerinize SMS, e-posta veya WhatsApp ile güvenli ödeme linki gönderin',
        keywords: 'link, bağlantı, tahsilat, ödeme, paytr, whatsapp, sms, e-posta',
        moduleKey: 'paymentlinks',
        roles: BUSINESS,
      },
      {
        to: whatsappConnection,
        label: 'WhatsApp Bağlantısı',
        description: 'İşletmenizin WhatsApp Business numarasını bağlayın veya bağlantıyı kesin',
        keywords: 'whatsapp, bağlantı, numara, meta, business',
        moduleKey: 'whatsapp',
        roles: OWNER,
      },
      {
        to: whatsappTemplates,
        label: 'WhatsApp Şablonları',
        description: 'Meta onaylı mesaj şablonlarını görüntüleyin ve oluşturun',
        keywords: 'whatsapp, şablon, template, mesaj, meta',
        moduleKey: 'whatsapp',
        roles: BUSINESS,
      },
      {
        to: whatsappMenuBot,
        label: 'WhatsApp Menü Botu',
        description: 'Gelen mesajlara otomatik menü ve karşılama yanıtları',
        keywords: 'whatsapp, bot, otomatik yanıt, menü, karşılama',
        moduleKey: 'whatsapp',
        roles: BUSINESS,
      },
    ],
  },
  {
    title: 'Fatura & Entegrasyon',
    cards: [
      {
        to: einvoice,
        label: 'e-Fatura Ayarları',
        description: 'e-Fatura ve e-Arşiv entegratör bilgilerini girin ve bağlantıyı test edin',
        keywords: 'efatura, e-arşiv, earşiv, entegratör, gib, uyumsoft, foriba, izibiz',
        moduleKey: 'einvoice',
        roles: OWNER,
      },
      {
        to: marketplaceIntegrations,
        label: 'Pazaryeri Entegrasyonları',
        description: 'Trendyol, Hepsiburada, N11 ve diğer mağazalarınıza stok verilerini otomatik senkronize edin',
        keywords: 'trendyol, hepsiburada, n11, çiçeksepeti, amazon, shopify, mağaza, stok, senkronizasyon',
        moduleKey: 'marketplace_integrations',
        roles: BUSINESS,
      },
    ],
  },
]

/** The cards that the user may open, by section. Unlike menu entries, cards show only once the modules are loaded. */
export const visibleSettingsCards = (viewer: ModuleViewer) =>
  SETTINGS_CARD_SECTIONS.map(({ title, cards }) => ({
    title,
    cards: cards.filter(card => viewer.moduleSettings.length > 0 && isTileVisible(card, viewer)),
  }))

/** Pages that belong to the settings page: in workspace tabs they open in its tab. */
export function useSettingsHubRoutes(): string[] {
  const { viewer } = useModuleViewer()
  const { gate } = useCourierSettingsGate()
  // Until the modules are loaded, the cards add nothing, so the list holds the general paths and
  // at most the courier path. That one needs a ready gate with at least one section. The array is
  // new on each render, so compare its contents, not its identity.
  return [
    ...Object.values(GENERAL_SETTINGS_PATHS),
    ...visibleSettingsCards(viewer).flatMap(({ cards }) => cards.map(card => card.to)),
    ...(gate.kind === 'ready' && gate.sections.length > 0 ? [COURIER_SETTINGS_PATH] : []),
  ]
}
