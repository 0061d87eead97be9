import { printPdf } from '@/print/printPdf'
import { printRawLabel, type RawLabelOutcome } from '@/print/rawLabel'
import type { LabelPrintPayload } from '@/services/api/cargo'
import { serverErrorText } from '@/utils/apiErrors'
import { printHtml } from '@/utils/printHtml'
import { toLabelImageDataUrl, toLabelPdf } from './labelPayload'

/** The reason why a label wasn't printed, or perhaps wasn't, in the user's words. */
export class LabelFailure extends Error {}

const WINDOW_REFUSED = 'Yazdırma penceresi açılamadı (popup engellenmiş olabilir)'

/** Labels are 100 mm wide. A picture as wide as an A4 sheet would continue on a second one. */
const PICTURE_STYLE = `
  @page { margin: 0 }
  body { margin: 0 }
  img { display: block; margin: 0 auto; max-width: min(100%, 105mm); max-height: 100vh }`

/** `address` must come from `toLabelImageDataUrl`: an unchecked one could add HTML to the page. */
const picturePage = (address: string) =>
  `<!doctype html><html lang="tr"><head><meta charset="utf-8"><title>Kargo Etiketi</title><style>${PICTURE_STYLE}</style></head><body><img src="${address}" alt="Kargo Etiketi"></body></html>`

function printPicture(content: string) {
  const address = toLabelImageDataUrl(content)
  if (!address) throw new LabelFailure('Etiket gorseli gecersiz (base64 PNG bekleniyordu)')
  return printHtml(picturePage(address), { width: 420, height: 620, closes: true }) !== null
}

/** Undefined for a printed label. */
function failureText(outcome: RawLabelOutcome): string | undefined {
  switch (outcome.kind) {
    case 'printed':
      return
    case 'timeout':
      return 'Etiket gönderildi ancak yazıcıdan yanıt alınamadı. Tekrar denemeden önce etiketin basılıp basılmadığını kontrol edin.'
    case 'no-printer':
      return "Termal yazıcı bulunamadı. Lütfen Yazıcı Ayarları'ndan bir termal yazıcı tanımlayın."
    case 'printer-error':
      return serverErrorText(outcome.error, 'Yazıcı ayarları sunucudan alınamadı. Etiket gönderilmedi.')
    case 'failed':
      return outcome.refusal
        ? `Etiket gönderilmedi. ${outcome.refusal} (Yazıcı Ayarları'ndan IP/port'u kontrol edin.)`
        : 'Etiket termal yazıcıya gönderilemedi.'
  }
}

/**
 * Prints a label in the format that the server sent, whatever its template says. Throws a `LabelFailure` if it isn't
 * printed.
 */
export async function printShipmentLabel({ format, content }: LabelPrintPayload, trackingNumber: string) {
  switch (format) {
    case 'pdf-base64': {
      const pdf = toLabelPdf(content)
      if (!pdf) throw new LabelFailure('Etiket oluşturulamadı')
      if (!printPdf(pdf)) throw new LabelFailure(WINDOW_REFUSED)
      return
    }
    case 'png-base64':
      if (!printPicture(content)) throw new LabelFailure(WINDOW_REFUSED)
      return
    case 'zpl':
    case 'escpos-base64': {
      const text = failureText(
        await printRawLabel({ payload: content, isBase64: format === 'escpos-base64' }, trackingNumber),
      )
      if (text) throw new LabelFailure(text)
      return
    }
    default:
      throw new LabelFailure(`Bilinmeyen etiket formatı: ${format}`)
  }
}
