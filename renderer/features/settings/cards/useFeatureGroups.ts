/*
 * Turns the settings pages that the viewer may see into cards of this page, adding the icon and
 * tone that their source doesn't supply.
 */
import { Building, CreditCard, MessageSquare, ReceiptText } from 'lucide-react'
import { visibleSettingsCards } from '@/shell/app/settingsCards'
import { useModuleViewer } from '@/shell/modes/useModeMenu'
import { INVOICE_INTEGRATION_SETTINGS_PATHS, PAYMENT_MESSAGING_SETTINGS_PATHS } from '@/utils/paths'
import type { SettingsCard, SettingsGroup } from './card'

/**
 * Keyed by the path of the page. `Partial` makes a lookup possibly undefined, which forces the
 * fallback below.
 */
const FEATURE_LOOKS: Partial<Record<string, Pick<SettingsCard, 'icon' | 'tone'>>> = {
  [PAYMENT_MESSAGING_SETTINGS_PATHS.virtualPos]: { icon: CreditCard, tone: 'blue' },
  [PAYMENT_MESSAGING_SETTINGS_PATHS.paymentLinks]: { icon: CreditCard, tone: 'indigo' },
  [INVOICE_INTEGRATION_SETTINGS_PATHS.einvoice]: { icon: ReceiptText, tone: 'teal' },
  [INVOICE_INTEGRATION_SETTINGS_PATHS.marketplaceIntegrations]: { icon: Building, tone: 'orange' },
}

/**
 * Used for each page whose path isn't in the table above, so a new page looks like a WhatsApp page
 * until it gets an entry there.
 */
const WHATSAPP_LOOK = { icon: MessageSquare, tone: 'green' } as const

/** Pages of other features that belong to the settings. */
export function useFeatureGroups(): SettingsGroup[] {
  const { viewer } = useModuleViewer()
  return visibleSettingsCards(viewer).map(({ title, cards }) => ({
    title,
    cards: cards.map(({ to, label, description, keywords }) => ({
      ...(FEATURE_LOOKS[to] ?? WHATSAPP_LOOK),
      label,
      description,
      keywords,
      opens: { to },
    })),
  }))
}
