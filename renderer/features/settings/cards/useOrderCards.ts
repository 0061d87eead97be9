/*
 * Supplies the cards around orders: courier settings first, then automation and the notification
 * sound, and the printing card last. The descriptions come from two queries, of which the one for
 * restaurant orders serves both the sound and the printing card.
 */
import { useQuery } from '@tanstack/react-query'
import { Bike, Printer, Volume2, Workflow } from 'lucide-react'
import { moduleSettingsQuery } from '@/services/api/modules'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { orderAutomationSettingsQuery } from '@/services/api/settings'
import { useCourierSettingsGate } from '@/shell/modes/courierSettings'
import { hasRestaurantModules } from '@/utils/modules'
import { courierSettingsLink } from '@/utils/paths'
import { orderAutomationSummary } from '../panels/automationStages'
import { restoPrintSettingsSummary } from '../panels/restoPrint'
import { type SettingsCard, stateOf } from './card'

export function useOrderCards(): SettingsCard[] {
  const { data: modules } = useQuery(moduleSettingsQuery())
  const { gate } = useCourierSettingsGate()
  const automation = useQuery(orderAutomationSettingsQuery())
  // Runs without restaurant modules too, because the sound card is shown to everyone.
  const resto = useQuery(restoOrderSettingsQuery())
  // Until the gate is ready there are no courier cards, not even waiting ones.
  const courier = gate.kind === 'ready' ? gate.sections : []
  // Courier keywords arrive as a list, but a card holds one text, so they are joined by spaces. A
  // sound address of blanks counts as none: trimmed, it is empty and gives 'Varsayılan ses'.
  const cards: SettingsCard[] = [
    ...courier.map(({ key, card: { label, description, keywords } }) => ({
      icon: Bike,
      tone: 'orange' as const,
      label,
      description,
      keywords: keywords.join(' '),
      opens: { to: courierSettingsLink(key) },
    })),
    {
      icon: Workflow,
      tone: 'indigo',
      label: 'Sipariş Otomatik Süreçler',
      description: stateOf(automation, orderAutomationSummary),
      opens: { panel: 'orderAutomation' },
    },
    {
      icon: Volume2,
      tone: 'amber',
      label: 'Yeni Sipariş Bildirim Sesi',
      description: stateOf(resto, ({ orderNotificationSoundUrl }) =>
        orderNotificationSoundUrl?.trim() ? 'Özel ses yüklendi' : 'Varsayılan ses',
      ),
      opens: { panel: 'orderSound' },
    },
  ]
  // `modules` is undefined until it has been read, and is passed on as such.
  if (hasRestaurantModules(modules))
    cards.push({
      icon: Printer,
      tone: 'red',
      label: 'Zil Süresi ve Fiş Yazı Tipi',
      description: stateOf(resto, restoPrintSettingsSummary),
      opens: { panel: 'restoPrint' },
    })
  return cards
}
