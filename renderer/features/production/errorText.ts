/*
 * Makes the functions that turn a failed production request into one text for the user. Each
 * combines a table of field labels with a wording. They try the most specific source first: the
 * server's own text, then the messages for single fields, then the title, and last the general
 * text with the caller's fallback.
 */
import { type ErrorText, readApiError, serverErrorText } from '@/utils/apiErrors'
import { filledText } from '@/utils/foreignData'

/**
 * `required` and `format` are put after a field label, so they are only the ends of sentences.
 * `invalid` stands alone.
 */
interface Wording {
  required: string
  format: string
  invalid: string
}

const TURKISH: Wording = {
  required: 'alanı zorunludur',
  format: 'alanı geçersiz format',
  invalid: 'Doğrulama hatası oluştu. Lütfen zorunlu alanları kontrol edin.',
}

/**
 * The same texts without the special Turkish letters, to match the labels of
 * `productionErrorText`.
 */
const PLAIN: Wording = {
  required: 'alani zorunludur',
  format: 'alani gecersiz format',
  invalid: 'Dogrulama hatasi olustu. Lutfen zorunlu alanlari kontrol edin.',
}

/**
 * Compared with the whole title, so any difference in spelling or punctuation makes the title
 * count as a text of its own.
 */
const UNNAMED_REFUSAL = 'One or more validation errors occurred.'

/**
 * Rejected input comes as a list of messages for each field, in English: `{ errors: { '$.name': ['… is required'] } }`.
 * The server's own text for the user wins where there is one.
 */
const fieldErrorText =
  (labels: Partial<Record<string, string>>, wording: Wording): ErrorText =>
  (error, fallback) => {
    const { text, body } = readApiError(error)
    if (text) return text
    // With the label 'Ad' for `name`, `{ '$.name': ['The name is required'] }` becomes 'Ad alanı
    // zorunludur'. Without `errors` there are no lines, and the title is tried next.
    const lines = Object.entries(body?.errors ?? {}).flatMap(([key, messages]) => {
      const name = key.replace('$.', '')
      // `hasOwn` keeps a field called, say, `constructor` from picking up what each object
      // inherits. A field without a label appears under its own name.
      const label = Object.hasOwn(labels, name) ? labels[name] : name
      // Wrapping and flattening accepts a single message as well as a list of them.
      return [messages].flat().map(message => {
        if (String(message).includes('is required')) return `${label} ${wording.required}`
        if (String(message).includes('could not be converted')) return `${label} ${wording.format}`
        return `${label}: ${message}`
      })
    })
    if (lines.length > 0) return lines.join('. ')
    if (body?.title === UNNAMED_REFUSAL) return wording.invalid
    return filledText(body?.title) ?? serverErrorText(error, fallback)
  }

export const machineErrorText = fieldErrorText(
  {
    request: 'İstek',
    name: 'Ad',
    code: 'Kod',
    description: 'Açıklama',
    location: 'Konum',
    status: 'Durum',
    hourlyRate: 'Saatlik Ücret',
    capacity: 'Kapasite',
    capacityUnit: 'Kapasite Birimi',
    lastMaintenanceDate: 'Son Bakım Tarihi',
    nextMaintenanceDate: 'Sonraki Bakım Tarihi',
    notes: 'Notlar',
    productId: 'Ürün',
    bomId: 'Reçete',
  },
  TURKISH,
)

/** Of recipes and work orders. */
export const productionErrorText = fieldErrorText(
  {
    request: 'Istek',
    name: 'Ad',
    code: 'Kod',
    description: 'Aciklama',
    location: 'Konum',
    status: 'Durum',
    hourlyRate: 'Saatlik Ucret',
    capacity: 'Kapasite',
    capacityUnit: 'Kapasite Birimi',
    lastMaintenanceDate: 'Son Bakim Tarihi',
    nextMaintenanceDate: 'Sonraki Bakim Tarihi',
    notes: 'Notlar',
    productId: 'Urun',
    bomId: 'Recete',
    unit: 'Birim',
    plannedQuantity: 'Planlanan Miktar',
    plannedStartDate: 'Baslangic Tarihi',
    plannedEndDate: 'Bitis Tarihi',
    startDate: 'Baslangic',
    endDate: 'Bitis',
  },
  PLAIN,
)

export const planErrorText = fieldErrorText(
  {
    request: 'İstek',
    name: 'Ad',
    description: 'Açıklama',
    status: 'Durum',
    notes: 'Notlar',
    productId: 'Ürün',
    bomId: 'Reçete',
    unit: 'Birim',
    plannedQuantity: 'Planlanan Miktar',
    billOfMaterialId: 'Reçete',
    planStartDate: 'Başlangıç Tarihi',
    planEndDate: 'Bitiş Tarihi',
    machineId: 'Makine',
    priority: 'Öncelik',
  },
  TURKISH,
)
