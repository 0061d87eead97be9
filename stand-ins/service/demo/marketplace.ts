/*
 * Opens three businesses that sell online, gives them payout accounts in different states, and
 * fills a queue of products that wait for approval. Each seller is opened first, and the tenant
 * that comes back is what the account and product steps work on. The whole queue belongs to the
 * first seller. A business that the demo has already suspended gets an account too, so four states
 * can be seen side by side.
 */
import { PayoutAccountStatus as Account, PayoutAccountType } from '@/services/enums/store'
import { daysAgo } from '../days'
import { feature } from '../feature'
import { awaitingReview } from '../features/products/onlineApproval'
import { addProduct } from '../features/products/products'
import { addDrawing } from '../features/shell/files'
import { payoutAccounts } from '../features/store/payoutAccount'
import { openBusiness } from '../features/tenants/tenants'
import type { Tenant } from '../people'
import type { Service } from '../service'
import type { Demo } from './businesses'
import { packagePicture } from './products'

/** Businesses that sell on the marketplace and do little else here. */
export const SELLERS = {
  home: 'Lavanta Ev & Yaşam',
  books: 'Nar Kitabevi',
  nuts: 'Ada Kuruyemiş',
}

/**
 * The owner's name and phone are the same for every seller. The e-mail differs, and it serves both
 * the business and the owner's login details.
 */
const openSeller = (service: Service, name: string, email: string) =>
  openBusiness(service, {
    business: { name, city: 'İzmir', district: 'Konak', isOnlineSalesEnabled: true, contactEmail: email },
    owner: { firstName: 'Aylin', lastName: 'Er', email, phone: '0538 000 71 25', password: 'demo1234' },
  })

/**
 * The details come last and win over the defaults. Each account starts with a review 20 days ago,
 * even a pending one; the first seller overrides updatedAt with yesterday, so its change falls
 * after that review.
 */
function addAccount(tenant: Tenant, legalName: string, status: Account, details = {}) {
  payoutAccounts(tenant).add({
    accountType: PayoutAccountType.Company,
    legalName,
    iban: 'TR330006100519786457841326',
    taxNumber: '1234567890',
    taxOffice: 'Konak',
    phone: '0232 000 71 25',
    termsAcceptedVersion: '2026-04',
    termsAcceptedAt: daysAgo(60),
    createdAt: daysAgo(60),
    updatedAt: daysAgo(20),
    reviewedAt: daysAgo(20),
    status,
    ...details,
  })
}

/**
 * Seven wares in six colours make 42 products, and the three in LOOKED_AT_TWICE bring the queue to
 * 45. Removing a ware or a colour shortens the queue by several products at once.
 */
const WARES = [
  'Keten Masa Örtüsü',
  'Seramik Vazo',
  'Soya Mumu',
  'Bambu Tepsi',
  'Yün Battaniye',
  'Cam Sürahi',
  'Nakışlı Kırlent',
]
const COLORS = ['Bej', 'Lacivert', 'Zeytin', 'Kiremit', 'Gri', 'Beyaz']

/**
 * These go in before the plain wares, so they get indices 0 to 2 and the lowest prices: 89.9, 99.9
 * and 109.9.
 */
const LOOKED_AT_TWICE = [
  { name: 'Vişne Likörlü Çikolata', description: 'Alkol oranı %3. 200 g, hediye kutusunda.' },
  { name: 'Cam Nargile Seti', description: 'Dekoratif, 45 cm.' },
  {
    name: 'Lavanta Yastığı',
    description:
      'Kurutulmuş lavanta ile doldurulmuş el dikimi yastık; uyku sorununa şifa olur. Kılıfı çıkarılıp elde yıkanabilir. Dolgusu her hasatta yenilenir ve içine başka hiçbir şey katılmaz. Başucunuza koyun, çekmecelerinize yerleştirin ya da sevdiklerinize armağan edin. Kokusu altı ay sürer; tazelemek için hafifçe ovun.',
  },
]

/** More than two pages of products that wait for approval, and a few that are on sale already. */
function seedListings({ service }: Demo, tenant: Tenant) {
  const plain = WARES.flatMap(ware => COLORS.map(color => ({ name: `${ware} - ${color}`, description: 'El yapımı.' })))
  for (const [index, { name, description }] of [...LOOKED_AT_TWICE, ...plain].entries()) {
    // Indices 1, 5, 9 and so on are submitted with isNew false. The submission time is set after
    // the spread, so it replaces one that awaitingReview may return; its second argument runs from
    // 0 to 19 and then repeats.
    const product = addProduct(tenant, {
      name,
      description,
      categoryId: 'kitchen',
      salePrice: 89.9 + index * 10,
      trackStock: false,
      ...awaitingReview(tenant, { isNew: index % 4 !== 1 }),
      onlineSubmittedAt: daysAgo(5, index % 20),
    })
    // The file path contains the product's id, so the picture can only be drawn once the product
    // has been added.
    product.images = [addDrawing(service, tenant, `products/${product.id}`, packagePicture(name, index))]
  }
  // These two skip awaitingReview and carry a review date instead, which keeps them apart from the
  // queue above.
  for (const name of ['Ahşap Çerçeve', 'Örgü Sepet'])
    addProduct(tenant, {
      name,
      categoryId: 'kitchen',
      salePrice: 240,
      trackStock: false,
      onlineReviewedAt: daysAgo(30),
    })
}

feature({
  seed(demo) {
    const { service, suspended } = demo
    const home = openSeller(service, SELLERS.home, 'aylin@lavanta.test')
    const books = openSeller(service, SELLERS.books, 'aylin@nar.test')
    const nuts = openSeller(service, SELLERS.nuts, 'aylin@ada.test')
    addAccount(home, 'Lavanta Ev Tekstili Ltd. Şti.', Account.Pending, {
      updatedAt: daysAgo(1),
      sensitiveChangedAt: daysAgo(1),
    })
    addAccount(books, 'Nar Yayıncılık A.Ş.', Account.Rejected, { rejectionReason: 'Ünvan IBAN sahibiyle aynı değil.' })
    addAccount(nuts, 'Ada Kuruyemiş Gıda Ltd. Şti.', Account.Approved)
    addAccount(suspended, 'Yıldız Kırtasiye', Account.Suspended, { rejectionReason: 'Şikâyetler inceleniyor.' })
    seedListings(demo, home)
    for (const name of ['Kavrulmuş Fındık 500 g', 'Antep Fıstığı 250 g'])
      addProduct(nuts, { name, categoryId: 'food', salePrice: 320, trackStock: false })
  },
})
