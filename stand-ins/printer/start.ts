/*
 * Turns command-line options into faults and a port, starts the receipt printer with them and
 * shows the text of each connection when it closes.
 */
import { parseArgs } from 'node:util'
import { readEscPos } from './escposText'
import { startReceiptPrinter } from './receiptPrinter'

/** `npx tsx stand-ins/printer/start.ts` prints what it receives in the terminal. */
const { values } = parseArgs({
  options: {
    port: { type: 'string', default: '9100' },
    'bytes-per-second': { type: 'string' },
    'stall-after': { type: 'string' },
    'reset-after': { type: 'string' },
    'talks-back': { type: 'boolean' },
    'never-hangs-up': { type: 'boolean' },
    'ms-per-ticket': { type: 'string' },
    'refuses-while-busy': { type: 'boolean' },
  },
})
/**
 * An option left out must stay undefined. `Number(undefined)` is NaN, which passes the printer's
 * `??` defaults: as `stallAfter` it would leave no room for any byte.
 */
const number = (text?: string) => (text === undefined ? undefined : Number(text))

const faults = {
  bytesPerSecond: number(values['bytes-per-second']),
  stallAfter: number(values['stall-after']),
  resetAfter: number(values['reset-after']),
  talksBack: values['talks-back'],
  neverHangsUp: values['never-hangs-up'],
  msPerTicket: number(values['ms-per-ticket']),
  refusesWhileBusy: values['refuses-while-busy'],
}

startReceiptPrinter(faults, Number(values.port), ({ bytes, isComplete }) => {
  // A control character could change the terminal.
  const paper = readEscPos(bytes).replace(/[^\P{Cc}\n]/gu, '')
  // A connection that closes without having sent a byte shows nothing.
  if (bytes.length > 0) console.log(`\n${paper}${isComplete ? '' : '… broken off'}`)
}).then(
  ({ port }) => console.log(`Receipt printer on 127.0.0.1, port ${port}. Ctrl+C ends it.`),
  error => {
    // A port that is already in use ends up here, because `listenOnLoopback` rejects on the
    // server's error.
    console.error(error.message)
    process.exitCode = 1
  },
)
