/**
 * Describes the modules that a business can switch on, and answers what follows from having them.
 * The labels are written down by group and flattened once, at load, into a catalogue that is
 * looked up by key. Separate tables hold which modules need which others and which keys open a
 * route. Plain string keys tie these tables together, so a misspelt or new key raises no error: it
 * lands in the last group and needs nothing.
 */
interface ModuleCatalogEntry {
  label: string
  /**
   * A group name of the table below or `OTHER_GROUP`. Groups are matched by this text.
   */
  group: string
}

/**
 * Also stands in the catalogue as the group "Danışmanlık", so a label changed here changes there
 * too.
 */
export const CONSULTING_MODULE_LABELS = {
  consulting_dashboard: 'Danışmanlık Paneli',
  consulting_cases: 'Danışmanlık Dosyaları',
  consulting_leads: 'Aday Müşteriler',
  consulting_appointments: 'Danışmanlık Randevuları',
  consulting_documents: 'Evrak Takibi',
  consulting_payments: 'Ödeme Planları',
  consulting_partners: 'Kurumlar & Partnerler',
  consulting_reports: 'Danışmanlık Raporları',
  consulting_settings: 'Danışmanlık Ayarları',
}

/** Every switchable function of a business under its key, in the groups and the order in which lists show them. */
const LABELS_BY_GROUP: Record<string, Record<string, string>> = {
  'Personel & Hizmet': {
    staff: 'Personel',
    services: 'Hizmetler',
    chairs: 'Birimler',
    staff_accounts: 'Personel Cari',
  },
  'Randevu & Müşteri': {
    appointments: 'Randevular',
    customers: 'Müşteriler',
    campaigns: 'Kampanyalar',
    packages: 'Paketler',
  },
  'Finans & Muhasebe': {
    transactions: 'Hesap Hareketleri',
    cash_registers: 'Kasalar',
    bank_accounts: 'Banka Hesapları',
    credit_cards: 'Kredi Kartları',
    checks: 'Çekler',
    promissory_notes: 'Senetler',
    transfers: 'Transferler',
    accounting: 'Muhasebe',
    financial_dashboard: 'Finansal Dashboard',
    expenses: 'Giderler',
    expense_receipts: 'Gider Fişleri',
    budgets: 'Bütçeler',
    currencies: 'Döviz',
    virtual_pos: 'Sanal POS',
  },
  'Stok & Ürün': {
    products: 'Ürünler',
    suppliers: 'Tedarikçiler',
    stock_movements: 'Alış Satış',
    warehouses: 'Depolar',
    unit_conversions: 'Birim Çevirme',
  },
  'Satış & Sipariş': {
    orders: 'Siparişler',
    cargo: 'Kargo',
    pos: 'Anlık Satış',
    pos_sales: 'POS Satışları',
    online_orders: 'Online Siparişler',
  },
  Restoran: {
    resto_pos: 'Sıcak Satış',
    receipts: 'Fişler',
    cashier: 'Kasa Ekranı',
    kitchen: 'Mutfak Ekranı',
    product_groups: 'Ürün Grupları',
    resto_menu: 'Menü Ayarları',
    resto_tables: 'Masa Ayarları',
    resto_orders: 'Masa Sipariş',
    'qr-menu': 'QR Menü',
    printer_settings: 'Yazıcı Ayarları',
    fiscal_register: 'Yazar Kasa',
  },
  'Fatura & Belge': {
    invoices: 'Faturalar',
    quotes: 'Teklifler',
    einvoice: 'E-Fatura',
    quote_requests: 'Teklif Talepleri',
    supplier_quotes: 'Tedarikçi Teklifleri',
    cancellation_requests: 'İptal/İade Talepleri',
  },
  Üretim: {
    production: 'Üretim',
    machines: 'Makineler',
    bill_of_materials: 'Ürün Reçeteleri',
    production_orders: 'Üretim Emirleri',
    quality_checks: 'Kalite Kontrol',
    production_plans: 'Üretim Planları',
  },
  'Onay Süreçleri': {
    order_approval_workflow: 'Sipariş Onay Süreci',
    invoice_approval_workflow: 'Fatura Onay Süreci',
    quote_approval_workflow: 'Teklif Onay Süreci',
  },
  'Araç Kiralama': {
    rentacar_fleet: 'Filo & Araçlar',
    rentacar_reservations: 'Araç Rezervasyonları',
    rentacar_pricing: 'Fiyatlandırma & Tarifeler',
    rentacar_campaigns: 'Kiralama Kampanyaları',
    rentacar_online: 'Online Rezervasyon',
  },
  'Araç Galerisi & Bakım': {
    vehicle_gallery: 'Araç Galerisi',
    maintenance: 'Bakım ve Takip',
  },
  'Katalog & Pazaryeri': {
    katalog: 'Katalog',
    marketplace_integrations: 'Pazaryeri Entegrasyonları',
    courier: 'Kurye Yönetimi',
  },
  'İletişim & Tahsilat': {
    paymentlinks: 'Ödeme Linki',
    whatsapp: 'WhatsApp',
  },
  Otel: {
    hotel_dashboard: 'Otel Panosu',
    hotel_rooms: 'Odalar',
    hotel_roomtypes: 'Oda Tipleri',
    hotel_reservations: 'Oda Rezervasyonları',
    hotel_folio: 'Folyo & Hesap',
  },
  Danışmanlık: CONSULTING_MODULE_LABELS,
  'Sistem & Diğer': {
    notifications: 'Bildirimler',
    reports: 'Raporlar',
    activity_logs: 'Günlük Kayıtlar',
    branch_system: 'Şube Sistemi',
    supplier_customer_system: 'Tedarikçi-Müşteri Sistemi',
    support_tickets: 'Destek Talepleri',
  },
}

/**
 * Must differ from the group names above, "Sistem & Diğer" included. A catalogue group of the same
 * name would appear twice in `groupOrder`.
 */
const OTHER_GROUP = 'Diğer'

/**
 * Follows the order in which the groups are written. A name that is a whole number, such as "2",
 * would jump to the front, as object keys do.
 */
const MODULE_GROUP_ORDER: readonly string[] = Object.keys(LABELS_BY_GROUP)

/**
 * A key listed in two groups would keep only the label and group of the later one. As a map, it
 * finds nothing for a name such as `toString`, which a plain object inherits.
 */
export const MODULE_CATALOG: ReadonlyMap<string, ModuleCatalogEntry> = new Map(
  Object.entries(LABELS_BY_GROUP).flatMap(([group, labels]) =>
    Object.entries(labels).map(([key, label]) => [key, { label, group }]),
  ),
)

/** A key that the catalogue doesn't know yet keeps the server's name for it. */
export const getModuleCatalogEntry = (key: string, serverName?: string | null): ModuleCatalogEntry =>
  MODULE_CATALOG.get(key) ?? { label: serverName?.trim() ? serverName : key, group: OTHER_GROUP }

/**
 * Within a group, keys keep the order in which they were given, and repeated keys stay repeated.
 * The map itself is ordered by first appearance: for `support_tickets, drones, staff` it starts
 * with "Sistem & Diğer". Lists should therefore walk `groupOrder`, which starts with "Personel &
 * Hizmet".
 */
export function groupModuleKeysByCatalogGroup(
  keys: readonly string[],
  serverNameOf: (key: string) => string | null | undefined,
) {
  const grouped = new Map<string, string[]>()
  for (const key of keys) {
    // The server's name has no influence on the group; it matters only for the label, which isn't
    // returned here.
    const { group } = getModuleCatalogEntry(key, serverNameOf(key))
    const members = grouped.get(group)
    if (members) members.push(key)
    else grouped.set(group, [key])
  }
  // Loses no group, because an entry's group comes either from the catalogue or from
  // `OTHER_GROUP`. Empty groups are left out.
  return { grouped, groupOrder: [...MODULE_GROUP_ORDER, OTHER_GROUP].filter(group => grouped.has(group)) }
}

/** The modules that each module needs: an appointment is paid into a cash register and takes up staff. */
export const MODULE_DEPENDENCIES: ReadonlyMap<string, readonly string[]> = new Map(
  Object.entries({
    appointments: [
      'transactions',
      'cash_registers',
      'bank_accounts',
      'chairs',
      'services',
      'customers',
      'products',
      'packages',
      'staff',
    ],
    transactions: ['staff', 'cash_registers', 'bank_accounts'],
    chairs: ['staff'],
    stock_movements: ['products', 'suppliers', 'customers', 'invoices', 'warehouses'],
    pos: ['customers', 'warehouses', 'cash_registers', 'bank_accounts'],
    resto_pos: ['customers', 'warehouses', 'cash_registers', 'bank_accounts', 'pos', 'resto_menu'],
    pos_sales: ['customers', 'stock_movements', 'invoices'],
    cashier: ['cash_registers', 'bank_accounts'],
    expenses: ['staff', 'cash_registers', 'bank_accounts', 'expense_receipts'],
    invoices: ['customers', 'suppliers', 'products', 'warehouses'],
    orders: ['customers', 'products'],
    online_orders: ['customers', 'products'],
    campaigns: ['services', 'products'],
    packages: ['services'],
    quotes: ['customers', 'products'],
    staff_accounting: ['staff'],
    einvoice: ['invoices', 'customers', 'suppliers'],
    resto_orders: [
      'resto_tables',
      'customers',
      'products',
      'warehouses',
      'cash_registers',
      'bank_accounts',
      'pos',
      'resto_menu',
    ],
    resto_tables: [],
    resto_menu: ['products'],
    supplier_quotes: ['products', 'suppliers', 'customers'],
    quote_requests: ['supplier_quotes', 'products', 'suppliers'],
    rentacar_reservations: ['rentacar_fleet', 'customers'],
    rentacar_pricing: ['rentacar_fleet'],
    rentacar_online: ['rentacar_reservations'],
    machines: ['production'],
    bill_of_materials: ['production'],
    production_orders: ['production'],
    quality_checks: ['production'],
    production_plans: ['production'],
  }),
)

/** The given modules and everything they need, level by level. */
export function expandModuleDependencies(keys: readonly string[]): string[] {
  // Being a set, it drops repeated keys and visits each key once, so modules that need each other
  // can't keep the loop running.
  const expanded = new Set(keys)
  // The loop also visits the keys that it adds to the set.
  for (const key of expanded) {
    // `rentacar_online` adds `rentacar_reservations`, whose own turn then adds `rentacar_fleet`
    // and `customers`. A key that is already there keeps its place.
    for (const needed of MODULE_DEPENDENCIES.get(key) ?? []) expanded.add(needed)
  }
  // The given keys come first, in their order, including those without an entry in the table.
  return [...expanded]
}

/** Employees who reach these modules only through another one may read them, but not write. */
export const EXPLICIT_WRITE_MODULES: ReadonlySet<string> = new Set(['transactions', 'cash_registers', 'bank_accounts'])

/** Stored for a staff member without any module: an empty list means all of them. */
export const NO_MODULE_ACCESS = '__no_module_access__'

/** Core functions that no business, mode or menu leaves out. */
export const ALWAYS_VISIBLE_MODULE_KEYS: ReadonlySet<string> = new Set(['support_tickets'])

/**
 * `courier` alone makes a business count as a restaurant, while `kitchen` or `cashier` alone
 * doesn't.
 */
const RESTAURANT_MODULE_KEYS: readonly string[] = ['resto_pos', 'resto_tables', 'resto_orders', 'courier']
/**
 * A key added here also opens the courier settings, through the list below.
 */
export const ORDERING_MODULE_KEYS: readonly string[] = ['qr-menu', 'resto_menu']
const COURIER_SETTINGS_MODULE_KEYS: readonly string[] = ['courier', ...ORDERING_MODULE_KEYS]

const hasRestaurantModuleKey = (enabledKeys: ReadonlySet<string>) =>
  RESTAURANT_MODULE_KEYS.some(key => enabledKeys.has(key))

/**
 * Without settings the set is empty and the answer is false. Rows that are switched off don't
 * count, and needed modules aren't added: only the rows themselves decide.
 */
export const hasRestaurantModules = (settings?: readonly { moduleKey: string; isEnabled: boolean }[] | null) =>
  hasRestaurantModuleKey(new Set(settings?.filter(row => row.isEnabled).map(row => row.moduleKey)))

/** Any of these modules opens the route: its own one, or several for the settings that couriers and menus share. */
export const routeModuleKeys = (path: string, moduleKey: string): readonly string[] =>
  path.replace(/\/+$/, '') === '/courier/settings' ? COURIER_SETTINGS_MODULE_KEYS : [moduleKey]

/**
 * One accepted key is enough. For `/courier/settings`, with or without trailing slashes,
 * `moduleKey` is ignored and `courier`, `qr-menu` and `resto_menu` are tried in turn.
 * `/courier/orders` is decided by its own key alone, so a business with just the QR menu reaches
 * the settings but not the orders.
 */
export const canAccessRouteModule = (path: string, moduleKey: string, hasAccess: (key: string) => boolean) =>
  routeModuleKeys(path, moduleKey).some(hasAccess)
