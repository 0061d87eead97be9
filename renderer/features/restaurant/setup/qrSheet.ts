/*
 * Builds a printable page with a QR code card for each table and sends it to print.
 * `printTableQrSheet` drops the tables that aren't in use and hands the rest to
 * `buildTableQrSheet`, which returns the page as one HTML string. Each code holds the menu address
 * with the table's id, so renaming a table leaves its printed code valid.
 */
import toast from 'react-hot-toast'
import type { RestoTable, RestoZone } from '@/services/api/restoTables'
import { qrSvg } from '@/ui/qrPicture'
import { MENU_SITE_URL } from '@/utils/build'
import { printHtml } from '@/utils/printHtml'
import { escapeHtml } from '@/utils/text'
import { isInUse } from '../floor'
import { tableZoneLabel } from './floorPlan'

export const MISSING_PUBLIC_LINK_MESSAGE =
  'Önce Sistem Ayarları > Online Randevu bölümünden işletme linkinizi oluşturun'

export const TABLE_QR_HINT = "QR'ı okutun · menüyü görün · garson çağırın"

/** Address of the menu for a table's guests. The site finds the brand by the table's zone. */
export const buildTableQrUrl = (publicSlug: string, tableId: string) => `${MENU_SITE_URL}/${publicSlug}?masa=${tableId}`

/** "Bahçe 1 / VIP" as "Bahçe-1-VIP" */
export const safeFileName = (name: string) => name.replace(/[^\wçğıöşüÇĞİÖŞÜ-]+/g, '-')

/**
 * Two cards fit side by side: A4 is 210mm wide, less 20mm of page margins leaves 190mm, and 88 + 6
 * + 88 = 182mm. `border-box` keeps padding and border within the 88mm, and `break-inside` keeps a
 * card from being split across pages.
 */
const STYLE = `
  @page { size: A4; margin: 10mm }
  body { font-family: system-ui, sans-serif; margin: 4mm; display: flex; flex-wrap: wrap; justify-content: center; gap: 6mm }
  @media print { body { margin: 0 } }
  section { box-sizing: border-box; width: 88mm; padding: 6mm 4mm; border: 1px dashed #9ca3af; border-radius: 4mm; text-align: center; break-inside: avoid }
  p { margin: 0; font-size: 11px }
  .zone { color: #6b7280; letter-spacing: 0.5px; text-transform: uppercase }
  h1 { margin: 1mm 0 3mm; font-size: 20px }
  svg { display: block; width: 42mm; height: 42mm; margin: 0 auto 3mm }`

interface TableQrSheet {
  tables: readonly RestoTable[]
  zones: readonly RestoZone[]
  publicSlug: string
}

/**
 * Labels and names are typed by people, so they are escaped before they go into the markup. The
 * picture from `qrSvg` is markup itself and must go in as it is.
 */
export function buildTableQrSheet({ tables, zones, publicSlug }: TableQrSheet): string {
  const cards = tables.map(
    table => `<section><p class="zone">${escapeHtml(tableZoneLabel(table, zones))}</p><h1>${escapeHtml(table.name)}</h1>
${qrSvg(buildTableQrUrl(publicSlug, table.id))}<p>${TABLE_QR_HINT}</p></section>`,
  )
  return `<!doctype html><html lang="tr"><head><meta charset="utf-8"><title>Masa QR Kodları</title><style>${STYLE}
</style></head><body>${cards.join('')}</body></html>`
}

/** One card for each table in use, to cut out and put on it. */
export function printTableQrSheet({ tables, ...sheet }: TableQrSheet) {
  // Filtered before printing, so that without a table in use the user gets a message instead of a
  // blank page.
  const inUse = tables.filter(isInUse)
  if (inUse.length === 0) toast.error('Yazdırılacak aktif masa bulunamadı')
  else if (!printHtml(buildTableQrSheet({ tables: inUse, ...sheet }), { width: 900, height: 700 }))
    toast.error('Yazdırma penceresi açılamadı (popup engellenmiş olabilir)')
}
