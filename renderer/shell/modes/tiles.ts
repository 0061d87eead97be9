/*
 * Turns the sidebar's entries into the tile layouts of the business modes, once, when the module
 * loads. `tiles` picks entries by route and `group` by sidebar section, and both convert them with
 * `toTile`. `config` arranges the resulting lists in sections and appends the shared tiles through
 * `addTiles`. The catalogue then starts from the finished layout of the custom mode, so the
 * constants must stay in an order where each one follows those it reads.
 */
import {
  Briefcase,
  CalendarCog,
  Hotel,
  LayoutGrid,
  type LucideIcon,
  Plus,
  Sparkles,
  Store,
  UtensilsCrossed,
  Wrench,
  Zap,
} from 'lucide-react'
import { SIDEBAR, type SidebarItem, type SidebarRole } from '@/shell/app/menuEntries'
import { ROUTE_MODULE_KEYS } from '@/shell/app/routeTable'
import { BUSINESS_MODES_PATH } from '@/utils/paths'

/** The pages of each business mode, as tiles in sections. Most tiles are the sidebar's own entries. */

export interface ModeTile {
  /**
   * The page's route, which also identifies the tile: `addTiles` compares routes to avoid
   * duplicates.
   */
  to: string
  label: string
  icon: LucideIcon
  /** Empty if the tile needs no module. */
  moduleKey: string
  roles: readonly SidebarRole[]
}

export interface ModeSection {
  /**
   * Heading and merge key in one: `addTiles` puts tiles into an existing section only if the
   * titles are identical.
   */
  title: string
  tiles: readonly ModeTile[]
}

export interface ModeConfig {
  title: string
  headerIcon: LucideIcon
  sections: readonly ModeSection[]
  /** Modules that belong to the mode although none of its tiles shows them. */
  panelModuleKeys?: readonly string[]
}

/** The base layouts that a business can choose for a mode. */
export const MODE_THEMES = {
  restaurant: { label: 'Restoran', icon: UtensilsCrossed },
  beauty: { label: 'Güzellik Salonu', icon: Sparkles },
  retail: { label: 'Perakende', icon: Store },
  maintenance: { label: 'Bakım & Takip', icon: Wrench },
  hotel: { label: 'Otel', icon: Hotel },
  consulting: { label: 'Danışmanlık', icon: Briefcase },
  quick_restaurant: { label: 'Hızlı Restoran', icon: Zap },
  custom: { label: 'Özel (Boş Taban)', icon: LayoutGrid },
} satisfies Record<string, { label: string; icon: LucideIcon }>

/**
 * Derived from the themes, so a new theme without an entry in `MODE_CONFIGS` fails the type check.
 */
type ModeThemeKey = keyof typeof MODE_THEMES

/**
 * Checks own keys only, so an inherited name such as "toString" doesn't pass as a theme.
 */
export const isModeThemeKey = (key: string | null): key is ModeThemeKey =>
  key !== null && Object.hasOwn(MODE_THEMES, key)

/** The section that always comes last. */
const OTHER_SECTION_TITLE = 'Diğer'

/** Labels of tiles whose entry in the sidebar has another label. */
const TILE_LABELS: Partial<Record<string, string>> = {
  '/workflow-integration': 'Onay Süreci Ayarları',
  '/rentacar/campaigns': 'Kiralama Kampanyaları',
  '/support-tickets': 'Destek Talepleri',
}

/**
 * A route that the route table has no module for gets the empty key, which means that the tile
 * needs no module.
 */
const toTile = ({ to, label, icon, roles }: SidebarItem): ModeTile => ({
  to,
  label: TILE_LABELS[to] ?? label,
  icon,
  moduleKey: ROUTE_MODULE_KEYS.get(to) ?? '',
  roles,
})

/**
 * Only `tiles` searches this list. `group` reads the sidebar directly and so also takes entries
 * that the owner's role lacks.
 */
const OWNER_ENTRIES = SIDEBAR.flatMap(block => block.items).filter(entry => entry.roles.includes('owner'))

/**
 * Tiles follow the order of the arguments, not that of the sidebar. A route without an owner entry
 * is dropped silently, because `flatMap` flattens the empty array to nothing.
 */
const tiles = (...routes: string[]) =>
  routes.flatMap(to => OWNER_ENTRIES.find(entry => entry.to === to) ?? []).map(toTile)

/** The tiles for one section of the sidebar, without the routes in `leftOut`. */
const group = (title: string, ...leftOut: string[]) =>
  SIDEBAR.flatMap(block => (block.kind === 'section' && block.title === title ? block.items : []))
    .filter(({ to }) => !leftOut.includes(to))
    .map(toTile)

/**
 * Written out by hand instead of being looked up, so its label, module and roles don't follow the
 * sidebar.
 */
const CALENDAR_SETTINGS: ModeTile = {
  to: '/calendar-settings',
  label: 'Takvim Ayarları',
  icon: CalendarCog,
  moduleKey: 'appointments',
  roles: ['owner'],
}

/**
 * The titles passed to `group` must match the sidebar's exactly, as an unknown one yields an empty
 * list. The headings on the mode screens are set separately in `MODE_CONFIGS`: "Bakım ve Takip"
 * here appears there as "Bakım & Takip".
 */
const RESTO = group('Resto')
const PACKAGE_ORDERS = group('Paket Sipariş')
const STAFF = tiles('/staff', '/staff-accounting')
const SERVICES = tiles('/services', '/chairs', '/appointments')
const OFFERS = tiles('/campaigns', '/packages')
const CUSTOMERS = tiles('/customers')
const STOCK = group('Stok & Ürün')
const SALES = group('Satış & Sipariş')
const SUPPLIERS = tiles('/suppliers', '/quote-requests', '/product-supplier-mappings')
/**
 * The financial dashboard is left out of the standard layouts, but the catalogue lists it under
 * this same heading, so a mode can still gain it as an extra tile.
 */
const FINANCE = group('Finans İşlemleri', '/financial-dashboard')
const INVOICES = group('Faturalar')
const QUOTES = group('Teklifler')
const PRODUCTION = group('Üretim')
const MAINTENANCE = group('Bakım ve Takip')
const HOTEL = group('Otel')
const CONSULTING = group('Danışmanlık')
const OFFICE = tiles('/accounting', '/activity-logs', '/reports', '/notifications')

/** Every mode has these tiles. */
const SHELL_TILES: ModeSection = { title: OTHER_SECTION_TITLE, tiles: tiles('/settings', '/support-tickets') }

type SectionTiles = Readonly<Record<string, readonly ModeTile[]>>

/**
 * Keys keep the order in which they are written, so the order in a layout's literal is the order
 * of its sections.
 */
const toSections = (sections: SectionTiles): ModeSection[] =>
  Object.entries(sections).map(([title, entries]) => ({ title, tiles: entries }))

/**
 * Adds tiles to the sections that `additions` names, and creates missing sections. Pages that already have a tile get
 * no second one.
 */
export function addTiles(sections: readonly ModeSection[], additions: readonly ModeSection[]): ModeSection[] {
  // Covers the routes of all sections, so a page is also skipped if its tile sits under a
  // different heading.
  const known = new Set(sections.flatMap(section => section.tiles.map(({ to }) => to)))
  // A map keeps the position of a title that is set again and puts new titles at the end.
  const all = new Map(sections.map(section => [section.title, section.tiles]))
  for (const { title, tiles: entries } of additions) {
    const added = entries.filter(({ to }) => !known.has(to))
    // Without the length check, an addition whose pages are all known could create an empty
    // section. The spread builds a new array because lists such as `CUSTOMERS` are shared between
    // modes and must not change.
    if (added.length > 0) all.set(title, [...(all.get(title) ?? []), ...added])
  }
  // The comparison yields 0 for two ordinary sections, and the sort is stable, so only "Diğer"
  // moves. For example, adding "Araç Kiralama" to "Otel, Diğer" first gives "Otel, Diğer, Araç
  // Kiralama", then "Otel, Araç Kiralama, Diğer".
  return [...all]
    .map(([title, entries]) => ({ title, tiles: entries }))
    .toSorted((a, b) => Number(a.title === OTHER_SECTION_TITLE) - Number(b.title === OTHER_SECTION_TITLE))
}

/**
 * The shared tiles join "Diğer" after any tiles that the layout puts there, or create that section
 * if it has none.
 */
const config = (theme: ModeThemeKey, title: string, sections: SectionTiles): ModeConfig => ({
  title,
  headerIcon: MODE_THEMES[theme].icon,
  sections: addTiles(toSections(sections), [SHELL_TILES]),
})

/**
 * The custom layout has two further uses: `resolveModeConfig` falls back to it for an unknown
 * theme, and the catalogue is built on it, so a tile added there can also turn up as an extra in
 * other modes. The quick restaurant names "courier" as a panel module, which counts as covered and
 * therefore gets no extra tile.
 */
export const MODE_CONFIGS: Readonly<Record<ModeThemeKey, ModeConfig>> = {
  restaurant: config('restaurant', 'Restoran Modu', { Resto: RESTO, 'Paket Sipariş': PACKAGE_ORDERS }),
  beauty: config('beauty', 'Güzellik Salonu Modu', {
    'Personel & Hizmet': [...STAFF, ...SERVICES, CALENDAR_SETTINGS, ...OFFERS],
    Müşteri: CUSTOMERS,
    'Stok & Ürün': STOCK,
  }),
  retail: config('retail', 'Perakende Modu', {
    Müşteri: CUSTOMERS,
    'Personel & Hizmet': [...STAFF, ...tiles('/services', '/chairs'), ...OFFERS],
    'Stok & Ürün': STOCK,
    'Satış & Sipariş': SALES,
    Tedarikçi: SUPPLIERS,
    'Finans İşlemleri': FINANCE,
    Faturalar: INVOICES,
    Teklifler: QUOTES,
    Üretim: PRODUCTION,
    'Bakım & Takip': MAINTENANCE,
    [OTHER_SECTION_TITLE]: OFFICE,
  }),
  maintenance: config('maintenance', 'Bakım & Takip Modu', {
    'Bakım & Takip': MAINTENANCE,
    Müşteri: CUSTOMERS,
    Personel: STAFF,
    'Stok & Ürün': STOCK,
    Tedarikçi: SUPPLIERS,
    Faturalar: INVOICES,
  }),
  hotel: config('hotel', 'Otel Modu', { Otel: HOTEL, Restoran: RESTO }),
  consulting: config('consulting', 'Danışmanlık Modu', {
    Danışmanlık: CONSULTING,
    Müşteri: CUSTOMERS,
    Faturalar: INVOICES,
  }),
  quick_restaurant: {
    ...config('quick_restaurant', 'Hızlı Restoran Modu', {
      Resto: group('Resto', '/menu-discount-codes', '/restaurant-reviews', '/resto-reports', '/fiscal-register'),
      'Personel & Hizmet': STAFF,
    }),
    panelModuleKeys: ['courier'],
  },
  custom: config('custom', 'Özel Mod', {
    Otel: HOTEL,
    Resto: RESTO,
    'Paket Sipariş': PACKAGE_ORDERS,
    'Personel & Hizmet': [...STAFF, ...SERVICES, CALENDAR_SETTINGS, ...OFFERS],
    Müşteri: CUSTOMERS,
    'Stok & Ürün': STOCK,
    'Satış & Sipariş': SALES,
    Tedarikçi: SUPPLIERS,
    'Finans İşlemleri': FINANCE,
    Faturalar: INVOICES,
    Teklifler: QUOTES,
    Üretim: PRODUCTION,
    'Bakım & Takip': MAINTENANCE,
    Danışmanlık: CONSULTING,
    [OTHER_SECTION_TITLE]: OFFICE,
  }),
}

/** Every tile once, under the section that it joins when a mode has its module but no tile for it. */
export const MODE_TILE_CATALOGUE = addTiles(
  MODE_CONFIGS.custom.sections,
  toSections({
    'Finans İşlemleri': tiles('/financial-dashboard'),
    'Araç Kiralama': group('Araç Kiralama'),
    [OTHER_SECTION_TITLE]: tiles('/branch-system', '/supplier-customer-system', '/gallery', '/katalog'),
  }),
)

/** Leads the owner from the mode's screen to the choice of its modules. */
export const ADD_MODULE_TILE: ModeSection = {
  title: OTHER_SECTION_TITLE,
  tiles: [{ to: BUSINESS_MODES_PATH, label: 'Modül Ekle', icon: Plus, moduleKey: '', roles: ['owner'] }],
}
