import type { OrderAutomationSettings } from '@/services/api/settings'

/** In the order in which an order passes them: each stage needs those before it. */
export const AUTOMATION_STAGES = [
  {
    field: 'autoApproveOrder',
    name: 'Onay',
    chip: 'Onay',
    title: 'Otomatik Onay',
    description: 'Yeni sipariş oluşturulunca doğrudan onaylanır (sipariş → onay).',
  },
  {
    field: 'autoShipOrder',
    name: 'Kargo/Teslim',
    chip: 'Kargo / Teslim',
    title: 'Otomatik Kargo / Teslim',
    description:
      'Onaylanan sipariş gönderilir (satış) / teslim alınır (alış) ve stok fişi oluşur (sipariş → onay + kargo).',
  },
  {
    field: 'autoInvoiceOrder',
    name: 'Fatura',
    chip: 'Fatura',
    title: 'Otomatik Fatura',
    description: 'Kargo/teslim sonrası oluşan stok fişinden fatura kesilir (sipariş → onay + kargo + fatura).',
  },
] as const

type Field = keyof OrderAutomationSettings

/** The stages without other fields of the stored record. */
export const stagesIn = ({ autoApproveOrder, autoShipOrder, autoInvoiceOrder }: OrderAutomationSettings) => ({
  autoApproveOrder,
  autoShipOrder,
  autoInvoiceOrder,
})

/** Switches a stage: on with all before it, off with all after it. */
export function applyAutomationStage(
  settings: OrderAutomationSettings,
  field: Field,
  isOn: boolean,
): OrderAutomationSettings {
  const changed = stagesIn(settings)
  const fields = AUTOMATION_STAGES.map(stage => stage.field)
  const at = fields.indexOf(field)
  for (const follower of isOn ? fields.slice(0, at + 1) : fields.slice(at)) changed[follower] = isOn
  return changed
}

export const isSameAutomation = (a: OrderAutomationSettings, b: OrderAutomationSettings) =>
  AUTOMATION_STAGES.every(({ field }) => a[field] === b[field])

export function orderAutomationSummary(settings: OrderAutomationSettings) {
  const stages = AUTOMATION_STAGES.filter(({ field }) => settings[field]).map(({ name }) => name)
  return stages.length > 0 ? `Otomatik: ${stages.join(' → ')}` : 'Kapalı - siparişler elle ilerletilir'
}
