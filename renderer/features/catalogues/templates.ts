import { CATALOG_TEMPLATES } from '@/services/enums/catalogues'
import { CATALOG_SITE_URL } from '@/utils/build'

export const templateOf = (key: string) => CATALOG_TEMPLATES.find(template => template.key === key)

/** Shows the catalogue itself if there is a share link, otherwise sample content. */
export function catalogPreviewUrl(templateKey: string, shareUrl?: string | null): string {
  const key = encodeURIComponent(templateKey)
  if (!shareUrl) return `${CATALOG_SITE_URL}/preview/${key}?sample=1`
  return `${shareUrl}${shareUrl.includes('?') ? '&' : '?'}template=${key}`
}

/** Runs of anything but ASCII letters, digits and "_.-" become one underscore. */
export const catalogPdfName = (name: string) => `${(name || 'katalog').replace(/[^A-Za-z0-9_.-]+/g, '_')}.pdf`
