// @vitest-environment happy-dom
import type { PrinterResult } from '@bridge/printing'
import { expect, test } from 'vitest'
import type { PrinterSetting } from '@/services/api/printers'
import { setPrintAgentUrl } from './localSettings'
import { pickLabelPrinter, sendRawLabel } from './rawLabel'
import { AGENT_URL, startComputer } from './testComputer'

const [KITCHEN, CASH_DESK, RECEIPT, BOTH] = [0, 1, 2, 3]

const printer = (name: string, purpose: number, details: Partial<PrinterSetting> = {}): PrinterSetting => ({
  id: name,
  name,
  purpose,
  connectionType: 0,
  ipAddress: '127.0.0.1',
  ...details,
})
const isDefault = { isDefault: true }
const usb = { connectionType: 1, ipAddress: null }

test.each([
  ['b', [printer('k', KITCHEN, isDefault), printer('r', RECEIPT), printer('b', BOTH, isDefault)]],
  ['r', [printer('c', CASH_DESK, isDefault), printer('r', RECEIPT)]],
  ['k', [printer('c', CASH_DESK), printer('k', KITCHEN, isDefault)]],
  ['c', [printer('c', CASH_DESK), printer('k', KITCHEN)]],
  ['k', [printer('r', RECEIPT, { ...isDefault, ...usb }), printer('k', KITCHEN)]],
  ['r', [printer('r', RECEIPT, usb)]],
  [undefined, [printer('r', RECEIPT, { isActive: false })]],
])('labels go to %s', (chosen, printers) => {
  expect(pickLabelPrinter(printers)?.name).toBe(chosen)
})

const answer = (body: object, status = 200) => Response.json(body, { status })
const breaksOff = () => Promise.reject(new TypeError('fetch failed'))
const refused = { success: false, policyBlocked: true, error: 'Bu adres kullanılamaz.' }

test.each<[string, () => Response | Promise<Response>, PrinterResult, object, sentByHost: number]>([
  ['prints', () => answer({ success: true }), { success: true }, { kind: 'printed' }, 0],
  ['has no answer from the printer', () => answer({}, 504), { success: true }, { kind: 'timeout' }, 0],
  ['says so itself', () => answer({ errorCode: 'OS_PRINT_TIMEOUT' }), { success: true }, { kind: 'timeout' }, 0],
  ['breaks off with the label in hand', breaksOff, { success: true }, { kind: 'timeout' }, 0],
  ['wants a token', () => answer({}, 401), { success: true }, { kind: 'printed' }, 1],
  ['fails, and so does the host', () => answer({ success: false }), { success: false }, { kind: 'failed' }, 1],
  ['fails, the host gets no answer', () => answer({}, 500), { success: false, timedOut: true }, { kind: 'timeout' }, 1],
  ['fails, the host may not', () => answer({}, 500), refused, { kind: 'failed', refusal: refused.error }, 1],
])('the agent %s', async (_, reply, hostAnswer, outcome, sentByHost) => {
  const { agent, bridge } = await startComputer()
  setPrintAgentUrl(AGENT_URL)
  const { handle } = agent
  agent.handle = request => (request.method === 'POST' ? Promise.resolve(reply()) : handle(request))
  const sent: unknown[] = []
  bridge.printerPrintRaw = async (...args) => {
    sent.push(args)
    return hostAnswer
  }
  expect(await sendRawLabel(printer('r', RECEIPT), { payload: '^XA^XZ', isBase64: false }, 'T-1')).toEqual(outcome)
  expect(sent).toHaveLength(sentByHost)
})

test('an agent that is off leaves the label to the host; a printer without an address gets none', async () => {
  const { agent, bridge } = await startComputer()
  setPrintAgentUrl(AGENT_URL)
  agent.handle = breaksOff
  const sent: unknown[] = []
  bridge.printerPrintRaw = async (...args) => {
    sent.push(args)
    return { success: true }
  }
  const label = { payload: 'QQ==', isBase64: true }
  expect(await sendRawLabel(printer('r', RECEIPT), label, 'T-1')).toEqual({ kind: 'printed' })
  expect(sent).toEqual([[{ connectionType: 0, ipAddress: '127.0.0.1', port: 9100, paperWidth: 80 }, 'QQ==', true]])
  expect(await sendRawLabel(printer('r', RECEIPT, usb), label, 'T-1')).toEqual({ kind: 'failed' })
  expect(sent).toHaveLength(1)
})
