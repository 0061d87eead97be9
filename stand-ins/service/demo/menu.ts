/*
 * Holds the demo restaurant's menu as plain data, and draws a simple picture for a dish from its
 * name. Categories contain subcategories, which contain dishes, and a dish says what differs from
 * the ordinary case: a missing flag or refusal means nothing special. Dishes, products and combo
 * parts refer to each other by name instead of by id. A renamed entry therefore has to be changed
 * wherever its name is used, also in the demo orders.
 */
import type { ComboComponent, MenuItemInput } from '@/services/api/menu'

/** A dish or drink; its category and subcategory stand above it. */
export interface DemoDish extends Partial<Pick<MenuItemInput, 'price' | 'isActive' | 'showPrice'>> {
  /**
   * The demo orders look dishes up by this exact text, capitals included ("ÇAY", "AYRAN"), and
   * throw an error when the menu has no such dish.
   */
  name: string
  description?: string
  /** Quantities for one portion, by the products' names. */
  recipe?: Record<string, number>
  /** By ingredient id: true for an ingredient of the dish, false for one that can be added. */
  ingredients?: Record<string, boolean>
  /**
   * The parts of a set menu, by dish name. A part needn't be a dish of this menu: "Mevsim Salata"
   * isn't one, and the demo orders then leave its product ids undefined.
   */
  components?: Pick<ComboComponent, 'componentName' | 'quantity'>[]
  /** Why the platform's staff refused the dish; "" while it waits for their review. Undefined for an approved dish. */
  refusal?: string
  /**
   * Flags of type true are either set or left out, so a dish can't spell out false here.
   */
  hasPicture?: true
  hasNoStockCard?: true
}

/**
 * A category works the other way round from the flags of a dish: isActive can only be false, and
 * leaving it out means active.
 */
interface DemoCategory {
  name: string
  description?: string
  isActive?: false
  group: 'Sıcak Mutfak' | 'İçecekler'
  /** Dishes by subcategory; those under "" have none. */
  dishes: Record<string, DemoDish[]>
}

/**
 * Shared as a constant because the name is all that marks this subcategory. Its dishes don't show
 * it: "Levrek Izgara" is inactive, but "Günün Balığı" isn't.
 */
export const PASSIVE_SUBCATEGORY = 'Deniz Ürünleri'

/**
 * Recipe quantities are parts of a pack: 0.07 of "Türk Kahvesi 100 g" is 7 g for a cup, and 0.3 of
 * "Ayran 1 lt" is 300 ml. A price of null, as for "Günün Balığı", counts as 0 when the dish is put
 * on a demo order. Test a refusal against undefined and not for truth, since an empty text is a
 * state of its own.
 */
export const DEMO_MENU: DemoCategory[] = [
  {
    name: 'Çorbalar',
    description: 'Sabah altıdan itibaren',
    group: 'Sıcak Mutfak',
    dishes: {
      '': [
        {
          name: 'Mercimek Çorbası',
          price: 95,
          description: 'Kıtır ekmek ve limonla',
          recipe: { 'Kırmızı Mercimek 1 kg': 0.08, 'Domates Salçası 830 g': 0.02 },
          ingredients: { limon: true },
          hasPicture: true,
        },
        {
          name: 'Ezogelin Çorbası',
          price: 95,
          recipe: { 'Kırmızı Mercimek 1 kg': 0.05, 'Bulgur Pilavlık 1 kg': 0.03 },
        },
        { name: 'Tavuk Suyu Çorba', price: 105 },
        { name: 'İşkembe Çorbası', price: 140, description: 'Sarımsaklı sirkeyle', refusal: '' },
      ],
    },
  },
  {
    name: 'Izgaralar',
    description: 'Meşe kömüründe; pilav ve közlenmiş biberle gelir',
    group: 'Sıcak Mutfak',
    dishes: {
      'Et Izgaralar': [
        { name: 'Izgara Köfte', price: 320, ingredients: { kasar: false }, hasPicture: true },
        { name: 'Adana Kebap', price: 340, description: 'Acılı', hasPicture: true },
        { name: 'Urfa Kebap', price: 340, description: 'Acısız' },
        { name: 'Kuzu Pirzola', price: 585, description: 'Üç adet' },
      ],
      'Tavuk Izgaralar': [
        { name: 'Tavuk Şiş', price: 260, hasPicture: true },
        { name: 'Tavuk Kanat', price: 245.5 },
      ],
      [PASSIVE_SUBCATEGORY]: [
        { name: 'Levrek Izgara', price: 480, isActive: false },
        { name: 'Günün Balığı', price: null, description: 'Fiyatını sorunuz', showPrice: false, hasNoStockCard: true },
      ],
    },
  },
  {
    name: 'Ev Yemekleri',
    group: 'Sıcak Mutfak',
    dishes: {
      '': [
        {
          name: 'Kuru Fasulye',
          price: 180,
          recipe: { 'Kuru Fasulye 1 kg': 0.12, 'Domates Salçası 830 g': 0.03 },
          hasPicture: true,
        },
        { name: 'Pilav', price: 90, recipe: { 'Baldo Pirinç 1 kg': 0.1 } },
        { name: 'Etli Nohut', price: 210, recipe: { 'Nohut 1 kg': 0.12 } },
        { name: 'Karnıyarık', price: 220, hasPicture: true },
        {
          name: 'Mantı',
          price: 240,
          description: 'Yoğurt ve tereyağıyla',
          refusal: 'Görselde başka bir işletmenin logosu var. Kendi fotoğrafınızı yükleyin.',
        },
        { name: 'Menemen', price: 160, ingredients: { kasar: false } },
        { name: 'Ispanaklı Börek', price: 130, refusal: '', hasNoStockCard: true },
      ],
    },
  },
  {
    name: 'İÇECEKLER',
    group: 'İçecekler',
    dishes: {
      Sıcak: [
        { name: 'ÇAY', price: 25, recipe: { 'Rize Çayı 1 kg': 0.004 }, ingredients: { limon: false } },
        { name: 'TÜRK KAHVESİ', price: 80, recipe: { 'Türk Kahvesi 100 g': 0.07 }, hasPicture: true },
        { name: 'IHLAMUR', price: 60, recipe: { 'Ihlamur 40 g': 0.05 }, ingredients: { limon: true, tarcin: false } },
      ],
      Soğuk: [
        { name: 'AYRAN', price: 45, recipe: { 'Ayran 1 lt': 0.3 } },
        { name: 'ŞALGAM', price: 50, recipe: { 'Şalgam Suyu 1 lt': 0.3 } },
        { name: 'MADEN SUYU', price: 35 },
        { name: 'LİMONATA', price: 90, description: 'Naneli, ev yapımı', hasPicture: true },
      ],
    },
  },
  {
    name: 'Menüler',
    group: 'Sıcak Mutfak',
    dishes: {
      '': [
        {
          name: 'Öğle Menüsü',
          price: 390,
          description: 'Hafta içi 12.00–15.00',
          components: [
            { componentName: 'Mercimek Çorbası', quantity: 1 },
            { componentName: 'Izgara Köfte', quantity: 1 },
            { componentName: 'AYRAN', quantity: 1 },
          ],
        },
        {
          name: 'İki Kişilik Kebap',
          price: 690,
          components: [
            { componentName: 'Adana Kebap', quantity: 2 },
            { componentName: 'Mevsim Salata', quantity: 1 },
            { componentName: 'ŞALGAM', quantity: 2 },
          ],
        },
      ],
    },
  },
  {
    name: 'Kış Menüsü',
    description: 'Kasımdan marta',
    isActive: false,
    group: 'İçecekler',
    dishes: {
      '': [
        { name: 'Salep', price: 95, ingredients: { tarcin: true }, isActive: false },
        { name: 'Boza', price: 85, isActive: false },
      ],
    },
  },
]

/** A drawn plate: colour and filling tell the dishes of a list apart. */
export function dishPicture(name: string) {
  // Only the length of the name counts, so the picture is the same on each run, and names of equal
  // length share one. "Pilav" has 5 letters and gets 335; "Izgara Köfte" and "Kuru Fasulye" both
  // have 12 and get 804 % 360 = 84.
  const hue = (name.length * 67) % 360
  const pieces = Array.from({ length: 5 }, (_, index) => {
    // Five pieces at 72 degrees fill the circle, and the length turns the whole ring. For "Pilav"
    // they stand at 55, 127, 199, 271 and 343 degrees.
    const turn = index * 72 + name.length * 11
    // Each piece is drawn 48 units above the centre and then rotated about it. The hue moves on by
    // 9 a piece and wraps at 360, and the lightness climbs from 42% to 62%, so overlapping pieces
    // can be told apart.
    return `<ellipse cx="200" cy="152" rx="34" ry="20" fill="hsl(${(hue + index * 9) % 360} 55% ${42 + index * 5}%)" transform="rotate(${turn} 200 200)"/>`
  })
  // Later shapes cover earlier ones, so the order has to stay background, plate, inner plate,
  // pieces, centre. Only numbers are put into the markup and never the name, so nothing needs
  // escaping.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 400"><rect width="400" height="400" fill="hsl(${hue} 30% 82%)"/><circle cx="200" cy="200" r="150" fill="#fff"/><circle cx="200" cy="200" r="112" fill="hsl(${hue} 35% 94%)"/>${pieces.join('')}<circle cx="200" cy="200" r="22" fill="hsl(110 40% 45%)"/></svg>`
}
