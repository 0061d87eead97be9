/*
 * Holds the rules for the module dialog: which group a module is shown in, which modules the
 * business can't switch, and which ones a preset turns on. The tables name modules by key and may
 * list keys that a business doesn't have; these are passed over. `fixedReason` is the one test for
 * fixed modules, and applying a preset relies on it just as the dialog does when it toggles and
 * saves.
 */
import type { ModuleSetting } from '@/services/api/modules'
import type { BadgeTone } from '@/ui/ToneBadge'
import { ALWAYS_VISIBLE_MODULE_KEYS } from '@/utils/modules'

interface ModuleGroup {
  title: string
  tone: BadgeTone
  /**
   * Also the order in which the group shows its modules. A key without a stored module leaves no
   * gap.
   */
  moduleKeys: readonly string[]
}

/**
 * Splits at spaces and line breaks alike, so long lists can run over several lines. The trimming
 * comes first because such a text begins with a line break: without it, the first key would be an
 * empty string.
 */
const keys = (text: string) => text.trim().split(/\s+/)

/** The groups in which a business looks for its modules. Staff rights are grouped by the module catalogue instead. */
const MODULE_LIST_GROUPS: readonly ModuleGroup[] = [
  { title: 'Personel & Hizmet', tone: 'blue', moduleKeys: keys('staff staff_accounts services chairs') },
  {
    title: 'Randevu & Musteri',
    tone: 'purple',
    moduleKeys: keys('appointments transactions campaigns customers packages'),
  },
  {
    title: 'Finans & Muhasebe',
    tone: 'green',
    moduleKeys: keys(`
      cash_registers bank_accounts credit_cards checks promissory_notes transfers accounting
      financial_dashboard expenses budgets currencies`),
  },
  {
    title: 'Stok & Urun',
    tone: 'orange',
    moduleKeys: keys('products suppliers stock_movements warehouses unit_conversions'),
  },
  {
    title: 'Satis & Siparis',
    tone: 'pink',
    moduleKeys: keys('pos pos_sales orders online_orders cargo virtual_pos'),
  },
  {
    title: 'Fatura & Belge',
    tone: 'indigo',
    moduleKeys: keys('invoices einvoice quotes cancellation_requests'),
  },
  {
    title: 'Restoran',
    tone: 'red',
    moduleKeys: keys(`
      resto_pos receipts cashier kitchen resto_orders resto_tables resto_menu product_groups
      printer_settings fiscal_register`),
  },
  {
    title: 'Sistem & Diger',
    tone: 'gray',
    moduleKeys: keys(`
      notifications reports activity_logs branch_system supplier_customer_system production
      supplier_quotes quote_requests`),
  },
  { title: 'Entegrasyonlar', tone: 'orange', moduleKeys: keys('marketplace_integrations') },
  { title: 'Araç Galerisi', tone: 'blue', moduleKeys: keys('vehicle_gallery') },
  { title: 'Katalog', tone: 'indigo', moduleKeys: keys('katalog') },
  {
    title: 'Danışmanlık',
    tone: 'purple',
    moduleKeys: keys(`
      consulting_dashboard consulting_cases consulting_leads consulting_appointments consulting_documents
      consulting_payments consulting_partners consulting_reports consulting_settings`),
  },
]

/** Modules without a group. Some of them can't be switched, and this group shows the reason (`fixedReason`). */
const OTHER_GROUP = { title: 'Diger', tone: 'green', marksFixed: true } as const

/** The business's modules in their groups. Modules without a group come last. */
export function groupModules(modules: readonly ModuleSetting[]) {
  // Lookup by key, so that each group can follow the order of its own table instead of that of the
  // stored list.
  const byKey = new Map(modules.map(module => [module.moduleKey, module]))
  // All keys that have a group, whether or not the business has the module. What isn't in here
  // ends up in `OTHER_GROUP`, so a module with an unfamiliar key still appears.
  const known = new Set(MODULE_LIST_GROUPS.flatMap(({ moduleKeys }) => moduleKeys))
  // `?? []` lets `flatMap` drop a key without a module. With just `cargo`, `pos` and one key
  // outside the tables, the result is 'Satis & Siparis' with `pos` before `cargo`, then 'Diger'
  // with the third; groups left empty are removed at the end. The modules are the same objects as
  // in the input, which the toggling in the dialog depends on.
  return [
    ...MODULE_LIST_GROUPS.map(({ moduleKeys, ...group }) => ({
      ...group,
      marksFixed: false,
      modules: moduleKeys.flatMap(key => byKey.get(key) ?? []),
    })),
    { ...OTHER_GROUP, modules: modules.filter(({ moduleKey }) => !known.has(moduleKey)) },
  ].filter(group => group.modules.length > 0)
}

/** Why the business can't switch a module. Undefined where it can. */
export function fixedReason({ moduleKey, isAdminControlled, isAlwaysEnabled }: ModuleSetting): string | undefined {
  // Comes first, so a module that is both admin-controlled and always on gives this reason.
  if (isAdminControlled) return 'Bu modül sistem yöneticisi tarafından açılır'
  // Either sign is enough: the flag of the stored module, or its key in the app's own set.
  if (isAlwaysEnabled || ALWAYS_VISIBLE_MODULE_KEYS.has(moduleKey))
    return 'Çekirdek modül: her işletmede daima açıktır, kapatılamaz'
}

/**
 * A preset states the whole selection, not an addition: modules missing from its keys are switched
 * off. 'Salon' turns `chairs` on and `pos` off, since `includes` gives false there and `??`
 * replaces only undefined. 'Tam Kullanim' has no list, so the same expression gives true for both.
 * Fixed modules keep their state, and so never stop a preset from counting as the active one. If
 * several presets fit, the earlier one wins, so their order matters.
 */
interface ModulePreset {
  icon: string
  title: string
  description: string
  /** Undefined for all modules. */
  moduleKeys?: readonly string[]
}

/** Sets of modules for a kind of business. */
export const MODULE_PRESETS: readonly ModulePreset[] = [
  { icon: '🔓', title: 'Tam Kullanim', description: 'Tum moduller aktif' },
  {
    icon: '💇',
    title: 'Salon',
    description: 'Kuafor, berber ve guzellik salonlari',
    moduleKeys: keys(`
      staff staff_accounts services chairs appointments campaigns packages customers transactions
      cash_registers bank_accounts financial_dashboard expenses notifications reports activity_logs`),
  },
  {
    icon: '🏪',
    title: 'Ticaret',
    description: 'Toptan ve perakende satis isletmeleri',
    moduleKeys: keys(`
      customers transactions cash_registers bank_accounts credit_cards checks promissory_notes transfers
      accounting financial_dashboard expenses budgets currencies products suppliers stock_movements
      warehouses unit_conversions orders online_orders pos pos_sales cargo invoices quotes einvoice
      cancellation_requests notifications reports activity_logs branch_system supplier_customer_system
      virtual_pos`),
  },
  {
    icon: '🍽️',
    title: 'Restoran',
    description: 'Kafe, restoran ve yiyecek işletmeleri',
    moduleKeys: keys(`
      staff staff_accounts services chairs customers transactions cash_registers bank_accounts
      financial_dashboard expenses transfers products suppliers stock_movements warehouses
      unit_conversions resto_pos pos_sales receipts cashier kitchen resto_orders product_groups
      resto_tables resto_menu printer_settings fiscal_register notifications reports activity_logs`),
  },
]

/** Switches each module as the preset wants it, except those that the business can't switch. */
export const applyPreset = (modules: readonly ModuleSetting[], { moduleKeys }: ModulePreset): ModuleSetting[] =>
  modules.map(module =>
    fixedReason(module) ? module : { ...module, isEnabled: moduleKeys?.includes(module.moduleKey) ?? true },
  )

/** The first preset that would change nothing. */
export const activePreset = (modules: readonly ModuleSetting[]) =>
  MODULE_PRESETS.find(preset =>
    applyPreset(modules, preset).every(({ isEnabled }, index) => isEnabled === modules[index]?.isEnabled),
  )
