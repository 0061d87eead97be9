/*
 * Maps a failed request of the customer report to a kind, a title and a message. The kind tells
 * the error box which button to offer, and the part of the report picks the title of the fallback.
 */
import { readApiError } from '@/utils/apiErrors'

type ReportPart = 'list' | 'summary' | 'profile'

interface ReportError {
  kind: 'invalidDateRange' | 'invalidPage' | 'notFound' | 'forbidden' | 'generic'
  title: string
  message: string
}

const GENERIC_TITLES = {
  list: 'Müşteri listesi yüklenemedi',
  summary: 'Müşteri özeti yüklenemedi',
  profile: 'Müşteri profili yüklenemedi',
} satisfies Record<ReportPart, string>

/** Describes why a part of the customer report is missing. Only the `generic` kind can be retried. */
export function customerReportError(error: unknown, part: ReportPart): ReportError {
  // Error codes are tested before the status, since they name the exact cause whatever status
  // comes with them.
  const { status, code } = readApiError(error)
  if (code === 'INVALID_DATE_RANGE')
    return {
      kind: 'invalidDateRange',
      title: 'Tarih aralığı geçersiz',
      message:
        'Başlangıç tarihi bitiş tarihinden sonra olamaz ve tarihler 01.01.2000 ile 31.12.2100 arasında olmalı. Tarihleri düzeltin.',
    }
  if (code === 'INVALID_PAGE')
    return {
      kind: 'invalidPage',
      title: 'Sayfa bulunamadı',
      message: 'İstenen sayfa listenin dışında. Listenin başına dönün.',
    }
  // Only the profile asks for a single order. A 404 for the list or the summary falls through to
  // the generic error, which offers a retry.
  if (status === 404 && part === 'profile')
    return {
      kind: 'notFound',
      title: 'Sipariş bulunamadı',
      message: 'Bu sipariş bulunamadı ya da seçili şubeye ait değil.',
    }
  if (status === 403)
    return {
      kind: 'forbidden',
      title: 'Bu rapora erişiminiz yok',
      message: 'Müşteri Analizi yalnız işletme sahibine açıktır.',
    }
  // Everything not matched above ends here, including a 500 without one of the two codes.
  return { kind: 'generic', title: GENERIC_TITLES[part], message: 'Bağlantınızı kontrol edip tekrar deneyin.' }
}
