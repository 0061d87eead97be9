import type { ProductReview } from '@/services/api/customerCare'
import type { BadgeTone } from '@/ui/ToneBadge'

const WEB_ADDRESS = /:\/\/|www\.|\.(com|net|org|info|biz|co|io|shop|store|xyz|online|site|app|tr)(?![a-z0-9_])/i
const PHONE_NUMBER = /[0-9]([\s\-()./]*[0-9]){9}/

/** A link, an e-mail address or a telephone number: the server holds such a comment back. */
export const looksLikeContactInfo = (text: string) =>
  WEB_ADDRESS.test(text) || (text.includes('@') && text.includes('.')) || PHONE_NUMBER.test(text)

interface Visibility {
  label: string
  tone: BadgeTone
  hint: string
  isShown: boolean
}

/** Whether shoppers see a review; only then it counts in the product's average. */
export function productReviewVisibility({ isHidden, isApproved, comment }: ProductReview): Visibility {
  if (isHidden)
    return {
      label: 'Gizlendi',
      tone: 'gray',
      hint: 'Gizli: ürün sayfasında görünmüyor ve puan ortalamasına girmiyor.',
      isShown: false,
    }
  if (isApproved)
    return {
      label: 'Vitrinde',
      tone: 'green',
      hint: 'Vitrinde görünüyor ve ürün puan ortalamasına giriyor.',
      isShown: true,
    }
  return {
    label: 'Onay bekliyor',
    tone: 'amber',
    hint: looksLikeContactInfo(comment ?? '')
      ? 'Yorum bağlantı, e-posta ya da telefon benzeri bir içerik taşıdığı için otomatik olarak onaya alındı. Onaylarsanız vitrine çıkar.'
      : 'Yayınlanmadan önce onay isteniyor (Sistem Ayarları → Online Ürün Satışı). Onaylarsanız vitrine çıkar.',
    isShown: false,
  }
}
