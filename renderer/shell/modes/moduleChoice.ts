import { ALWAYS_VISIBLE_MODULE_KEYS, CONSULTING_MODULE_LABELS } from '@/utils/modules'

/** The modules that a business can give its modes, grouped for the choice. */
const MODULE_KEY_GROUPS: Readonly<Record<string, readonly string[]>> = {
  Otel: ['hotel_dashboard', 'hotel_reservations', 'hotel_rooms', 'hotel_roomtypes', 'hotel_folio'],
  Restoran: [
    'resto_pos',
    'receipts',
    'cashier',
    'kitchen',
    'resto_orders',
    'resto_tables',
    'resto_menu',
    'qr-menu',
    'product_groups',
    'printer_settings',
    'fiscal_register',
  ],
  'Paket Sipariş': ['courier'],
  'Personel & Hizmet': ['staff', 'staff_accounts', 'services', 'chairs', 'appointments', 'campaigns', 'packages'],
  Müşteri: ['customers'],
  'Stok & Ürün': ['products', 'suppliers', 'stock_movements', 'warehouses', 'unit_conversions'],
  'Satış & Sipariş': ['pos', 'pos_sales', 'orders', 'online_orders', 'cargo', 'virtual_pos'],
  'Finans & Muhasebe': [
    'transactions',
    'cash_registers',
    'bank_accounts',
    'credit_cards',
    'checks',
    'promissory_notes',
    'transfers',
    'accounting',
    'financial_dashboard',
    'expenses',
  ],
  'Fatura & Belge': ['invoices', 'einvoice', 'quotes', 'cancellation_requests', 'marketplace_integrations'],
  'Bakım & Takip': ['maintenance'],
  Danışmanlık: [
    'consulting_dashboard',
    'consulting_cases',
    'consulting_leads',
    'consulting_appointments',
    'consulting_documents',
    'consulting_payments',
    'consulting_partners',
    'consulting_reports',
    'consulting_settings',
  ],
  'Sistem & Diğer': ['notifications', 'reports', 'activity_logs', 'production', 'supplier_quotes'],
}

/** Modules with names of their own here. They can be chosen even if the business's list of modules lacks them. */
const MODULE_LABELS: Partial<Record<string, string>> = {
  hotel_dashboard: 'Otel Paneli',
  hotel_reservations: 'Rezervasyonlar',
  hotel_rooms: 'Odalar',
  hotel_roomtypes: 'Oda Tipleri',
  hotel_folio: 'Folyo / Hesap',
  ...CONSULTING_MODULE_LABELS,
}

const DEFAULT_NEW_MODE_MODULE_KEYS = ['staff', 'staff_accounts']

interface NamedModule {
  moduleKey: string
  moduleName?: string | null
}

interface ModuleGroup {
  title: string
  keys: readonly string[]
}

/** Without the core modules: every mode has them, so they can't be chosen. */
export const chosenModules = (keys: readonly string[] = []) => keys.filter(key => !ALWAYS_VISIBLE_MODULE_KEYS.has(key))

/** The modules that the business can choose from: all modules until its own ones have loaded. */
export function offeredModules(settings: readonly NamedModule[]): ModuleGroup[] {
  const known = new Set([...settings.map(row => row.moduleKey), ...Object.keys(MODULE_LABELS)])
  return Object.entries(MODULE_KEY_GROUPS)
    .map(([title, keys]) => ({ title, keys: settings.length > 0 ? keys.filter(key => known.has(key)) : keys }))
    .filter(({ keys }) => keys.length > 0)
}

export const defaultModules = (offered: readonly ModuleGroup[]) =>
  DEFAULT_NEW_MODE_MODULE_KEYS.filter(key => offered.some(({ keys }) => keys.includes(key)))

export const moduleLabel = (key: string, settings: readonly NamedModule[]) =>
  MODULE_LABELS[key] ?? (settings.find(row => row.moduleKey === key)?.moduleName || key)
