/*
 * Compares a tenant's menu with the dishes that a delivery platform lists for it, and copies
 * chosen ones over. The routes start from a connection, whose menu is null if the platform doesn't
 * report it: the reads then answer that this isn't supported, and a transfer finds nothing to do.
 * Dishes are matched by name alone, since the two sides share no id. The connection also keeps the
 * platform's own state apart from what the business last learned of it.
 */
import type { MenuComparisonRow, PlatformMenuItem } from '@/services/api/courierIntegrations'
import type { CourierOrderItem } from '@/services/api/courierOrders'
import { IntegrationPlatform } from '@/services/enums/courier'
import { StoreOpenStatus } from '@/services/enums/courierFinance'
import type { PlatformSyncStatus } from '@/services/enums/marketplaces'
import { roundMoney } from '@/utils/money'
import type { Call } from '../../call'
import { dishPicture } from '../../demo/menu'
import { feature, get, post } from '../../feature'
import { searchable } from '../../lists'
import type { Tenant } from '../../people'
import { table } from '../../tables'
import { addDrawing } from '../shell/files'
import {
  addMenuItem,
  addStockCard,
  categoryNamed,
  type DemoMenuItem,
  dishNamed,
  menuCategories,
  menuItems,
} from './menu'

/**
 * existsInOurMenu is left out because it depends on the tenant's menu at the time of reading. The
 * price is required, so that differences can be calculated.
 */
type Listed = Omit<PlatformMenuItem, 'existsInOurMenu'> & { price: number }

/** An order at the platform, whether the business has fetched it or not. */
export interface PlatformOrder {
  id: string
  customerName: string
  /** Mostly masked, or empty. */
  customerPhone?: string
  customerId?: string
  customerAddress?: string
  items: CourierOrderItem[]
  discountAmount?: number
}

/** The business's accounts with delivery platforms. */
export const courierConnections = table({
  platform: IntegrationPlatform.TrendyolYemek,
  platformName: '',
  displayName: '',
  isActive: true,
  isSandbox: false,
  /** The secrets for the platform by their field's key. */
  credentials: {} as Record<string, string>,
  /** Percent; 0 while it is unknown. */
  commissionRate: 0,
  defaultCourierFee: 0,
  autoAccept: false,
  autoPrint: false,
  lastSyncAt: null as string | null,
  lastSyncStatus: null as PlatformSyncStatus | null,
  lastErrorMessage: null as string | null,
  /** Last state that the platform reported to the business. */
  storeStatus: StoreOpenStatus.Unknown,
  storeStatusCheckedAt: null as string | null,
  /** The secret end of the address at which the platform reports orders. */
  webhookKey: '',
  /** The current state at the platform itself, which the business learns only by asking. */
  platformSide: { isOpen: true, orders: [] as PlatformOrder[] },
  /** Dishes that the platform shows for the business; null for a platform that doesn't report them. */
  menu: null as Listed[] | null,
})

/**
 * Used by both reads, so that clients can tell a menu that isn't reported from one that is empty.
 */
const NOT_TOLD = { supported: false, diagnostic: 'Platform menü bilgisini paylaşmıyor.' }

function readMenu({ tenant }: Call, id: string) {
  const { platformName: platform, menu } = courierConnections(tenant).get(id)
  if (!menu) return { platform, ...NOT_TOLD, items: [] }
  // Worked out on each read, so a dish counts as existing right after a transfer has added it.
  const items = menu.map(item => ({ ...item, existsInOurMenu: dishNamed(tenant, item.name) !== undefined }))
  return { platform, supported: true, items }
}

/** "Adana Kebap Dürüm" counts as similar to "Adana Kebap". */
const isSimilar = (listed: Listed, { name }: DemoMenuItem) => searchable(listed.name).startsWith(searchable(name))

function compareRow(tenant: Tenant, item: DemoMenuItem, menu: Listed[]): MenuComparisonRow {
  const exact = menu.find(listed => searchable(listed.name) === searchable(item.name))
  // The looser match is tried only when there is no exact one. Otherwise "Adana Kebap Dürüm",
  // listed first, would hide a listed "Adana Kebap".
  const match = exact ?? menu.find(listed => isSimilar(listed, item))
  // Positive when the platform is dearer: 195 there and 185 here give 10. Without a match or a
  // price of our own it is null, and priceEqual is then false, because null isn't 0.
  const priceDiff = match && item.price !== null ? roundMoney(match.price - item.price) : null
  return {
    ourName: item.name,
    category: menuCategories(tenant).find(item.categoryId)?.name,
    ourPrice: item.price,
    platformName: match?.name,
    platformPrice: match?.price ?? null,
    priceEqual: priceDiff === 0,
    priceDiff,
    matchType: exact ? 'Exact' : match ? 'Similar' : 'Missing',
  }
}

function compare({ tenant }: Call, id: string) {
  const { platformName: platform, menu } = courierConnections(tenant).get(id)
  if (!menu) return { platform, ...NOT_TOLD, rows: [] }
  // A platform dish whose counterpart is inactive here is reported as PlatformOnly, unless another
  // active dish matches it.
  const ours = menuItems(tenant).all.filter(({ isActive }) => isActive)
  // This must be the test that compareRow uses, or a dish could appear both as Similar and as
  // PlatformOnly. It covers exact matches too, since a text starts with itself.
  const onlyThere = menu
    .filter(listed => !ours.some(item => isSimilar(listed, item)))
    .map(
      ({ name, price }): MenuComparisonRow => ({
        ourPrice: null,
        platformName: name,
        platformPrice: price,
        priceEqual: false,
        priceDiff: null,
        matchType: 'PlatformOnly',
      }),
    )
  return { platform, supported: true, rows: [...ours.map(item => compareRow(tenant, item, menu)), ...onlyThere] }
}

function transfer({ service, tenant, body }: Call, id: string) {
  const names = body.texts('names')
  // Remembered before anything is added, so that the growth at the end gives the number of new
  // categories.
  const categoryCount = menuCategories(tenant).all.length
  // A menu that isn't reported counts as empty, so the counts all come out as 0.
  const menu = courierConnections(tenant).get(id).menu ?? []
  const chosen = menu.filter(({ name }) => names.includes(name))
  // Settled before the loop adds anything. With three listed names chosen and one of them already
  // on our menu, 2 are imported and 1 is skipped.
  const missing = chosen.filter(({ name }) => !dishNamed(tenant, name))
  for (const { name, price, description, category } of missing) {
    // An empty category goes to "Diğer" as well, which ?? would let through.
    const place = { categoryId: categoryNamed(tenant, category || 'Diğer').id }
    const item = addMenuItem(tenant, { name, price, description: description ?? '', ...place })
    addStockCard(tenant, item)
    // The picture's path contains the dish's id, so it can be drawn only after the dish has been
    // added.
    if (body.flag('importImages'))
      item.imageUrl = addDrawing(service, tenant, `menu-items/${item.id}`, dishPicture(name))
  }
  let pricesUpdated = 0
  // Goes through the platform's whole menu and not just the chosen names. Dishes added above
  // already have the platform's price, so they aren't counted as updated.
  if (body.flag('updateExistingPrices'))
    for (const { name, price } of menu) {
      // A dish of ours without a price differs from any listed number, so it gets the platform's
      // price.
      const dish = dishNamed(tenant, name)
      if (!dish || dish.price === price) continue
      dish.price = price
      pricesUpdated++
    }
  return {
    imported: missing.length,
    stockCardsCreated: missing.length,
    imagesImported: body.flag('importImages') ? missing.length : 0,
    imagesFailed: 0,
    categoriesCreated: menuCategories(tenant).all.length - categoryCount,
    pricesUpdated,
    skipped: chosen.length - missing.length,
  }
}

feature({
  module: 'courier',
  routes: [
    get('/courier/integrations/connections/:id/menu', readMenu),
    get('/courier/integrations/connections/:id/menu-comparison', compare),
    post('/courier/integrations/connections/:id/menu-import', transfer),
  ],
  seed({ restaurant }) {
    // The id is made from the name, so two dishes in one menu must not have the same name.
    const listed = (name: string, category: string, price: number, isActive = true) => ({
      externalId: searchable(name).replaceAll(' ', '-'),
      name,
      category,
      price,
      isActive,
    })
    courierConnections(restaurant).add({
      id: 'trendyol',
      platformName: 'Trendyol Yemek',
      displayName: 'Moda Şubesi',
      menu: [
        listed('Mercimek Çorbası', 'Çorbalar', 110),
        listed('Izgara Köfte', 'Izgaralar', 320),
        listed('Adana Kebap Dürüm', 'Dürümler', 290),
        listed('Tavuk Dürüm', 'Dürümler', 240),
        listed('Künefe', 'Tatlılar', 195, false),
      ],
    })
    // No menu is given, so it stays null and both reads answer with NOT_TOLD.
    courierConnections(restaurant).add({
      id: 'getir',
      platform: IntegrationPlatform.GetirYemek,
      platformName: 'Getir Yemek',
    })
    courierConnections(restaurant).add({
      id: 'migros',
      platform: IntegrationPlatform.MigrosYemek,
      platformName: 'Migros Yemek',
      isActive: false,
    })
  },
})
