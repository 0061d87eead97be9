/*
 * Maps error codes to the Turkish texts shown when a maintenance write fails. Equipment, plan and
 * appointment dialogs share this one table, so a text changed here changes in all of them.
 */
import { createErrorText } from '@/utils/apiErrors'

export const maintenanceErrorText = createErrorText({
  EQUIPMENT_IN_USE: 'Ekipmana bağlı kayıtlar var; silmek yerine pasife alın.',
  INSUFFICIENT_STOCK: 'Yetersiz stok — parça miktarlarını kontrol edin.',
  RECEIPT_INVOICED: 'Fiş faturaya aktarılmış; bu işlem yapılamaz.',
  RECEIPT_NOT_DRAFT: 'Fiş taslak durumda değil; yalnızca taslaklar düzenlenebilir.',
  APPOINTMENT_NOT_EDITABLE: 'Yalnızca "Planlandı" durumundaki randevular düzenlenebilir.',
  ALREADY_INVOICED: 'Bu fiş zaten faturaya aktarılmış.',
  RECEIPT_NO_CONFLICT: 'Fiş numarası eşzamanlı başka bir kayıtla çakıştı; lütfen tekrar deneyin.',
  STAFF_NOT_FOUND: 'Seçilen personel bulunamadı.',
})
