import { startVirtualRegister } from './virtualRegister'

/** `npx tsx stand-ins/fiscal/start.ts` issues receipts for the demo's "Deneme Kasası". */
startVirtualRegister(4000).then(
  ({ port }) => console.log(`Virtual fiscal register on 127.0.0.1, port ${port}. Ctrl+C ends it.`),
  error => {
    console.error(error.message)
    process.exitCode = 1
  },
)
