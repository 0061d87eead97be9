import { isRecord } from './foreignData'

// A restaurant may run several brands from one kitchen. Zones, tables, tickets and menu links then carry the brand.

export const BRAND_NAME_MAX_LENGTH = 100
const BRAND_SEPARATOR = ' · '

export interface RestoBrand {
  id: string
  name: string
  displayOrder: number
  isActive: boolean
  zoneCount: number
}

const numberOrZero = (value: unknown) => (typeof value === 'number' ? value : 0)

export function normalizeBrandList(records: readonly unknown[]): RestoBrand[] {
  return records.filter(isRecord).flatMap(record =>
    typeof record.id === 'string'
      ? {
          id: record.id,
          name: typeof record.name === 'string' ? record.name : '',
          displayOrder: numberOrZero(record.displayOrder),
          isActive: record.isActive !== false,
          zoneCount: numberOrZero(record.zoneCount),
        }
      : [],
  )
}

const trimmedBrandName = (value: unknown) => (typeof value === 'string' ? value.trim() : '')

/** The reason why a brand's name is refused, or null. */
export function validateBrandName(value: unknown): string | null {
  const name = trimmedBrandName(value)
  if (!name) return 'Marka adı zorunludur'
  return name.length > BRAND_NAME_MAX_LENGTH ? 'Marka adı en fazla 100 karakter olabilir' : null
}

/** "Burger · Bahçe" */
export function withBrandPrefix(name: string, brandName: unknown): string {
  const brand = trimmedBrandName(brandName)
  if (!brand) return name
  return name ? brand + BRAND_SEPARATOR + name : brand
}

/** The table's line on a kitchen ticket: "[Pizza] 5". */
export function ticketTableLabel(tableNo: unknown, brandName: unknown): string | undefined {
  if (typeof tableNo !== 'string') return
  const brand = trimmedBrandName(brandName)
  return brand ? `[${brand}] ${tableNo}` : tableNo
}

interface MenuAddress {
  publicSlug?: string | null
  menuUrl?: string | null
}

/** The business's public menu, or null while it has no public name. */
export function brandMenuBaseUrl({ publicSlug, menuUrl }: MenuAddress, menuSiteUrl: string): string | null {
  const slug = publicSlug?.trim()
  return slug ? menuUrl?.trim() || `${menuSiteUrl}/${slug}` : null
}

const isUuid = (text: string) => /^[\da-f]{8}(-[\da-f]{4}){3}-[\da-f]{12}$/i.test(text)

/** The address of one brand's menu; "" without a menu address or a valid brand id. */
export function withBrandMenuParam(menuUrl: string | null | undefined, brandId: string): string {
  const address = menuUrl?.trim()
  if (!address || !isUuid(brandId)) return ''
  const [, page = '', fragment = ''] = /^([^#]*)(.*)$/s.exec(address) ?? []
  const joint = page.includes('?') ? (/[?&]$/.test(page) ? '' : '&') : '?'
  return `${page}${joint}marka=${brandId}${fragment}`
}
