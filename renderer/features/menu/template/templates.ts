/**
 * Holds the data behind the menu's templates: the ready-made ones, the choices for a business's
 * own design with their Turkish labels, and the defaults and presets it can start from. The lists
 * of choices serve twice, as options to show and as the source of the configuration's types. A
 * value added to one of them therefore widens the type, and normalizeCustomTemplateConfig accepts
 * it from then on.
 */
export interface MenuTemplate {
  /** As the server stores it. */
  key: string
  label: string
  description: string
  /** The colours of its tile, from the top left to the bottom right. */
  preview: readonly [string, string]
}

/**
 * menuTemplateLabel compares with this before it searches the list; the other way round, the
 * entry's longer label would be found first.
 */
export const CUSTOM_TEMPLATE_KEY = 'custom'

/** The templates of the public menu. The last one is the business's own. */
export const MENU_TEMPLATES: readonly MenuTemplate[] = [
  {
    key: 'classic',
    label: 'Klasik',
    description: 'Şık liste düzeni · resimli kartlar',
    preview: ['#d97706', '#1c1917'],
  },
  {
    key: 'elegant-dark',
    label: 'Fine Dining',
    description: 'Koyu & altın · nokta-çizgi fiyatlar, serif',
    preview: ['#caa45a', '#14110f'],
  },
  {
    key: 'modern-minimal',
    label: 'Tipografik',
    description: 'İsviçre stili · dev başlıklar, bol boşluk',
    preview: ['#0a0a0a', '#e5e5e5'],
  },
  {
    key: 'vibrant',
    label: 'Foto Galeri',
    description: 'Renkli masonry foto kart dizilimi',
    preview: ['#f43f5e', '#fb923c'],
  },
  {
    key: 'rustic',
    label: 'Rustik',
    description: 'Kraft kağıt & el yazısı · sıcak',
    preview: ['#8a5a2b', '#efe7d6'],
  },
  {
    key: 'coastal',
    label: 'Dergi (Parallax)',
    description: 'Parallax kapak + editorial düzen — meyhane',
    preview: ['#0891b2', '#0c4a6e'],
  },
  {
    key: 'bistro',
    label: 'Bistro Kartı',
    description: 'Basılı menü kartı · krem & bordo, serif',
    preview: ['#7c1d1d', '#faf6f0'],
  },
  {
    key: 'neon-night',
    label: 'Neon Gece',
    description: 'Parlayan neon kartlar — bar',
    preview: ['#d946ef', '#22d3ee'],
  },
  {
    key: 'botanical',
    label: 'Hero Bölümler',
    description: 'Tam ekran parallax hero · yeşil & cam',
    preview: ['#16a34a', '#14532d'],
  },
  {
    key: 'luxe-gold',
    label: 'Lüks Carousel',
    description: 'Yatay kayan premium kartlar · altın',
    preview: ['#d4af37', '#0b0b0b'],
  },
  {
    key: 'pocket',
    label: 'Cep Menü (Kapak & Vitrin)',
    description:
      'Kapak ekranı, öne çıkanlar şeridi, fotoğraflı ürün satırları ve porsiyon vurgusu — sıcak altın tonlu premium vitrin.',
    preview: ['#3a2e22', '#C59A6D'],
  },
  {
    key: 'special-bistro',
    label: 'Special Bistro',
    description:
      'Gri başlık, otomatik hero slider, 2 sütun fotoğraf kategori kutuları ve katlanmış-köşe fiyat rozetli ürün kartları — foto-odaklı, canlı yeşil vurgulu.',
    preview: ['#95b700', '#333333'],
  },
  {
    key: CUSTOM_TEMPLATE_KEY,
    label: 'Özel Şablon (Kendin Tasarla)',
    description: 'Renk, font, düzen ve hero ile kendi menünü tasarla',
    preview: ['#8b5cf6', '#ec4899'],
  },
]

/** A template's name within a sentence. The business's own has a longer name in the picker. */
export const menuTemplateLabel = (key: string | null | undefined) =>
  key === CUSTOM_TEMPLATE_KEY ? 'Özel Şablon' : (MENU_TEMPLATES.find(entry => entry.key === key)?.label ?? 'Klasik')

/**
 * The first of each pair is a field of the palette, and "as const" keeps it a literal so that the
 * types below can be drawn from it. A further pair makes that field required in the defaults and
 * presets, but the preview's sheet names its colours one by one and has to be extended by hand.
 */
export const CUSTOM_TEMPLATE_PALETTE_LABELS = [
  ['bg', 'Sayfa arka planı'],
  ['surface', 'Kart / yüzey'],
  ['text', 'Metin'],
  ['textMuted', 'Soluk metin'],
  ['accent', 'Vurgu (marka)'],
  ['accentText', 'Vurgu üstü metin'],
] as const
type PaletteField = (typeof CUSTOM_TEMPLATE_PALETTE_LABELS)[number][0]
/**
 * A record over the union requires all six fields, so a palette that lacks one doesn't compile.
 */
type Palette = Record<PaletteField, string>

/**
 * The values are numbers and double as the keys of the carousel's cell widths, so a further number
 * of columns needs a width there.
 */
export const GRID_COLUMNS = [
  { value: 1, label: '1' },
  { value: 2, label: '2' },
  { value: 3, label: '3' },
] as const
/**
 * The preview's sheet has a rule for each of these values, such as .mc-items--masonry; a new style
 * needs one as well.
 */
export const CATEGORY_CARD_STYLES = [
  { value: 'list', label: 'Liste' },
  { value: 'grid', label: 'Izgara' },
  { value: 'masonry', label: 'Masonry' },
  { value: 'carousel', label: 'Carousel' },
] as const
/**
 * The values are the keys of the preview's spacing table, where a new one needs its four
 * distances.
 */
export const SPACINGS = [
  { value: 'compact', label: 'Sık' },
  { value: 'comfortable', label: 'Rahat' },
  { value: 'spacious', label: 'Ferah' },
] as const
export const ANIMATIONS = [
  { value: 'none', label: 'Yok' },
  { value: 'fade', label: 'Solma (fade)' },
  { value: 'parallax', label: 'Parallax' },
  { value: 'reveal', label: 'Belirme (reveal)' },
] as const

/**
 * The union of a list's values: for GRID_COLUMNS it is 1 | 2 | 3. Without "as const" on the list
 * it would widen to number, and the constraint is readonly because such lists are.
 */
type ValueOf<Choices extends readonly { value: unknown }[]> = Choices[number]['value']

/**
 * Stored data needn't fit this type; it does after normalizeCustomTemplateConfig. The type can't
 * express everything: a colour is any string here and may be invalid while it is being edited.
 */
export interface CustomMenuTemplateConfig {
  /**
   * Reading writes 1 here, whatever version the stored data names.
   */
  version: 1
  palette: Palette
  /**
   * Plain strings rather than a union of CUSTOM_TEMPLATE_FONTS, so a name from elsewhere is
   * possible and is checked before it gets into CSS.
   */
  fonts: { heading: string; body: string }
  layout: {
    gridColumns: ValueOf<typeof GRID_COLUMNS>
    categoryCardStyle: ValueOf<typeof CATEGORY_CARD_STYLES>
    /** In pixels. */
    radius: number
    spacing: ValueOf<typeof SPACINGS>
  }
  animation: ValueOf<typeof ANIMATIONS>
  hero: {
    /**
     * Null without a picture, and also when the stored name is longer than 1024 characters.
     */
    imageObjectName: string | null
    /** The picture's address on the server. */
    imageUrl?: string | null
    /** Null stands for the business's name. */
    title: string | null
    subtitle: string | null
    /** How much the picture is darkened, from 0 to 1. */
    overlayOpacity: number
  }
  /** Ids in the order of the menu. It may lack new categories and name deleted ones. */
  categoryOrder: string[]
  /**
   * Kept as it was entered, apart from a cut at 20,000 characters. It is sanitized and scoped on
   * its way into the preview, not when it is read, so other uses have to do that themselves.
   */
  advancedCss: string
}

/**
 * One shared object that must not be changed in place, as it serves as the fallback for reading
 * and for the preview. Its colours and fonts have to be valid themselves, because a fallback isn't
 * checked again. With imageUrl absent, a clone of it differs from a configuration read from a
 * record, where that field is null.
 */
export const DEFAULT_CUSTOM_TEMPLATE_CONFIG: CustomMenuTemplateConfig = {
  version: 1,
  palette: {
    bg: '#faf7f2',
    surface: '#ffffff',
    text: '#1a1a1a',
    textMuted: '#6b6b6b',
    accent: '#c0392b',
    accentText: '#ffffff',
  },
  fonts: { heading: 'Playfair Display', body: 'Inter' },
  layout: { gridColumns: 2, categoryCardStyle: 'grid', radius: 16, spacing: 'comfortable' },
  animation: 'reveal',
  hero: { imageObjectName: null, title: null, subtitle: null, overlayOpacity: 0.4 },
  categoryOrder: [],
  advancedCss: '',
}

export interface CustomTemplatePalettePreset {
  name: string
  palette: Palette
}

/**
 * Colours go by position, in the order of CUSTOM_TEMPLATE_PALETTE_LABELS. The tuple type catches a
 * missing or a seventh colour, but not two that are swapped. In 'Elegant Dark' the fifth,
 * '#d4af37', is the accent.
 */
const preset = (name: string, ...colors: [string, string, string, string, string, string]) => {
  const [bg, surface, text, textMuted, accent, accentText] = colors
  return { name, palette: { bg, surface, text, textMuted, accent, accentText } }
}

/**
 * The first entry shares its palette object with the defaults, so a palette taken from here should
 * be copied before a field is changed.
 */
export const CUSTOM_TEMPLATE_PALETTE_PRESETS: readonly CustomTemplatePalettePreset[] = [
  { name: 'Warm Bistro', palette: DEFAULT_CUSTOM_TEMPLATE_CONFIG.palette },
  preset('Elegant Dark', '#0f0f10', '#1b1b1e', '#f5f5f5', '#a0a0a8', '#d4af37', '#14140f'),
  preset('Fresh Coastal', '#f2f8fb', '#ffffff', '#10323f', '#5a7784', '#2a9d8f', '#ffffff'),
  preset('Neon Night', '#0a0a14', '#141428', '#f0f0ff', '#8a8ab0', '#ff2d95', '#ffffff'),
  preset('Botanical', '#f5f7f0', '#ffffff', '#24331c', '#5f6f52', '#6a8f3c', '#ffffff'),
]

/**
 * A serif font added here also belongs in the preview's list of serif fonts, or its fallback will
 * be a sans-serif one. Names with other characters than letters, digits, spaces and hyphens would
 * be replaced by the default in the preview.
 */
export const CUSTOM_TEMPLATE_FONTS: readonly string[] = [
  'Inter',
  'Playfair Display',
  'Cormorant',
  'Roboto Slab',
  'Space Grotesk',
  'Bebas Neue',
  'Oswald',
  'Caveat',
  'DM Serif Display',
  'Archivo Black',
]
