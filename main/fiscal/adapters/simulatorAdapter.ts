/*
 * Talks to the virtual register over TCP, sending a JSON command and reading a JSON reply through
 * sendJson. Sales and cancellations share change, which sends the command once and builds the
 * result from the reply or from the failure. The connection test goes its own way, since it may be
 * repeated. Failures are reduced to a message and to mayHaveActed, which decides whether the
 * cashier is told to check the register before trying again.
 */
import type { FiscalReceiptResult, FiscalRegisterSetting } from '@bridge/fiscal'
import { textOf, type Untrusted, untrusted } from '../../untrusted'
import { sendRaw, TransportError } from '../transport/tcpTransport'
import { CHECK_REGISTER, type IFiscalAdapter } from './fiscalAdapter'

/** The virtual register takes one JSON object for each connection, and answers with one. */

const SIMULATOR_DEFAULT_PORT = 4000

interface Reply {
  status: string
  message: string
  serial: string
  firmware: string
  receiptNo: string
  fiscalNo: string
  cancelledReceiptNo: string
}

const status = 'IMPLEMENTED'

export const simulatorAdapter: IFiscalAdapter = {
  status,

  async testConnection(register) {
    // A function and not a promise, so that the retry sends the command anew. If the second try
    // fails as well, its error goes to the catch below.
    const ask = () => sendJson(register, { command: 'STATUS' })
    try {
      // Retried once: asking for the status changes nothing on the register.
      const { reply, rawResponse } = await ask().catch(ask)
      const online = isOk(reply)
      return {
        online,
        adapterStatus: status,
        message: online ? 'Sanal yazar kasa çevrimiçi.' : 'Sanal yazar kasa beklenmeyen durum döndürdü.',
        errorMessage: online ? undefined : 'Beklenmeyen durum.',
        deviceSerial: textOf(reply.serial),
        firmware: textOf(reply.firmware),
        rawResponse,
      }
    } catch (error) {
      const { message } = readFailure(error)
      const text = `Sanal yazar kasaya bağlanılamadı: ${message}`
      return { online: false, adapterStatus: status, message: text, errorMessage: message }
    }
  },

  // NAKIT and a discount of 0 stand in for absent values. The items are rebuilt field by field, so
  // other properties they may have are not sent.
  issueSaleReceipt: (register, { amount, paymentMethod = 'NAKIT', items }) =>
    change(
      register,
      {
        command: 'SALE',
        totalAmount: amount,
        paymentMethod,
        items: items.map(({ name, unitPrice, quantity, vatRate, discountAmount = 0 }) => ({
          name,
          unitPrice,
          quantity,
          vatRate,
          discountAmount,
        })),
      },
      {
        done: 'Mali fiş kesildi (simülatör).',
        refused: 'Simülatör fiş işlemini reddetti.',
        failed: 'Simülatör fiş kesme hatası: ',
      },
      ({ receiptNo, fiscalNo }) => ({ receiptNumber: textOf(receiptNo), fiscalNo: textOf(fiscalNo) }),
    ),

  // The number the register reports goes first, then the requested one. This holds for a refusal
  // too, so success tells whether the receipt was cancelled, not the presence of a number.
  cancelReceipt: (register, { receiptNumber }) =>
    change(
      register,
      { command: 'CANCEL', receiptNo: receiptNumber },
      {
        done: 'Fiş iptal edildi (simülatör).',
        refused: 'Simülatör iptal işlemini reddetti.',
        failed: 'Simülatör iptal hatası: ',
      },
      ({ cancelledReceiptNo }) => ({ receiptNumber: textOf(cancelledReceiptNo) ?? receiptNumber }),
    ),
}

/** Never retried: when only the reply was lost, the register has already printed the receipt. */
async function change(
  register: FiscalRegisterSetting,
  command: object,
  texts: { done: string; refused: string; failed: string },
  readNumbers: (reply: Untrusted<Reply>) => Partial<FiscalReceiptResult>,
): Promise<FiscalReceiptResult> {
  try {
    const { reply, rawResponse } = await sendJson(register, command)
    const success = isOk(reply)
    // The register's own text becomes the message on success, but the errorMessage on a refusal,
    // where message holds the fixed sentence.
    const ownText = textOf(reply.message)
    return {
      success,
      adapterStatus: status,
      ...readNumbers(reply),
      rawResponse,
      message: success ? (ownText ?? texts.done) : texts.refused,
      errorMessage: success ? undefined : (ownText ?? 'Cihaz reddetti.'),
    }
  } catch (error) {
    // A register that is switched off can't have printed, so its failure comes without the advice.
    // A lost reply comes with it.
    const { message, mayHaveActed } = readFailure(error)
    return {
      success: false,
      adapterStatus: status,
      message: `${texts.failed}${message}${mayHaveActed ? ` ${CHECK_REGISTER}` : ''}`,
      errorMessage: message,
    }
  }
}

async function sendJson({ ipAddress = '', port = 0 }: FiscalRegisterSetting, command: object) {
  // A missing, zero or negative port becomes 4000.
  const endpoint = { host: ipAddress.trim(), port: port > 0 ? port : SIMULATOR_DEFAULT_PORT }
  const reply = await sendRaw(Buffer.from(JSON.stringify(command)), endpoint)
  const rawResponse = reply.toString().trim()
  try {
    return { reply: untrusted<Reply>(JSON.parse(rawResponse)), rawResponse }
  } catch {
    // A reply did arrive, so the register has had the command. The true marks that it may have
    // printed.
    throw new TransportError('Cihazdan gelen yanıt JSON olarak çözümlenemedi.', true)
  }
}

/**
 * Upper and lower case both pass. A reply without a readable status is not OK and counts as a
 * refusal.
 */
const isOk = (reply: Untrusted<Reply>) => textOf(reply.status)?.toUpperCase() === 'OK'

/**
 * An error of another kind doesn't tell how far the command got, so it is treated as if the
 * register may have acted.
 */
const readFailure = (error: unknown) =>
  error instanceof TransportError ? error : { message: String(error), mayHaveActed: true }
