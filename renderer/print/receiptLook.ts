import type { ReceiptFont } from '@bridge/receiptPage'
import { onUserLeft, useAuthStore } from '@/services/session'
import { printHtml } from '@/utils/printHtml'
import {
  firstReceiptTitle,
  receiptTitleForTenant,
  type TenantReceiptTitle,
  tenantReceiptTitle,
} from '@/utils/receiptTitles'
import type { PrintDocument } from './documents'
import { buildReceiptHtml } from './receiptHtml'

// The look of receipts that the business chose. The order alarm and the settings screen set it.

let font: ReceiptFont = {}
let headerTitle: TenantReceiptTitle | null = null

export function setReceiptFontStyle(chosen: ReceiptFont | null) {
  font = chosen ?? {}
}

export function setReceiptHeaderTitle(title: unknown, tenantId: unknown) {
  headerTitle = tenantReceiptTitle(title, tenantId)
}

onUserLeft(() => {
  font = {}
  headerTitle = null
})

/** Sent with each document, for the pages that the host formats. */
export const receiptFont = () => font

/** The heading of a receipt. */
export const resolveReceiptStoreName = (fallback?: string) =>
  firstReceiptTitle(receiptTitleForTenant(headerTitle, useAuthStore.getState().tenant?.id), fallback) ?? undefined

export const receiptPage = (document: PrintDocument, paperWidthMm: number) =>
  buildReceiptHtml(document, paperWidthMm, font)

/** False when the window was refused. */
export const openReceiptPrintWindow = (document: PrintDocument, paperWidthMm: number): boolean =>
  printHtml(receiptPage(document, paperWidthMm), { width: 400, height: 600, closes: true }) !== null
