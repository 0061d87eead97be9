/*
 * Lets a system administrator find stores with pending products and dishes, read those items and
 * approve or reject them. Both kinds are handled as one listing, told apart by a type in the
 * request and by their fields in the rows. The decision is written onto the product or dish
 * itself. The time of submission protects the owner's newer changes: the administrator sends back
 * what the list showed, and items submitted anew since then are passed over.
 */
import { OnlineApprovalStatus as Status } from '@/services/enums/approval'
import type { Call } from '../../call'
import { feature, get, post } from '../../feature'
import { pageOf, searchable } from '../../lists'
import { type Tenant, tenants } from '../../people'
import { Refusal } from '../../refusal'
import { type DemoMenuItem, menuCategories, menuItems } from '../menu/menu'
import { globalCategories } from '../products/globalCatalog'
import { reviewed } from '../products/onlineApproval'
import { type DemoProduct, products } from '../products/products'
import { addressOf } from '../shell/files'

/**
 * The keys are the type names used in requests, and ItemType follows from them. A further type
 * also needs its own branch in listings, which takes everything but "product" for a dish.
 */
const TABLES = { product: products, menu_item: menuItems }
type ItemType = keyof typeof TABLES

const isType = (text: string): text is ItemType => text in TABLES

function typeOf(text: string): ItemType {
  if (isType(text)) return text
  throw new Refusal(400, 'Kalem türü geçersiz.', 'VALIDATION_ERROR')
}

/** Words that mark an item for a closer look. They decide nothing. */
const RISKY_WORDS: Record<string, RegExp> = {
  alkol: /alkol|likor|sarap|raki\b/,
  nargile: /nargile|tutun|sigara/,
  health_claim: /kanser|sifa|zayiflat/,
  bicak: /bicak|caki\b/,
  replika: /replika|a kalite/,
}

/**
 * The patterns are in lower case without Turkish letters, so the text must go through searchable
 * first. They have no g flag, with which test would remember its position from one item to the
 * next.
 */
const riskFlagsOf = (text: string) =>
  Object.entries(RISKY_WORDS).flatMap(([flag, words]) => (words.test(searchable(text)) ? [flag] : []))

type Listing = DemoProduct | DemoMenuItem

/**
 * Inactive products are left out, but dishes are listed whether active or not, so a dish can be
 * reviewed before it is switched on.
 */
const listings = (tenant: Tenant, type: ItemType): Listing[] =>
  type === 'product' ? products(tenant).all.filter(({ isActive }) => isActive) : menuItems(tenant).all

const waiting = (tenant: Tenant, type: ItemType) =>
  listings(tenant, type).filter(({ onlineApprovalStatus }) => onlineApprovalStatus === Status.Pending)

/**
 * Only products have a salePrice, which is what tells the two row types apart. Product categories
 * come from the catalog of the whole service, dish categories from the tenant's own menu. Empty
 * picture slots of a dish drop out of the list.
 */
const contentOf = (call: Call, tenant: Tenant, item: Listing) =>
  'salePrice' in item
    ? {
        price: item.salePrice,
        categoryName: globalCategories(call.service).find(item.categoryId)?.name ?? null,
        imageUrls: item.images.map(image => addressOf(call, image)),
        brand: item.brand,
        detailText: item.detailHtml,
      }
    : {
        price: item.price,
        categoryName: menuCategories(tenant).find(item.categoryId)?.name ?? null,
        imageUrls: [item.imageUrl, item.imageUrl2].flatMap(image => (image ? addressOf(call, image) : [])),
      }

/**
 * The risk flags are worked out on each read from the current name and description, so an edit by
 * the owner shows at once.
 */
const viewOf = (call: Call, tenant: Tenant, itemType: ItemType, item: Listing) => ({
  ...contentOf(call, tenant, item),
  itemType,
  itemId: item.id,
  name: item.name,
  description: item.description,
  status: item.onlineApprovalStatus,
  submittedAt: item.onlineSubmittedAt,
  reviewedAt: item.onlineReviewedAt,
  reason: item.onlineApprovalReason || null,
  isNew: item.isNewListing,
  riskFlags: riskFlagsOf(`${item.name} ${item.description}`),
})

function listStores({ service, query }: Call) {
  const search = searchable(query.get('q') ?? '').trim()
  // Without a search, only stores with something pending are listed; a search also finds stores
  // with nothing to review. The oldest submission comes first. The "9" stands in for a missing
  // time and sorts after any ISO time of this millennium, so those stores come last.
  const stores = tenants(service)
    .all.filter(({ isOnlineSalesEnabled }) => isOnlineSalesEnabled)
    .map(tenant => {
      const [ownProducts, ownDishes] = [waiting(tenant, 'product'), waiting(tenant, 'menu_item')]
      // Items without a submission time drop out here, though they still count as pending.
      const submitted = [...ownProducts, ...ownDishes].flatMap(({ onlineSubmittedAt }) => onlineSubmittedAt ?? [])
      return {
        tenantId: tenant.id,
        tenantName: tenant.name,
        slug: tenant.slug,
        pendingProductCount: ownProducts.length,
        pendingMenuItemCount: ownDishes.length,
        oldestSubmittedAt: submitted.sort()[0] ?? null,
        ecommerceOpen: true,
        menuOrderingOpen: menuItems(tenant).all.length > 0,
      }
    })
    .filter(({ tenantName, slug, pendingProductCount, pendingMenuItemCount }) =>
      search ? searchable(`${tenantName} ${slug}`).includes(search) : pendingProductCount + pendingMenuItemCount > 0,
    )
    .sort((a, b) => (a.oldestSubmittedAt ?? '9').localeCompare(b.oldestSubmittedAt ?? '9'))
  return pageOf(stores, query)
}

const STATUSES: Partial<Record<string, Status>> = {
  pending: Status.Pending,
  approved: Status.Approved,
  rejected: Status.Rejected,
}

function listItems(call: Call, tenantId: string) {
  const { service, query } = call
  const tenant = tenants(service).get(tenantId)
  const type = typeOf(query.get('type') ?? 'product')
  const search = searchable(query.get('q') ?? '').trim()
  // A missing submission time sorts as empty text, so such items come first here, unlike in the
  // list of stores.
  const found = listings(tenant, type)
    .filter(item => item.onlineApprovalStatus === STATUSES[query.get('status') ?? 'pending'])
    .filter(({ name }) => searchable(name).includes(search))
    .sort((a, b) => (a.onlineSubmittedAt ?? '').localeCompare(b.onlineSubmittedAt ?? ''))
  const page = pageOf(found, query)
  // Only the rows of this page are turned into views. The snapshotAt is what approve-all expects
  // back, to leave out items submitted after the list was read.
  return {
    ...page,
    items: page.items.map(item => viewOf(call, tenant, type, item)),
    snapshotAt: new Date().toISOString(),
  }
}

/** Skips items that the owner has changed since the administrator's list was read. */
function decide({ service, body }: Call, tenantId: string) {
  const tenant = tenants(service).get(tenantId)
  const counts = { approved: 0, rejected: 0, skippedChanged: 0 }
  for (const decision of body.items('decisions')) {
    const rows = TABLES[typeOf(decision.text('itemType'))](tenant)
    const item = rows.get(decision.text('itemId'))
    const seen = decision.textOrNull('expectedSubmittedAt')
    // Two nulls count as unchanged. This check comes before the one for a reason, so a changed
    // item is skipped even if its rejection has no reason.
    if (seen !== item.onlineSubmittedAt) {
      counts.skippedChanged++
      continue
    }
    // Anything other than "approve" is a rejection and therefore needs a reason.
    const isApproved = decision.text('decision') === 'approve'
    const reason = decision.text('reason', '').trim()
    if (!isApproved && !reason) throw new Refusal(400, 'Ret gerekçesi zorunludur.', 'REASON_REQUIRED')
    Object.assign(item, isApproved ? reviewed(Status.Approved) : reviewed(Status.Rejected, reason))
    counts[isApproved ? 'approved' : 'rejected']++
  }
  return counts
}

feature({
  for: ['SystemAdmin'],
  routes: [
    get('/admin/product-approvals/stores', listStores),
    get('/admin/product-approvals/stores/:id/items', listItems),
    post('/admin/product-approvals/stores/:id/decide', decide),
    post('/admin/product-approvals/stores/:id/approve-all', ({ service, body }, tenantId) => {
      const snapshotAt = body.text('snapshotAt')
      // Times are compared as text, which for ISO times of one format is also their order in time.
      // Items without a time are approved too.
      const seen = waiting(tenants(service).get(tenantId), typeOf(body.text('type'))).filter(
        ({ onlineSubmittedAt }) => !onlineSubmittedAt || onlineSubmittedAt <= snapshotAt,
      )
      for (const item of seen) Object.assign(item, reviewed(Status.Approved))
      return { approved: seen.length }
    }),
    // Empty, because the client has a checklist of its own.
    get('/admin/product-approvals/checklist', () => []),
  ],
})
