/*
 * Builds the sidebar once, as constant data, while the module loads. `item` turns a path, a label
 * and an icon into an entry, and `links` and `section` group the entries into the blocks of
 * `SIDEBAR`. The roles of an entry come from `decideAccess`, run for each `UserRole` on the path's
 * row in `ROUTE_TABLE`, so the menu and the route guard follow one rule unless an entry names its
 * own roles. `visibleSidebar` later filters this data for one viewer and one search text, without
 * changing it. `ROLE_KEYS` and `ROUTES` have to stand above the first call of `item`, which reads
 * both while the module still loads.
 */
import {
  Activity,
  Armchair,
  ArrowLeftRight,
  BadgePercent,
  Banknote,
  Bed,
  Bell,
  Bike,
  Blocks,
  BookMarked,
  BookOpen,
  BookOpenText,
  Bot,
  Boxes,
  Briefcase,
  Building2,
  Cable,
  Calculator,
  CalendarCheck,
  CalendarClock,
  CalendarDays,
  CalendarRange,
  Car,
  CarFront,
  ChartColumn,
  ChefHat,
  CircleDollarSign,
  ClipboardList,
  Cog,
  Coins,
  Contact,
  CreditCard,
  Database,
  DoorOpen,
  Factory,
  FileCheck2,
  FileCog,
  FileInput,
  FileMinus,
  FileOutput,
  FilePlus,
  FileQuestion,
  FileSignature,
  FileText,
  FileX2,
  Flame,
  FolderOpen,
  Gauge,
  GitBranch,
  Globe,
  Group,
  Hammer,
  HandCoins,
  Handshake,
  Headset,
  History,
  Hotel,
  House,
  Landmark,
  LayoutDashboard,
  LayoutGrid,
  LayoutTemplate,
  LifeBuoy,
  Link2,
  ListTree,
  type LucideIcon,
  Mail,
  MapPin,
  MapPinHouse,
  MapPinned,
  Megaphone,
  MessageCircle,
  MessageCircleQuestion,
  MessageSquare,
  MessageSquareQuote,
  MessagesSquare,
  Package,
  PackageCheck,
  Phone,
  PhoneCall,
  PhoneForwarded,
  PieChart,
  PiggyBank,
  Plug,
  Printer,
  QrCode,
  Receipt,
  ReceiptText,
  Repeat,
  Scale,
  ScanBarcode,
  Scissors,
  ScrollText,
  Send,
  Settings,
  ShieldCheck,
  ShoppingBag,
  SlidersHorizontal,
  Star,
  Store,
  Tags,
  Tent,
  TicketPercent,
  Timer,
  Trash2,
  Trophy,
  Truck,
  Undo2,
  UserCheck,
  UserPlus,
  Users,
  UtensilsCrossed,
  Wallet,
  Warehouse,
  Waypoints,
  Workflow,
  Wrench,
} from 'lucide-react'
import { UserRole } from '@/services/enums/users'
import { BUSINESS_MODES_PATH } from '@/utils/paths'
import { decideAccess } from './access'
import { ROUTE_TABLE } from './routeTable'

/** The classic sidebar as data, from top to bottom. `menuVisibility.ts` decides which entries a user sees. */

/** Owner and employees of a business, platform administrators, resellers, and all other users. */
export type SidebarRole = 'owner' | 'staff' | 'admin' | 'reseller' | 'other'

/**
 * What an entry may add to its path, label and icon. `item` spreads these last, so `roles`
 * replaces the computed list instead of being intersected with it: naming a role here that the
 * route refuses would offer a link that only redirects. Leave an option out rather than passing
 * undefined, which would overwrite the computed roles too. Even an `always` entry is tested for
 * its role first, and only then skips the module, mode and kiosk checks.
 */
interface ItemOptions {
  /** Highlighted on its own path only, not below it. */
  exact?: boolean
  /** Shown regardless of the business's modules and of the open business mode. */
  always?: boolean
  /** A module that must be switched on besides the route's own. */
  needsModule?: string
  /** The roles that see the entry. Named only where fewer roles see it than may open its page. */
  roles?: readonly SidebarRole[]
}

/**
 * A finished entry, with its roles settled. Its identity matters: `itemVisible` recognises the
 * fleet entries by comparing object references with `FLEET_LINKS.items`, so an equal copy would
 * miss the check for a courier fleet.
 */
export interface SidebarItem extends ItemOptions {
  /**
   * Absolute path, spelled exactly like its row in `ROUTE_TABLE` plus a leading slash, because
   * roles and module are looked up by the whole string. It is no unique key: "/dashboard",
   * "/quotes/purchase" and "/quotes/sale" each occur twice in `SIDEBAR`.
   */
  to: string
  /**
   * Also what the menu search compares, after normalising it, in sections and in blocks with
   * `search: 'labels'`.
   */
  label: string
  icon: LucideIcon
  /**
   * Required here, though optional in `ItemOptions`, since `item` fills it in. It may name 'other'
   * more than once, as several user roles can map to it; that does no harm because the list is
   * only asked with `includes`. An empty list hides the entry from everyone.
   */
  roles: readonly SidebarRole[]
}

/**
 * A titled group of entries. `visibleSidebar` drops the whole section, title included, once no
 * entry of it passes the filters.
 */
export interface SidebarSection {
  /**
   * Tells the two block types apart. The search reads the labels of a section in any case, and
   * looks at `search` only for blocks of the other kind.
   */
  kind: 'section'
  /**
   * Not searched: a section whose title fits the search text but whose labels don't is left out.
   */
  title: string
  icon: LucideIcon
  /**
   * In display order. `visibleSidebar` puts a filtered array into a copy of the block, so this one
   * stays complete for the next viewer or search.
   */
  items: readonly SidebarItem[]
  /** The section is open on all paths that begin with this text. Undefined: on the paths of its items. */
  opensUnder?: string
  /** Lists its open items as symbols while the sidebar is collapsed. */
  iconsWhenCollapsed?: boolean
}

/**
 * A block of entries without a title. With keywords the search keeps or drops the entries
 * together; with 'labels' it judges each by itself, as in a section.
 */
interface SidebarLinks {
  /**
   * Only after a check of this field does the type let code read `search`, which sections don't
   * have.
   */
  kind: 'links'
  items: readonly SidebarItem[]
  /** The menu search looks at each label, or at keywords for all links together. Undefined: the links always show. */
  search?: 'labels' | { keywords: string }
}

/**
 * Partial, so that a lookup counts as possibly undefined and the caller has to supply a fallback.
 * A role that gets a sidebar of its own needs a line here and a member in `SidebarRole`; until
 * then it is treated as 'other'.
 */
const ROLE_KEYS: Partial<Record<string, SidebarRole>> = {
  SalonOwner: 'owner',
  Staff: 'staff',
  SystemAdmin: 'admin',
  ResellerAdmin: 'reseller',
}

/**
 * Reduces a user's role to the five kinds that the menu knows. 'Staff' gives 'staff'; undefined,
 * an empty text and a role without a line in `ROLE_KEYS` all give 'other'.
 */
export const sidebarRole = (role: string | undefined): SidebarRole => (role && ROLE_KEYS[role]) || 'other'

/**
 * The table's rows by absolute path, so "customers" is found as "/customers". This is a plain text
 * lookup without pattern matching: "/customers/42" finds nothing, although the router would match
 * it to "customers/:id". If two rows had the same path, the later one would win.
 */
const ROUTES = new Map(ROUTE_TABLE.map(route => [`/${route.path}`, route]))

/**
 * The roles that may open a page. Staff count if any module opens it to them: `menuVisibility.ts` checks which modules
 * an employee was granted.
 */
const rolesAdmittedTo = (path: string) =>
  Object.values(UserRole)
    .filter(role => {
      const visitor = { user: { role }, hasModuleAccess: () => true }
      // A redirect counts as refusal just as 'denied' does. A path without a row is judged as if
      // it named neither roles nor module, which opens it to nearly every role; the test of the
      // menu entries fails for such a path, so a misspelled one shows up there.
      return decideAccess(path, ROUTES.get(path) ?? {}, visitor).kind === 'open'
    })
    .map(sidebarRole)

/**
 * Makes one entry and works out who may see it. The options come last and therefore win: the row
 * of "/courier/customers" would also admit staff through its module 'courier', but the entry
 * passes `roles: ['owner']` and so appears for owners only.
 */
const item = (to: string, label: string, icon: LucideIcon, options: ItemOptions = {}): SidebarItem => ({
  to,
  label,
  icon,
  roles: rolesAdmittedTo(to),
  ...options,
})

/**
 * Makes an untitled block. Without `search` its entries stay in the menu whatever the user types,
 * so "/customers" in the first block survives each search. Keywords are compared as they stand,
 * while the typed text is normalised first; they must therefore be written in a form that
 * `normalizeSearchText` can yield. With those of `FLEET_LINKS`, "rapor" keeps all four links and
 * "kasa" keeps none.
 */
const links = (items: SidebarItem[], search?: SidebarLinks['search']): SidebarLinks => ({
  kind: 'links',
  items,
  search,
})

/**
 * Makes a titled block. The type of `options` admits just the two display settings, so the final
 * spread can't replace the kind, title, icon or items.
 */
const section = (
  title: string,
  icon: LucideIcon,
  items: SidebarItem[],
  options: Pick<SidebarSection, 'opensUnder' | 'iconsWhenCollapsed'> = {},
): SidebarSection => ({ kind: 'section', title, icon, items, ...options })

/** The pages of a reseller that runs a courier fleet. */
export const FLEET_LINKS = links(
  [
    item('/fleet/orders', 'Filo Siparişleri', ClipboardList),
    item('/fleet/couriers', 'Kuryeler', Bike),
    item('/fleet/reports', 'Filo Raporları', ChartColumn),
    item('/fleet/courier-fees', 'Kurye Ücretleri', HandCoins),
  ],
  { keywords: 'kurye filo rapor sipariş siparis ücret ucret' },
)

/**
 * The order here is the order on screen. To add an entry, first add a row with the same path to
 * `ROUTE_TABLE`. The two "/dashboard" entries name separate roles, so no user gets both. The quote
 * pages stand under two sections: the pair with `needsModule` asks for 'supplier_quotes' as well,
 * and stays hidden while the module settings are still empty, unlike entries that depend on their
 * route's module alone. `FLEET_LINKS` has to be placed here itself, not rebuilt, because its
 * entries are recognised by reference.
 */
export const SIDEBAR: readonly (SidebarLinks | SidebarSection)[] = [
  links([
    item('/dashboard', 'Mod Seçimi', House, { exact: true, always: true, roles: ['owner', 'staff'] }),
    item('/panel', 'Panel Ana Sayfa', LayoutDashboard, { always: true, roles: ['owner', 'staff'] }),
    item('/dashboard', 'Dashboard', LayoutDashboard, { roles: ['admin', 'reseller', 'other'] }),
    item('/customers', 'Müşteriler', Contact),
  ]),
  section(
    'Personel & Hizmet',
    Users,
    [
      item('/staff', 'Personel', Users),
      item('/staff-accounting', 'Personel Muhasebesi', Wallet),
      item('/services', 'Hizmetler', Scissors),
      item('/chairs', 'Birimler', Armchair),
      item('/appointments', 'Randevular', CalendarDays),
      item('/campaigns', 'Kampanyalar', Megaphone),
      item('/packages', 'Paketler', Package),
    ],
    { iconsWhenCollapsed: true },
  ),
  section(
    'Stok & Ürün',
    Boxes,
    [
      item('/products', 'Ürünler', Boxes),
      item('/unit-conversions', 'Birim Çevirme', Scale),
      item('/stock-movements', 'Alış Satış Stok', ArrowLeftRight),
    ],
    { iconsWhenCollapsed: true },
  ),
  section(
    'Satış & Sipariş',
    ShoppingBag,
    [
      item('/orders', 'Siparişler', ClipboardList),
      item('/online-orders', 'Online Siparişler', ShoppingBag),
      item('/order-return-requests', 'İade Talepleri', Undo2),
      item('/customer-support-tickets', 'Müşteri Destek Talepleri', Headset),
      item('/product-questions', 'Ürün Soruları', MessageCircleQuestion),
      item('/product-reviews', 'Ürün Değerlendirmeleri', Star),
      item('/shop-discount-codes', 'Mağaza İndirim Kodları', TicketPercent),
      item('/pos', 'Anlık Satış', ScanBarcode),
      item('/pos-sales', 'POS Satışları', ReceiptText),
      item('/warehouses', 'Depolar', Warehouse),
      item('/branches', 'Şubeler', GitBranch),
      item('/cargo', 'Kargo', Truck),
      item('/virtual-pos', 'Sanal POS', CreditCard),
    ],
    { iconsWhenCollapsed: true },
  ),
  links(
    [
      item('/tenants', 'İşletmeler', Building2),
      item('/admin/resellers', 'Bayiler', Handshake),
      item('/tenant-usage-report', 'Kullanım Raporu', Activity),
      item('/pending-salons', 'Onay Bekleyen', UserCheck),
      item('/admin/module-settings', 'Modul Ayarlari', Blocks),
      item('/admin/sms-config', 'SMS Ayarları', MessageSquare),
      item('/admin/email-config', 'Email Ayarları', Mail),
      item('/admin/netsantral-config', 'Santral Ayarları', Phone),
      item('/admin/bulk-outreach', 'Toplu Gönderim', Send),
      item('/admin/outreach-chat', 'Canlı Görüşmeler', MessagesSquare),
      item('/admin/notification-logs', 'Bildirim Logları', History),
      item('/admin/account-deletion-requests', 'Silme Talepleri', Trash2),
      item('/admin/restaurant-reviews', 'Yorum Moderasyonu', ShieldCheck),
      item('/admin/marketplace-settings', 'Pazaryeri Ayarları', Store),
      item('/admin/marketplace-accounts', 'Satıcı Hesap Onayları', UserCheck),
      item('/admin/marketplace-payments', 'Pazaryeri Ödemeleri', CreditCard),
      item('/admin/product-approvals', 'Ürün Onayları', PackageCheck),
      item('/admin/support-tickets', 'Destek Talepleri', LifeBuoy),
      item('/admin/global-catalog', 'Katalog Yönetimi', Database),
      item('/admin/jobs', 'Job Yönetimi', Timer),
      item('/admin/bazaars', 'Çarşılar', Tent),
      item('/admin/tenant-locations', 'İşletme Konumları', MapPinned),
      item('/reseller/settings', 'Bayi Ayarları', Settings),
    ],
    'labels',
  ),
  section(
    'Çağrı Merkezi',
    Headset,
    [
      item('/admin/call-center', 'Arama Kuyruğu', PhoneCall, { exact: true }),
      item('/admin/call-center/callbacks', 'Tekrar Aramalar', PhoneForwarded),
      item('/admin/call-center/agents', 'Temsilciler', Users),
      item('/admin/call-center/calls', 'Tüm Aramalar', History),
      item('/admin/call-center/notes', 'Şikayet & Talepler', MessageSquareQuote),
      item('/admin/call-center/performance', 'Performans', Trophy),
    ],
    { opensUnder: '/admin/call-center' },
  ),
  FLEET_LINKS,
  section('Tedarikçi', Factory, [
    item('/suppliers', 'Tedarikçiler', Factory),
    item('/quote-requests', 'Teklif Talepleri', FileQuestion),
    item('/product-supplier-mappings', 'Ürün Eşleştirme', Link2),
    item('/quotes/purchase', 'Alış Teklifleri', FileInput, { needsModule: 'supplier_quotes' }),
    item('/quotes/sale', 'Satış Teklifleri', FileOutput, { needsModule: 'supplier_quotes' }),
  ]),
  section('Resto', UtensilsCrossed, [
    item('/cashier', 'Kasa', Calculator),
    item('/resto-orders', 'Masa Sipariş', UtensilsCrossed),
    item('/resto-pos', 'Sıcak Satış', Flame),
    item('/kitchen', 'Mutfak', ChefHat),
    item('/resto-tables', 'Masa Ayarları', LayoutGrid),
    item('/menu-settings', 'Menü Ayarları', BookOpenText),
    item('/product-groups', 'Ürün Grupları', Group),
    item('/qr-menu', 'QR Menü', QrCode),
    item('/menu-discount-codes', 'İndirim Kodları', BadgePercent),
    item('/restaurant-reviews', 'Müşteri Yorumları', MessageSquareQuote),
    item('/receipts', 'Fişler', Receipt),
    item('/resto-reports', 'Raporlar', ChartColumn),
    item('/resto-dashboard', 'Günlük İşlemler', CalendarClock),
    item('/printer-settings', 'Yazıcı Ayarları', Printer),
    item('/fiscal-register', 'Yazar Kasa', Landmark),
  ]),
  section('Finans İşlemleri', Banknote, [
    item('/financial-dashboard', 'Finansal Durum', Gauge),
    item('/transactions', 'Hesap Hareketleri', Coins),
    item('/expense-receipts', 'Gider Fişleri', ScrollText),
    item('/cash-registers', 'Kasalar', Banknote),
    item('/bank-accounts', 'Banka Hesapları', PiggyBank),
    item('/credit-cards', 'Kredi Kartları', CreditCard),
    item('/checks', 'Çekler', FileSignature),
    item('/promissory-notes', 'Senetler', FileCheck2),
    item('/transfers', 'Transferler', Repeat),
  ]),
  section('Faturalar', FileText, [
    item('/invoices/purchase', 'Alış Faturaları', FilePlus),
    item('/invoices/purchase-return', 'Alış İade Faturaları', FileMinus),
    item('/invoices/sale', 'Satış Faturaları', FileOutput),
    item('/invoices/sale-return', 'Satış İade Faturaları', Undo2),
    item('/invoices/cancellation-requests', 'İptal/İade Talepleri', FileX2),
    item('/einvoice', 'e-Fatura Ayarları', FileCog),
    item('/workflow-integration', 'Onay Sureci Ayarlari', Workflow),
    item('/marketplace-integrations', 'Pazaryeri Entegrasyonları', Plug),
    item('/marketplace-orders', 'Pazaryeri Siparişleri', Store),
  ]),
  section('Teklifler', FileQuestion, [
    item('/quotes/purchase', 'Alış Teklifleri', FileInput),
    item('/quotes/sale', 'Satış Teklifleri', FileOutput),
  ]),
  section('Üretim', Hammer, [
    item('/production-dashboard', 'Üretim Dashboard', LayoutDashboard),
    item('/production-orders', 'İş Emirleri', Hammer),
    item('/production-bom', 'Ürün Reçeteleri', ListTree),
    item('/production-machines', 'Makineler', Cog),
    item('/production-plans', 'Üretim Planları', CalendarRange),
    item('/production-reports', 'Üretim Raporları', ChartColumn),
  ]),
  section('Araç Kiralama', CarFront, [
    item('/rentacar/dashboard', 'Kiralama Paneli', LayoutDashboard),
    item('/rentacar/vehicles', 'Filo & Araçlar', CarFront),
    item('/rentacar/classes', 'Araç Sınıfları', Tags),
    item('/rentacar/branches', 'Lokasyonlar', MapPin),
    item('/rentacar/reservations', 'Rezervasyonlar', CalendarCheck),
    item('/rentacar/pricing', 'Fiyatlandırma', CircleDollarSign),
    item('/rentacar/campaigns', 'Kampanyalar', Megaphone),
    item('/rentacar/online-settings', 'Online Rezervasyon', Globe),
  ]),
  section('Bakım ve Takip', Wrench, [
    item('/maintenance/dashboard', 'Bakım Paneli', LayoutDashboard),
    item('/maintenance/equipment', 'Ekipmanlar', Wrench),
    item('/maintenance/calendar', 'Bakım Takvimi', CalendarClock),
    item('/maintenance/receipts', 'Servis Fişleri', ReceiptText),
    item('/maintenance/reports', 'Bakım Raporları', ChartColumn),
  ]),
  section(
    'Otel',
    Hotel,
    [
      item('/hotel/dashboard', 'Otel Paneli', LayoutDashboard),
      item('/hotel/reservations', 'Rezervasyonlar', CalendarCheck),
      item('/hotel/rooms', 'Odalar', DoorOpen),
      item('/hotel/room-types', 'Oda Tipleri', Bed),
    ],
    { opensUnder: '/hotel' },
  ),
  section(
    'Danışmanlık',
    Briefcase,
    [
      item('/consulting/dashboard', 'Danışmanlık Paneli', LayoutDashboard),
      item('/consulting/cases', 'Danışmanlık Dosyaları', FolderOpen),
      item('/consulting/leads', 'Aday Müşteriler', UserPlus),
      item('/consulting/appointments', 'Danışmanlık Randevuları', CalendarDays),
      item('/consulting/documents', 'Evrak Takibi', FileCheck2),
      item('/consulting/payments', 'Ödeme Planları', HandCoins),
      item('/consulting/partners', 'Kurumlar & Partnerler', Building2),
      item('/consulting/reports', 'Danışmanlık Raporları', ChartColumn),
      item('/consulting/settings', 'Danışmanlık Ayarları', Settings),
    ],
    { opensUnder: '/consulting' },
  ),
  section(
    'Paket Sipariş',
    Bike,
    [
      item('/courier/dashboard', 'Kurye Paneli', LayoutDashboard),
      item('/courier/orders', 'Siparişler', ClipboardList),
      item('/courier/live-map', 'Canlı Harita', MapPinHouse),
      item('/courier/couriers', 'Kuryeler', Bike),
      item('/courier/vehicles', 'Araçlar', Car),
      item('/courier/zones', 'Bölgeler', Waypoints),
      item('/courier/accounting', 'Muhasebe', Coins),
      item('/courier/payments', 'Kurye Ödemeleri', HandCoins),
      item('/courier/reports', 'Raporlar', ChartColumn),
      item('/courier/zone-performance', 'Bölge / Mahalle Performansı', MapPinned, { roles: ['owner'] }),
      item('/courier/customers', 'Müşteri Analizi', PieChart, { roles: ['owner'] }),
      item('/courier/integrations', 'Entegrasyonlar', Plug),
      item('/courier/platform-ledger', 'Platform Cari Hareketler', BookMarked, { roles: ['owner'] }),
      item('/courier/settings', 'Kurye ve Sipariş Ayarları', SlidersHorizontal),
    ],
    { opensUnder: '/courier' },
  ),
  links([
    item('/gallery', 'Araç Galerisi', CarFront),
    item('/katalog', 'Katalog', BookOpen),
    item('/payment-links', 'Ödeme Linkleri', CreditCard),
  ]),
  section(
    'WhatsApp',
    MessageCircle,
    [
      item('/whatsapp', 'Gelen Kutusu', MessageCircle, { exact: true }),
      item('/whatsapp/templates', 'Şablonlar', LayoutTemplate),
      item('/whatsapp/menu-bot', 'Menü Botu', Bot),
      item('/whatsapp/connection', 'Bağlantı', Cable, { roles: ['owner'] }),
    ],
    { opensUnder: '/whatsapp' },
  ),
  links([
    item('/accounting', 'Muhasebe', BookMarked),
    item('/activity-logs', 'Günlük Kayıtlar', Activity),
    item('/reports', 'Raporlar', ChartColumn),
    item('/notifications', 'Bildirimler', Bell),
    item('/branch-system', 'Şube Sistemi', GitBranch),
    item('/supplier-customer-system', 'Tedarikçi-Müşteri', Handshake),
    item(BUSINESS_MODES_PATH, 'İşletme Modları', Blocks),
    item('/user-guide', 'Kullanım Kılavuzu', BookOpenText, { always: true }),
    item('/support-tickets', 'Destek Taleplerim', LifeBuoy),
    item('/settings', 'Sistem Ayarları', Settings, { always: true }),
  ]),
]
