/*
 * Supplies the product approval screens with their Turkish texts: a notice for servers without
 * this feature, and error texts by error code, from which the administrators' variant is derived.
 */
import { createErrorText, forAdministrators } from '@/utils/apiErrors'

export const APPROVALS_NOT_ENABLED = {
  title: 'Ürün onayı bu sunucuda henüz etkin değil',
  text: 'Sunucu güncellemesi yayına alındığında bu ekran açılacak. Lütfen daha sonra tekrar deneyin.',
}

export const approvalLoadText = createErrorText(
  {
    TENANT_NOT_FOUND: 'Mağaza bulunamadı; liste yenilendi.',
    VALIDATION_ERROR: 'Girilen bilgiler geçersiz.',
    REASON_REQUIRED: 'Ret gerekçesi zorunludur.',
    FORBIDDEN: 'Bu işlem için yetkiniz yok.',
  },
  'server',
)

export const approvalErrorText = forAdministrators(approvalLoadText)
