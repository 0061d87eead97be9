/*
 * Translates between the stored print settings and the texts of the form. Both directions use the
 * same clamping and normalizing functions, so a record with absent or odd values opens as valid
 * fields. The comparison and the card's summary go through these translations too, and therefore
 * agree with what would be saved.
 */
import { clampReceiptFontSize, normalizeReceiptFontFamily, RECEIPT_FONT_FAMILIES } from '@bridge/receiptPage'
import { clampAlarmRingSeconds } from '@/alerts/sound/alarmState'
import type { RestoOrderSettings } from '@/services/api/restoOrderSettings'
import { firstReceiptTitle } from '@/utils/receiptTitles'
import { joined, sanitizeSingleLine } from '@/utils/text'

/** The form's values. Numbers are texts, as they are typed. */
interface RestoPrintDraft {
  ringSeconds: string
  fontSizePx: string
  fontFamily: string
  isBold: boolean
  title: string
}

/** The settings to save. Numbers that are unreadable or out of range never reach the server. */
export const toRestoPrintSettings = (draft: RestoPrintDraft) => ({
  alarmRingSeconds: clampAlarmRingSeconds(draft.ringSeconds),
  receiptFontFamily: normalizeReceiptFontFamily(draft.fontFamily),
  receiptFontSizePx: clampReceiptFontSize(draft.fontSizePx),
  receiptFontBold: draft.isBold,
  receiptHeaderTitle: sanitizeSingleLine(draft.title),
})

/**
 * Inputs need strings, so a missing title becomes an empty text; a missing bold flag counts as
 * off.
 */
export const toRestoPrintDraft = (settings: RestoOrderSettings): RestoPrintDraft => ({
  ringSeconds: String(clampAlarmRingSeconds(settings.alarmRingSeconds)),
  fontSizePx: String(clampReceiptFontSize(settings.receiptFontSizePx)),
  fontFamily: normalizeReceiptFontFamily(settings.receiptFontFamily),
  isBold: settings.receiptFontBold === true,
  title: sanitizeSingleLine(settings.receiptHeaderTitle) ?? '',
})

/**
 * Compares what would be saved, not what was typed: "17.5" equals "18". Comparing JSON works
 * because one function builds both objects, with their keys in the same order.
 */
export const isSameRestoPrint = (a: RestoPrintDraft, b: RestoPrintDraft) =>
  JSON.stringify(toRestoPrintSettings(a)) === JSON.stringify(toRestoPrintSettings(b))

/** The title of receipts while the business has set none. */
export const fallbackReceiptTitle = (settings: RestoOrderSettings, tenantName: string | undefined) =>
  sanitizeSingleLine(settings.receiptHeaderTitle)
    ? firstReceiptTitle(tenantName)
    : firstReceiptTitle(settings.effectiveReceiptHeaderTitle, tenantName)

export function restoPrintSettingsSummary(settings: RestoOrderSettings) {
  // The round trip fills in defaults, so the card names a font size even if the record has none.
  const { alarmRingSeconds, receiptFontFamily, receiptFontSizePx, receiptFontBold, receiptHeaderTitle } =
    toRestoPrintSettings(toRestoPrintDraft(settings))
  return joined(
    ' · ',
    `Zil ${alarmRingSeconds} sn`,
    `${RECEIPT_FONT_FAMILIES[receiptFontFamily].label} ${receiptFontSizePx} px`,
    receiptFontBold && 'Kalın',
    receiptHeaderTitle && `Başlık: ${receiptHeaderTitle}`,
  )
}
