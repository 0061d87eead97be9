/** A typical supplier's feed: in an old Turkish encoding, with three products that can't be imported. */
export const DEMO_FEED_URL = 'https://bayi.marmaratoptan.test/urunler.xml'

const KINDS = ['Çaydanlık', 'Şekerlik', 'Güğüm', 'Işıklı Ayna', 'Ölçü Kabı', 'Üzüm Pekmezi']
const PRODUCTS = 1200

function demoProduct(index: number) {
  const name = index === 700 ? '' : `${KINDS[index % KINDS.length]} No ${index + 1}`
  const price = index === 300 ? 'sorunuz' : (25 + (index % 90) * 1.5).toFixed(2)
  const code = index === 1100 ? '' : `MT-${10_000 + index}`
  return `<urun><kod>${code}</kod><ad><![CDATA[${name}]]></ad><barkod>${8_681_000_000_000 + index}</barkod><fiyat>${price}</fiyat><alis>${(18 + (index % 90)).toFixed(2)}</alis><stok>${index % 40}</stok><kdv>20</kdv><kategori>Ev &amp; Mutfak &gt; Sofra</kategori><marka>Özgür</marka></urun>`
}

export const demoFeed = () =>
  `<?xml version="1.0" encoding="windows-1254"?>\n<katalog>\n${Array.from({ length: PRODUCTS }, (_, index) => demoProduct(index)).join('\n')}\n</katalog>`

const TURKISH_CODES: Partial<Record<string, number>> = { Ğ: 0xd0, İ: 0xdd, Ş: 0xde, ğ: 0xf0, ı: 0xfd, ş: 0xfe }

/** The bytes of a text in windows-1254. */
export const toWindows1254 = (text: string) =>
  Uint8Array.from(text, letter => TURKISH_CODES[letter] ?? letter.charCodeAt(0))

const ENTITIES: Partial<Record<string, string>> = { amp: '&', lt: '<', gt: '>', quot: '"', apos: "'" }

const plainText = (xml: string) =>
  xml.replace(/<!\[CDATA\[(.*?)\]\]>|&(\w+);/gs, (found, data, entity) => data ?? ENTITIES[entity] ?? found).trim()

/** The elements that stand under the given path, each with the texts of its own children. */
export function readFeed(xml: string, repeatingPath: string): Map<string, string>[] {
  const element = repeatingPath.split('/').at(-1) ?? ''
  const blocks = xml.matchAll(new RegExp(`<${element}(?:\\s[^>]*)?>(.*?)</${element}>`, 'gs'))
  return Array.from(blocks, ([, content = '']) => {
    const fields = content.matchAll(/<([\w.-]+)(?:\s[^>]*)?>(.*?)<\/\1>/gs)
    return new Map(Array.from(fields, ([, name = '', value = '']) => [name, plainText(value)]))
  })
}

/** Path of the element that repeats right below the root; empty if there is none. */
export const guessRepeatingPath = (xml: string) => {
  const [, root, first] = /<([\w.-]+)[^>?]*>\s*<([\w.-]+)/.exec(xml.replace(/^<\?.*?\?>/s, '')) ?? []
  return root && first ? `${root}/${first}` : ''
}
