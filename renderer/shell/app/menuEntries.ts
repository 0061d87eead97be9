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
import { BUSINESS_MODES_PATH } from '@/utils/paths'

/** The classic sidebar as data, from top to bottom. `menuVisibility.ts` decides who sees what of it. */

/** Owner and employees of a business, platform administrators, resellers, and who else may sign in. */
export type SidebarRole = 'owner' | 'staff' | 'admin' | 'reseller' | 'other'

interface ItemOptions {
  /** Highlighted on its own path only, not below it. */
  exact?: boolean
  /** Shown whatever modules the business has and the open business mode covers. */
  always?: boolean
  /** A module that must be switched on besides the route's own. */
  needsModule?: string
}

export interface SidebarItem extends ItemOptions {
  to: string
  label: string
  icon: LucideIcon
  roles: readonly SidebarRole[]
}

export interface SidebarSection {
  kind: 'section'
  title: string
  icon: LucideIcon
  items: readonly SidebarItem[]
  /** Open on every path that begins so; without it, on the paths of its items. */
  opensUnder?: string
  /** Lists its open items as symbols while the sidebar is collapsed. */
  iconsWhenCollapsed?: boolean
}

interface SidebarLinks {
  kind: 'links'
  items: readonly SidebarItem[]
  /** What the menu search looks at: each label, one text for all the links together, or nothing. */
  search?: 'labels' | { keywords: string }
}

const item =
  (...roles: SidebarRole[]) =>
  (to: string, label: string, icon: LucideIcon, options: ItemOptions = {}): SidebarItem => ({
    to,
    label,
    icon,
    roles,
    ...options,
  })

const business = item('owner', 'staff')
const owner = item('owner')
const admin = item('admin')
const reseller = item('reseller')
const platform = item('admin', 'reseller')
const notBusiness = item('admin', 'reseller', 'other')

const links = (items: SidebarItem[], search?: SidebarLinks['search']): SidebarLinks => ({
  kind: 'links',
  items,
  search,
})

const section = (
  title: string,
  icon: LucideIcon,
  items: SidebarItem[],
  options: Pick<SidebarSection, 'opensUnder' | 'iconsWhenCollapsed'> = {},
): SidebarSection => ({ kind: 'section', title, icon, items, ...options })

/** The pages of a reseller that runs a courier fleet. */
export const FLEET_LINKS = links(
  [
    reseller('/fleet/orders', 'Filo Siparişleri', ClipboardList),
    reseller('/fleet/couriers', 'Kuryeler', Bike),
    reseller('/fleet/reports', 'Filo Raporları', ChartColumn),
    reseller('/fleet/courier-fees', 'Kurye Ücretleri', HandCoins),
  ],
  { keywords: 'kurye filo rapor sipariş siparis ücret ucret' },
)

export const SIDEBAR: readonly (SidebarLinks | SidebarSection)[] = [
  links([
    business('/dashboard', 'Mod Seçimi', House, { exact: true, always: true }),
    business('/panel', 'Panel Ana Sayfa', LayoutDashboard, { always: true }),
    notBusiness('/dashboard', 'Dashboard', LayoutDashboard),
    business('/customers', 'Müşteriler', Contact),
  ]),
  section(
    'Personel & Hizmet',
    Users,
    [
      owner('/staff', 'Personel', Users),
      owner('/staff-accounting', 'Personel Muhasebesi', Wallet),
      business('/services', 'Hizmetler', Scissors),
      business('/chairs', 'Birimler', Armchair),
      business('/appointments', 'Randevular', CalendarDays),
      business('/campaigns', 'Kampanyalar', Megaphone),
      business('/packages', 'Paketler', Package),
    ],
    { iconsWhenCollapsed: true },
  ),
  section(
    'Stok & Ürün',
    Boxes,
    [
      business('/products', 'Ürünler', Boxes),
      business('/unit-conversions', 'Birim Çevirme', Scale),
      business('/stock-movements', 'Alış Satış Stok', ArrowLeftRight),
    ],
    { iconsWhenCollapsed: true },
  ),
  section(
    'Satış & Sipariş',
    ShoppingBag,
    [
      business('/orders', 'Siparişler', ClipboardList),
      business('/online-orders', 'Online Siparişler', ShoppingBag),
      business('/order-return-requests', 'İade Talepleri', Undo2),
      business('/customer-support-tickets', 'Müşteri Destek Talepleri', Headset),
      business('/product-questions', 'Ürün Soruları', MessageCircleQuestion),
      business('/product-reviews', 'Ürün Değerlendirmeleri', Star),
      business('/shop-discount-codes', 'Mağaza İndirim Kodları', TicketPercent),
      business('/pos', 'Anlık Satış', ScanBarcode),
      business('/pos-sales', 'POS Satışları', ReceiptText),
      business('/warehouses', 'Depolar', Warehouse),
      owner('/branches', 'Şubeler', GitBranch),
      business('/cargo', 'Kargo', Truck),
      business('/virtual-pos', 'Sanal POS', CreditCard),
    ],
    { iconsWhenCollapsed: true },
  ),
  links(
    [
      platform('/tenants', 'İşletmeler', Building2),
      admin('/admin/resellers', 'Bayiler', Handshake),
      admin('/tenant-usage-report', 'Kullanım Raporu', Activity),
      platform('/pending-salons', 'Onay Bekleyen', UserCheck),
      admin('/admin/module-settings', 'Modul Ayarlari', Blocks),
      admin('/admin/sms-config', 'SMS Ayarları', MessageSquare),
      admin('/admin/email-config', 'Email Ayarları', Mail),
      admin('/admin/netsantral-config', 'Santral Ayarları', Phone),
      platform('/admin/bulk-outreach', 'Toplu Gönderim', Send),
      admin('/admin/outreach-chat', 'Canlı Görüşmeler', MessagesSquare),
      admin('/admin/notification-logs', 'Bildirim Logları', History),
      admin('/admin/account-deletion-requests', 'Silme Talepleri', Trash2),
      admin('/admin/restaurant-reviews', 'Yorum Moderasyonu', ShieldCheck),
      admin('/admin/marketplace-settings', 'Pazaryeri Ayarları', Store),
      admin('/admin/marketplace-accounts', 'Satıcı Hesap Onayları', UserCheck),
      admin('/admin/marketplace-payments', 'Pazaryeri Ödemeleri', CreditCard),
      admin('/admin/product-approvals', 'Ürün Onayları', PackageCheck),
      admin('/admin/support-tickets', 'Destek Talepleri', LifeBuoy),
      admin('/admin/global-catalog', 'Katalog Yönetimi', Database),
      admin('/admin/jobs', 'Job Yönetimi', Timer),
      admin('/admin/bazaars', 'Çarşılar', Tent),
      admin('/admin/tenant-locations', 'İşletme Konumları', MapPinned),
      reseller('/reseller/settings', 'Bayi Ayarları', Settings),
    ],
    'labels',
  ),
  section(
    'Çağrı Merkezi',
    Headset,
    [
      admin('/admin/call-center', 'Arama Kuyruğu', PhoneCall, { exact: true }),
      admin('/admin/call-center/callbacks', 'Tekrar Aramalar', PhoneForwarded),
      admin('/admin/call-center/agents', 'Temsilciler', Users),
      admin('/admin/call-center/calls', 'Tüm Aramalar', History),
      admin('/admin/call-center/notes', 'Şikayet & Talepler', MessageSquareQuote),
      admin('/admin/call-center/performance', 'Performans', Trophy),
    ],
    { opensUnder: '/admin/call-center' },
  ),
  FLEET_LINKS,
  section('Tedarikçi', Factory, [
    business('/suppliers', 'Tedarikçiler', Factory),
    business('/quote-requests', 'Teklif Talepleri', FileQuestion),
    business('/product-supplier-mappings', 'Ürün Eşleştirme', Link2),
    business('/quotes/purchase', 'Alış Teklifleri', FileInput, { needsModule: 'supplier_quotes' }),
    business('/quotes/sale', 'Satış Teklifleri', FileOutput, { needsModule: 'supplier_quotes' }),
  ]),
  section('Resto', UtensilsCrossed, [
    business('/cashier', 'Kasa', Calculator),
    business('/resto-orders', 'Masa Sipariş', UtensilsCrossed),
    business('/resto-pos', 'Sıcak Satış', Flame),
    business('/kitchen', 'Mutfak', ChefHat),
    business('/resto-tables', 'Masa Ayarları', LayoutGrid),
    business('/menu-settings', 'Menü Ayarları', BookOpenText),
    business('/product-groups', 'Ürün Grupları', Group),
    business('/qr-menu', 'QR Menü', QrCode),
    business('/menu-discount-codes', 'İndirim Kodları', BadgePercent),
    business('/restaurant-reviews', 'Müşteri Yorumları', MessageSquareQuote),
    business('/receipts', 'Fişler', Receipt),
    business('/resto-reports', 'Raporlar', ChartColumn),
    business('/resto-dashboard', 'Günlük İşlemler', CalendarClock),
    owner('/printer-settings', 'Yazıcı Ayarları', Printer),
    business('/fiscal-register', 'Yazar Kasa', Landmark),
  ]),
  section('Finans İşlemleri', Banknote, [
    business('/financial-dashboard', 'Finansal Durum', Gauge),
    business('/transactions', 'Hesap Hareketleri', Coins),
    business('/expense-receipts', 'Gider Fişleri', ScrollText),
    business('/cash-registers', 'Kasalar', Banknote),
    business('/bank-accounts', 'Banka Hesapları', PiggyBank),
    business('/credit-cards', 'Kredi Kartları', CreditCard),
    business('/checks', 'Çekler', FileSignature),
    business('/promissory-notes', 'Senetler', FileCheck2),
    business('/transfers', 'Transferler', Repeat),
  ]),
  section('Faturalar', FileText, [
    business('/invoices/purchase', 'Alış Faturaları', FilePlus),
    business('/invoices/purchase-return', 'Alış İade Faturaları', FileMinus),
    business('/invoices/sale', 'Satış Faturaları', FileOutput),
    business('/invoices/sale-return', 'Satış İade Faturaları', Undo2),
    business('/invoices/cancellation-requests', 'İptal/İade Talepleri', FileX2),
    business('/einvoice', 'e-Fatura Ayarları', FileCog),
    business('/workflow-integration', 'Onay Sureci Ayarlari', Workflow),
    business('/marketplace-integrations', 'Pazaryeri Entegrasyonları', Plug),
    business('/marketplace-orders', 'Pazaryeri Siparişleri', Store),
  ]),
  section('Teklifler', FileQuestion, [
    business('/quotes/purchase', 'Alış Teklifleri', FileInput),
    business('/quotes/sale', 'Satış Teklifleri', FileOutput),
  ]),
  section('Üretim', Hammer, [
    business('/production-dashboard', 'Üretim Dashboard', LayoutDashboard),
    business('/production-orders', 'İş Emirleri', Hammer),
    business('/production-bom', 'Ürün Reçeteleri', ListTree),
    business('/production-machines', 'Makineler', Cog),
    business('/production-plans', 'Üretim Planları', CalendarRange),
    business('/production-reports', 'Üretim Raporları', ChartColumn),
  ]),
  section('Araç Kiralama', CarFront, [
    business('/rentacar/dashboard', 'Kiralama Paneli', LayoutDashboard),
    business('/rentacar/vehicles', 'Filo & Araçlar', CarFront),
    business('/rentacar/classes', 'Araç Sınıfları', Tags),
    business('/rentacar/branches', 'Lokasyonlar', MapPin),
    business('/rentacar/reservations', 'Rezervasyonlar', CalendarCheck),
    business('/rentacar/pricing', 'Fiyatlandırma', CircleDollarSign),
    business('/rentacar/campaigns', 'Kampanyalar', Megaphone),
    business('/rentacar/online-settings', 'Online Rezervasyon', Globe),
  ]),
  section('Bakım ve Takip', Wrench, [
    business('/maintenance/dashboard', 'Bakım Paneli', LayoutDashboard),
    business('/maintenance/equipment', 'Ekipmanlar', Wrench),
    business('/maintenance/calendar', 'Bakım Takvimi', CalendarClock),
    business('/maintenance/receipts', 'Servis Fişleri', ReceiptText),
    business('/maintenance/reports', 'Bakım Raporları', ChartColumn),
  ]),
  section(
    'Otel',
    Hotel,
    [
      business('/hotel/dashboard', 'Otel Paneli', LayoutDashboard),
      business('/hotel/reservations', 'Rezervasyonlar', CalendarCheck),
      business('/hotel/rooms', 'Odalar', DoorOpen),
      owner('/hotel/room-types', 'Oda Tipleri', Bed),
    ],
    { opensUnder: '/hotel' },
  ),
  section(
    'Danışmanlık',
    Briefcase,
    [
      business('/consulting/dashboard', 'Danışmanlık Paneli', LayoutDashboard),
      business('/consulting/cases', 'Danışmanlık Dosyaları', FolderOpen),
      business('/consulting/leads', 'Aday Müşteriler', UserPlus),
      business('/consulting/appointments', 'Danışmanlık Randevuları', CalendarDays),
      business('/consulting/documents', 'Evrak Takibi', FileCheck2),
      owner('/consulting/payments', 'Ödeme Planları', HandCoins),
      owner('/consulting/partners', 'Kurumlar & Partnerler', Building2),
      business('/consulting/reports', 'Danışmanlık Raporları', ChartColumn),
      owner('/consulting/settings', 'Danışmanlık Ayarları', Settings),
    ],
    { opensUnder: '/consulting' },
  ),
  section(
    'Paket Sipariş',
    Bike,
    [
      business('/courier/dashboard', 'Kurye Paneli', LayoutDashboard),
      business('/courier/orders', 'Siparişler', ClipboardList),
      business('/courier/live-map', 'Canlı Harita', MapPinHouse),
      business('/courier/couriers', 'Kuryeler', Bike),
      business('/courier/vehicles', 'Araçlar', Car),
      business('/courier/zones', 'Bölgeler', Waypoints),
      business('/courier/accounting', 'Muhasebe', Coins),
      business('/courier/payments', 'Kurye Ödemeleri', HandCoins),
      business('/courier/reports', 'Raporlar', ChartColumn),
      owner('/courier/zone-performance', 'Bölge / Mahalle Performansı', MapPinned),
      owner('/courier/customers', 'Müşteri Analizi', PieChart),
      business('/courier/integrations', 'Entegrasyonlar', Plug),
      owner('/courier/platform-ledger', 'Platform Cari Hareketler', BookMarked),
      business('/courier/settings', 'Kurye ve Sipariş Ayarları', SlidersHorizontal),
    ],
    { opensUnder: '/courier' },
  ),
  links([
    business('/gallery', 'Araç Galerisi', CarFront),
    business('/katalog', 'Katalog', BookOpen),
    business('/payment-links', 'Ödeme Linkleri', CreditCard),
  ]),
  section(
    'WhatsApp',
    MessageCircle,
    [
      business('/whatsapp', 'Gelen Kutusu', MessageCircle, { exact: true }),
      business('/whatsapp/templates', 'Şablonlar', LayoutTemplate),
      business('/whatsapp/menu-bot', 'Menü Botu', Bot),
      owner('/whatsapp/connection', 'Bağlantı', Cable),
    ],
    { opensUnder: '/whatsapp' },
  ),
  links([
    business('/accounting', 'Muhasebe', BookMarked),
    business('/activity-logs', 'Günlük Kayıtlar', Activity),
    business('/reports', 'Raporlar', ChartColumn),
    business('/notifications', 'Bildirimler', Bell),
    business('/branch-system', 'Şube Sistemi', GitBranch),
    business('/supplier-customer-system', 'Tedarikçi-Müşteri', Handshake),
    owner(BUSINESS_MODES_PATH, 'İşletme Modları', Blocks),
    business('/user-guide', 'Kullanım Kılavuzu', BookOpenText, { always: true }),
    business('/support-tickets', 'Destek Taleplerim', LifeBuoy),
    owner('/settings', 'Sistem Ayarları', Settings, { always: true }),
  ]),
]

const ROLE_KEYS: Partial<Record<string, SidebarRole>> = {
  SalonOwner: 'owner',
  Staff: 'staff',
  SystemAdmin: 'admin',
  ResellerAdmin: 'reseller',
}

export const sidebarRole = (role: string | undefined): SidebarRole => (role && ROLE_KEYS[role]) || 'other'
