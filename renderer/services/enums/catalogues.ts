/**
 * Defines the media types of a catalogue and the visual templates it can use. Each template pairs
 * a stable key with Turkish texts and two sample colours, and the default is read from the list
 * instead of being written out again. The list is a constant tuple, so its keys are literal types
 * and its first entry is known to exist.
 */
export enum CatalogMediaType {
  Picture = 0,
  Video = 1,
}

/** How a catalogue looks to its readers, on the web and on paper. The first one is the default. */
export const CATALOG_TEMPLATES = [
  {
    key: 'modern-grid',
    label: 'Modern Grid',
    description: 'Temiz ürün ızgarası · bol boşluk, sans-serif',
    colors: ['#6366f1', '#0f172a'],
  },
  {
    key: 'elegant-portfolio',
    label: 'Zarif Portfolyo',
    description: 'Tam ekran hero görseller · serif başlıklar',
    colors: ['#b45309', '#1c1917'],
  },
  {
    key: 'minimal-swiss',
    label: 'Minimal Swiss',
    description: 'Tipografik · katı ızgara, ince çizgiler',
    colors: ['#0a0a0a', '#e5e5e5'],
  },
  {
    key: 'bold-color',
    label: 'Cesur Renk',
    description: 'Büyük renk blokları · yüksek kontrast',
    colors: ['#f43f5e', '#fb923c'],
  },
  {
    key: 'luxe-dark',
    label: 'Lüks Koyu',
    description: 'Koyu zemin · altın vurgular, premium',
    colors: ['#d4af37', '#0b0b0b'],
  },
  { key: 'magazine', label: 'Dergi', description: 'Editoryal iki sütun · drop cap', colors: ['#0891b2', '#0c4a6e'] },
  {
    key: 'technical-spec',
    label: 'Teknik Föy',
    description: 'Teknik özellik tabloları öne çıkar',
    colors: ['#334155', '#0f172a'],
  },
  {
    key: 'showcase-hero',
    label: 'Vitrin Hero',
    description: 'Sayfa başına tek ürün · tam ekran',
    colors: ['#16a34a', '#14532d'],
  },
  {
    key: 'compact-list',
    label: 'Kompakt Liste',
    description: 'Yoğun · ekran başına çok ürün',
    colors: ['#475569', '#94a3b8'],
  },
  {
    key: 'gallery-masonry',
    label: 'Galeri Masonry',
    description: 'Görsel odaklı masonry dizilim',
    colors: ['#7c3aed', '#c026d3'],
  },
] as const

/**
 * Follows the order of the list: it is 'modern-grid' now, and putting another template first would
 * change the default without an edit here.
 */
export const DEFAULT_CATALOG_TEMPLATE = CATALOG_TEMPLATES[0].key
