import { POLICY_BLOCKED_PREFIX } from '@bridge/printing'
import toast from 'react-hot-toast'
import type { PrinterSetting } from '@/services/api/printers'
import { isOlderThan } from '@/utils/polling'
import type { DispatchOutcome } from './nextStep'

/**
 * Outcome of an automatic print. "skipped": another computer prints it, or the printer is set not to print by itself.
 * "printer-error": the list of printers couldn't be loaded. "timeout": it may be on paper.
 */
export type PrintOutcome = DispatchOutcome | 'skipped' | 'no-printer' | 'printer-error'

const QUIET_OUTCOMES: readonly PrintOutcome[] = ['printed', 'elsewhere', 'window-opened', 'skipped']
/** True when the document certainly isn't on paper but should be: printing again is safe. */
export const isRetryablePrintOutcome = (outcome: PrintOutcome) =>
  outcome !== 'timeout' && !QUIET_OUTCOMES.includes(outcome)

const PRINT_KIND_LABELS = { kitchen: 'Mutfak fişi', receipt: 'Fiş', courier: 'Kurye fişi' }
type PrintKind = keyof typeof PRINT_KIND_LABELS

const SETUP_REPEAT_MS = 30_000
const REPEAT_MS = 5 * 60_000
/** For this long, failed prints aren't reported: the toast about the refused address has explained them. */
const POLICY_SILENCE_MS = 15_000

interface PrintToastTimes {
  duration?: number
  repeatAfterMs?: number
}

const shownAt = new Map<string, number>()

/** Shows a toast, unless the same one was shown a short time ago. */
export function showPrintToast(
  key: string,
  text: string,
  { duration = 3000, repeatAfterMs = REPEAT_MS }: PrintToastTimes = {},
) {
  if (!isOlderThan(repeatAfterMs, shownAt.get(key) ?? 0)) return
  shownAt.set(key, Date.now())
  toast(text, { icon: '🖨️', duration })
}

let policyRefusedAt = Number.NEGATIVE_INFINITY

export function notifyPrinterPolicyBlocked({ id, name }: PrinterSetting, refusal: string | undefined) {
  policyRefusedAt = Date.now()
  const reason = refusal?.replace(POLICY_BLOCKED_PREFIX, '').trim() || 'bu adres/port kullanılamaz.'
  const printer = name.trim() && `"${name.trim()}" `
  showPrintToast(
    `policy-blocked-${id}`,
    `Yazıcı ayarı güvenlik kuralına takıldı: ${printer}${reason} Fiş başka bir yazıcıya gönderilmedi — Yazıcı Ayarları'ndan IP/port'u düzeltin.`,
    { duration: 10_000, repeatAfterMs: SETUP_REPEAT_MS },
  )
}

/** Without this notice a dead printer would stay unnoticed, because another one prints its documents. */
export const notifyPrintedElsewhere = ({ id, name }: PrinterSetting) =>
  showPrintToast(
    `printed-elsewhere-${id}`,
    `"${name.trim()}" yazıcısına ulaşılamadı. Fiş bu bilgisayarın varsayılan yazıcısından çıktı.`,
    { duration: 10_000, repeatAfterMs: SETUP_REPEAT_MS },
  )

const SETUP_PROBLEMS = {
  'no-printer': {
    log: 'uygun/aktif yazıcı bulunamadı',
    text: "uygun yazıcı yok. Yazıcı Ayarları'ndan bir yazıcı ekleyin (Amaç: Fiş) veya mevcut yazıcıyı etkinleştirin.",
  },
  'printer-error': {
    log: 'yazıcı listesi alınamadı',
    text: 'yazıcı ayarları sunucudan alınamadı (bağlantı sorunu). İnternet/sunucu bağlantısını kontrol edin.',
  },
}

interface Printed {
  /** Id of an order whose document is retried automatically. Its failures are reported only once in a while. */
  retriedId?: string
  /** Set when only one printer's part of the order is concerned. */
  printerName?: string
}

/** Reports a failed print to the user. */
export function notifyPrintOutcome(
  outcome: PrintOutcome,
  kind: PrintKind,
  { retriedId = '', printerName }: Printed = {},
) {
  if (QUIET_OUTCOMES.includes(outcome)) return
  // Failures without retries are all reported: two tickets may be lost a minute apart, even of the same check.
  const repeatAfterMs = retriedId ? REPEAT_MS : 0
  const label = (printerName ? `${printerName}: ` : '') + PRINT_KIND_LABELS[kind]
  if (outcome === 'no-printer' || outcome === 'printer-error') {
    const { log, text } = SETUP_PROBLEMS[outcome]
    console.warn(`[autoPrint] ${label} basılamadı: ${log}`)
    showPrintToast(`${outcome}-${kind}`, `${label} basılamadı: ${text}`, {
      duration: 7000,
      repeatAfterMs: SETUP_REPEAT_MS,
    })
  } else if (outcome === 'timeout') {
    showPrintToast(
      `timeout-${kind}-${retriedId}`,
      `${label} gönderildi ancak yazıcıdan yanıt alınamadı. Tekrar denemeden önce fişin basılıp basılmadığını kontrol edin.`,
      { duration: 6000, repeatAfterMs },
    )
  } else if (isOlderThan(POLICY_SILENCE_MS, policyRefusedAt)) {
    // Shown for longer, because the user has turned to other work by then.
    const duration = outcome === 'late' ? 10_000 : undefined
    showPrintToast(`failed-${kind}-${retriedId}`, `${label} yazdırılamadı, yazıcıya ulaşılamadı`, {
      duration,
      repeatAfterMs,
    })
  }
}
