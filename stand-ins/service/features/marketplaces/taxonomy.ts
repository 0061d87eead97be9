/*
 * Holds the fixed data of the simulated marketplace: a category tree, attributes for some of its
 * categories, brands and carriers. When the module loads, `index` walks the tree once and fills
 * `CATEGORIES_BY_ID`, which gives a category's name and full path without another search.
 * `SUGGESTIONS` and `ATTRIBUTES` refer to the tree by category id, so an id that changes there has
 * to change here too.
 */
import type { CategoryAttribute, MarketplaceCategoryNode } from '@/services/api/marketplaceExport'

// The marketplace's own data: categories with the attributes that they require, brands and carriers.

const leaf = (id: number, name: string, children: MarketplaceCategoryNode[] = []) => ({
  id,
  name,
  isLeaf: true,
  children,
})
/**
 * Only groups others and takes no products itself. Whether a category takes products is told by
 * `isLeaf`, not by a lack of children.
 */
const branch = (id: number, name: string, children: MarketplaceCategoryNode[]) => ({
  id,
  name,
  isLeaf: false,
  children,
})

/**
 * Ids must be unique in the whole tree, since the index is keyed by them. Each begins with that of
 * its parent: 1, 11, 112, 1121.
 */
export const MARKETPLACE_CATEGORIES: MarketplaceCategoryNode[] = [
  branch(1, 'Süpermarket', [
    branch(11, 'Gıda', [
      leaf(111, 'Bakliyat'),
      // Accepts products itself, although it has a finer category below it.
      leaf(112, 'Temel Gıda', [leaf(1121, 'Yağ & Sos')]),
    ]),
    branch(12, 'İçecek', [leaf(121, 'Çay & Kahve'), leaf(122, 'Soğuk İçecek')]),
    branch(13, 'Ev Bakım', [leaf(131, 'Deterjan'), leaf(132, 'Kağıt Ürünleri')]),
  ]),
  branch(2, 'Ev & Mobilya', [branch(21, 'Mutfak', [leaf(211, 'Sofra & Mutfak'), leaf(212, 'Saklama Kapları')])]),
  branch(3, 'Kozmetik', [branch(31, 'Kişisel Bakım', [leaf(311, 'Sabun & Şampuan'), leaf(312, 'Ağız Bakımı')])]),
  branch(4, 'Kırtasiye & Ofis', [branch(41, 'Okul', [leaf(411, 'Kalem & Silgi'), leaf(412, 'Defter')])]),
]

/** Every category with its names from the root down. */
export const CATEGORIES_BY_ID = new Map<number, { name: string; path: string }>()
/**
 * Goes down the tree and hands each path on to the children, so 1121 gets "Süpermarket > Gıda >
 * Temel Gıda > Yağ & Sos".
 */
function index(nodes: readonly MarketplaceCategoryNode[], above: string) {
  for (const { id, name, children } of nodes) {
    const path = above ? `${above} > ${name}` : name
    CATEGORIES_BY_ID.set(id, { name, path })
    index(children ?? [], path)
  }
}
// Has to come after the map and the tree, which must both exist when it runs.
index(MARKETPLACE_CATEGORIES, '')

/** The marketplace's category that fits a shared one, and whether that is beyond doubt. */
export const SUGGESTIONS: Partial<Record<string, { id: number; isSure: boolean }>> = {
  food: { id: 112, isSure: true },
  drinks: { id: 121, isSure: true },
  cleaning: { id: 131, isSure: true },
  kitchen: { id: 211, isSure: false },
  care: { id: 311, isSure: false },
  stationery: { id: 412, isSure: false },
}

/**
 * Numbers the names in sequence: `values(10, …)` with three names gives 10, 11 and 12. The starts
 * 10, 30 and 40 keep the values of different attributes apart.
 */
const values = (first: number, ...names: string[]) => names.map((name, index) => ({ id: first + index, name }))
/**
 * Optional, without free text and without choices, unless `details` says otherwise.
 */
const attribute = (
  attributeId: number,
  attributeName: string,
  details: Partial<CategoryAttribute> = {},
): CategoryAttribute => ({
  attributeId,
  attributeName,
  required: false,
  allowCustom: false,
  allowMultiple: false,
  allowedValues: [],
  ...details,
})

/**
 * Must be chosen from the list, as free text isn't allowed.
 */
const ORIGIN = attribute(1, 'Menşei', { required: true, allowedValues: values(10, 'Türkiye', 'İtalya', 'Hindistan') })
/**
 * Has no list, so it can be filled only with free text.
 */
const AMOUNT = attribute(2, 'Net Miktar', { required: true, allowCustom: true })

/**
 * Categories that aren't listed ask for nothing. `ORIGIN` and `AMOUNT` are shared objects:
 * changing one changes it for each category that uses it.
 */
const ATTRIBUTES: Partial<Record<number, CategoryAttribute[]>> = {
  112: [
    ORIGIN,
    AMOUNT,
    attribute(3, 'Saklama Koşulu', { allowCustom: true, allowedValues: values(30, 'Serin ve kuru', 'Buzdolabı') }),
    attribute(4, 'Beslenme', { allowMultiple: true, allowedValues: values(40, 'Vegan', 'Glutensiz', 'Organik') }),
    attribute(5, 'Sertifika'),
  ],
  121: [ORIGIN],
  131: [AMOUNT],
}
export const attributesOf = (categoryId: number) => ATTRIBUTES[categoryId] ?? []

/**
 * Split at the spaces, so only names of a single word fit in here; longer ones stand in the list
 * below.
 */
const OTHER_BRANDS =
  'Akçam Aydınlar Begonvil Çınaraltı Dalyan Ekinci Fidan Gökova Harman İncir Kardelen Lavanta Mercan Narin Ova'
/**
 * Ids follow the position, from 7001 for the first to 7020 for the last. A brand inserted in the
 * middle shifts the ids of those after it.
 */
export const MARKETPLACE_BRANDS = [
  'Yamaç',
  'Bolu Yayla',
  'Bolu Yayla Çiftliği',
  'Ege Bahçe',
  'Pırıl',
  ...OTHER_BRANDS.split(' '),
].map((name, index) => ({ id: 7001 + index, name }))

export const MARKETPLACE_CARRIERS = [
  { id: 10, name: 'Aras Kargo Marketplace' },
  { id: 17, name: 'Yurtiçi Kargo Marketplace' },
  { id: 19, name: 'PTT Kargo Marketplace' },
]
