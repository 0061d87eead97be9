/*
 * Turns the server's preview of a rename into the texts the dialog shows, and checks a typed name.
 * `renameConsequences` decides nothing about the rename itself: it maps the flags of the preview
 * to rows and notes, and leaves out whatever has nothing to tell. It is free of React, so the
 * tests call it directly.
 */
import type { TenantRenamePreview } from '@/services/api/tenants'

/** In UTF-16 units, as the server counts: some characters take two. */
const TENANT_NAME_MAX_LENGTH = 200

/**
 * Gives the message to show, or undefined for a name that may be sent.
 */
export function nameFault(name: string): string | undefined {
  if (!name) return 'İşletme adı boş olamaz.'
  if (name.length > TENANT_NAME_MAX_LENGTH) return `İşletme adı en fazla ${TENANT_NAME_MAX_LENGTH} karakter olabilir.`
}

export interface ChangedText {
  label: string
  /** The text that `now` replaces. */
  before?: string
  now: string
}

interface RenameConsequences {
  name: Omit<ChangedText, 'label'>
  links: ChangedText[]
  shortLinks?: { title: string; lines: string[] }
  notes: { tone: 'amber' | 'blue'; text: string }[]
}

/** The consequences of a new name, as the dialog shows them. */
export function renameConsequences(preview: TenantRenamePreview): RenameConsequences {
  const { nameChanged, slugChanged, previousSlug, shortCodeWillBeGenerated } = preview
  // `before` is set just if the slug changes and an old link exists. With `slugChanged` false, an
  // old link of "randevu/eski" is dropped, and the trailing `|| undefined` turns false and the
  // empty string into undefined.
  const link = (label: string, now = '', before = '') => ({ label, now, before: (slugChanged && before) || undefined })
  const notes: RenameConsequences['notes'] = []
  // The notes are independent of each other, and the order of these checks is their order in the
  // result.
  if (preview.printedQrAffected)
    notes.push({
      tone: 'amber',
      text: 'Eski linkler ve basılı masa QR kodları çalışmaya devam eder (yönlendirme kaydı tutulur), ancak yeni QR basmanız önerilir.',
    })
  if (slugChanged && !previousSlug)
    notes.push({ tone: 'blue', text: 'İşletmenin henüz public linki yoktu; kaydedince oluşturulacak.' })
  if (shortCodeWillBeGenerated) notes.push({ tone: 'blue', text: 'Kısa link kodu oluşturulacak.' })
  return {
    name: nameChanged ? { before: preview.previousName, now: preview.name } : { now: 'Aynı kalıyor' },
    links: [
      link('Randevu Linki', preview.bookingUrl, preview.previousBookingUrl),
      link('QR Menü Linki', preview.menuUrl, preview.previousMenuUrl),
    ],
    shortLinks: shortLinksOf(preview),
    notes,
  }
}

function shortLinksOf({ shortCodeWillBeGenerated, shortUrl, menuShortUrl }: TenantRenamePreview) {
  // Codes that don't exist yet can't be shown, so placeholders stand in for both links and the
  // URLs of the preview are ignored.
  if (shortCodeWillBeGenerated)
    return {
      title: 'Kısa Linkler',
      lines: ['Randevu: (kaydedince oluşturulacak)', 'QR Menü: (kaydedince oluşturulacak)'],
    }
  // `flat` removes the empty arrays. With "r/AB" and a null menu link one line remains; with
  // neither, the whole section is left out.
  const lines = [shortUrl ? `Randevu: ${shortUrl}` : [], menuShortUrl ? `QR Menü: ${menuShortUrl}` : []].flat()
  return lines.length > 0 ? { title: 'Kısa Linkler (değişmez)', lines } : undefined
}
