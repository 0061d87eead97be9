/*
 * Runs a printer test on request and tells the user in a toast how it ended. The routes are
 * considered in a fixed order: the desktop host, then the print agent if an address is set, then
 * the server, which is asked for network printers only. Whatever the route, its answer is reduced
 * to a TestOutcome, so the wording of the toast is settled in one place. A page printed by this
 * computer is also recorded as a local print success, while one printed by the server is not. A
 * rejected call ends as an error toast and does not reach the caller.
 */
import { escPosEncodingFields } from '@bridge/escposEncoding'
import { CONNECTION_BLUETOOTH, CONNECTION_NETWORK } from '@bridge/printing'
import toast from 'react-hot-toast'
import { isPrintTimeout, postToPrintAgent, printAgentTarget } from '@/print/agent'
import { hasPrinterTarget, printerTarget } from '@/print/choosePrinter'
import { getPrintAgentUrl } from '@/print/localSettings'
import { recordLocalPrintSuccess } from '@/print/station/mode'
import { type PrinterSetting, printerSettingsApi } from '@/services/api/printers'
import { createErrorText, showApiErrorToast } from '@/utils/apiErrors'

/** A short test page, or a line for each character set. */
type PrinterTestKind = 'connection' | 'charset'

/**
 * Without a text the toast falls back to a general wording, and without a duration to the default
 * of the toast library.
 */
type TestOutcome =
  | { kind: 'printed'; by: 'thisComputer' | 'server' }
  /** The test page may have been printed all the same. */
  | { kind: 'noAnswer' }
  /** The printer has no character set that could be tested. */
  | { kind: 'notApplicable'; text?: string }
  | { kind: 'failed'; text?: string; duration?: number }

const AGENT_TIMEOUT_MS = 15_000
const LONG_MS = 5000

export const AGENT_WANTS_TOKEN = 'Print Agent token istiyor. Yukaridaki "Agent Token" alanini doldurun.'
const OLD_AGENT =
  'Print Agent eski sürüm: normal test fişi basıldı. Türkçe karakter testi ve karakter seti desteği için restoran bilgisayarındaki print-agent dosyasını güncelleyin.'
const NO_USB_HERE = 'USB yazici testi icin masaustu uygulamasini kullanin veya Print Agent adresini tanimlayin.'
const NO_BLUETOOTH =
  'Bluetooth yazicilar test edilemez. Yaziciyi isletim sistemine kurup "USB / Sistem Yazicisi" olarak tanimlayin.'
const NOT_APPLICABLE =
  'Bu yazıcı işletim sistemi sürücüsüyle basıyor; Türkçe karakterleri sürücü doğru basar. Karakter Seti ayarı yalnız ağ yazıcısı ve Ham ESC/POS için geçerlidir.'

/**
 * Applies only to calls that reject; answers from host and agent carry their own text or get one
 * in tell.
 */
const serverRefusalText = createErrorText({
  CLIENT_SIDE_PRINTER:
    "Bu yazici istemci cihaza baglidir. Test icin masaustu uygulamasini veya Print Agent'i kullanin.",
  MISSING_IP: 'Ag yazicisi icin IP adresi tanimli degil. Yaziciyi duzenleyip IP girin.',
})

/** Null without a host that can test. */
async function testByHost(printer: PrinterSetting, kind: PrinterTestKind): Promise<TestOutcome | null> {
  // The empty object stands in for a missing bridge. A browser, or a host that lacks just the
  // wanted function, thus gives null, and testPrinter goes on to the next route.
  const { printerTest, printerCharsetTest } = window.desktopBridge ?? {}
  const test = kind === 'charset' ? printerCharsetTest : printerTest
  if (!test) return null
  const encoding = kind === 'charset' ? escPosEncodingFields(printer) : {}
  const result = await test({ ...printerTarget(printer).config, ...encoding })
  if (result.success) return { kind: 'printed', by: 'thisComputer' }
  // A timeout also comes with success false, so it must be told apart before the general failure
  // below.
  if (result.timedOut) return { kind: 'noAnswer' }
  // The host's error text is dropped here, so the toast shows NOT_APPLICABLE. The agent route
  // passes its own text on instead.
  if (kind === 'charset' && result.notApplicable) return { kind: 'notApplicable' }
  return { kind: 'failed', text: result.error }
}

async function testByAgent(agentUrl: string, printer: PrinterSetting, kind: PrinterTestKind): Promise<TestOutcome> {
  const charset = kind === 'charset' ? { charsetTest: true, ...escPosEncodingFields(printer) } : {}
  const job = { ...printAgentTarget(printer), ...charset }
  const reply = await postToPrintAgent(agentUrl, '/test', AGENT_TIMEOUT_MS, job)
  if (reply === 'timeout') return { kind: 'noAnswer' }
  if (reply === 'network') return { kind: 'failed', text: "Print Agent'a baglanilamadi" }

  const { status, body = {} } = reply
  // Only a string may be shown; an error of another type counts as no text.
  const text = typeof body.error === 'string' ? body.error : undefined
  if (status === 401) return { kind: 'failed', text: AGENT_WANTS_TOKEN, duration: LONG_MS }
  if (isPrintTimeout(reply)) return { kind: 'noAnswer' }
  if (kind === 'charset' && body.errorCode === 'CHARSET_TEST_NOT_APPLICABLE') return { kind: 'notApplicable', text }
  // Nothing short of an explicit true counts as printed, so an empty or unexpected body ends as a
  // failure.
  if (body.success !== true) return { kind: 'failed', text }
  // An agent that knows the character set test confirms it in its answer. { success: true } alone
  // means that the plain page came out: the outcome is failed although paper was printed, and so
  // no local success is recorded.
  if (kind === 'charset' && body.charsetTest !== true) return { kind: 'failed', text: OLD_AGENT, duration: 8000 }
  return { kind: 'printed', by: 'thisComputer' }
}

/** Tests only the route that this computer's prints take. Rejects if the server refuses. */
async function testPrinter(printer: PrinterSetting, kind: PrinterTestKind): Promise<TestOutcome> {
  const byHost = await testByHost(printer, kind)
  // Any outcome of the host is final, even a failure. Trying another route after a timeout could
  // print the page twice.
  if (byHost) return byHost
  const agentUrl = getPrintAgentUrl()
  if (agentUrl && hasPrinterTarget(printer)) return testByAgent(agentUrl, printer, kind)
  if (printer.connectionType !== CONNECTION_NETWORK) {
    const text = printer.connectionType === CONNECTION_BLUETOOTH ? NO_BLUETOOTH : NO_USB_HERE
    return { kind: 'failed', text, duration: LONG_MS }
  }
  // The result is not read: a resolved call counts as printed, and a refusal rejects up to
  // runPrinterTest.
  await (kind === 'charset' ? printerSettingsApi.charsetTest(printer.id) : printerSettingsApi.test(printer.id))
  return { kind: 'printed', by: 'server' }
}

function tell(outcome: TestOutcome, kind: PrinterTestKind) {
  switch (outcome.kind) {
    case 'printed':
      if (kind === 'connection') return toast.success('Test sayfasi yazdirildi!')
      return toast.success(
        'Türkçe karakter testi yazdırıldı. Fişte doğru okunan satırın ayarını "Karakter Seti" alanında seçin.',
        { duration: 7000 },
      )
    case 'noAnswer':
      return toast('Yanit alinamadi — test fisinin basilip basilmadigini kontrol edin.', { icon: '🖨️', duration: 6000 })
    case 'notApplicable':
      return toast(outcome.text ?? NOT_APPLICABLE, { icon: '🔤', duration: 7000 })
    case 'failed':
      return toast.error(outcome.text ?? 'Yaziciya baglanilamadi', { duration: outcome.duration })
  }
}

/** Prints a test and shows the result. */
export async function runPrinterTest(printer: PrinterSetting, kind: PrinterTestKind) {
  try {
    const outcome = await testPrinter(printer, kind)
    // An unanswered test is not recorded even if the page came out, since only a confirmed print
    // counts.
    if (outcome.kind === 'printed' && outcome.by === 'thisComputer') recordLocalPrintSuccess()
    tell(outcome, kind)
  } catch (error) {
    showApiErrorToast(error, 'Yaziciya baglanilamadi. Yazicinin acik ve eriselebilir oldugundan emin olun.', {
      errorText: serverRefusalText,
      duration: LONG_MS,
    })
  }
}
