import { createServer } from 'node:net'
import { listenOnLoopback } from '../localDevice'
import { endlessReply, type Fault } from './faults'

interface Command {
  command: string
  receiptNo?: string
}

/**
 * A fiscal register without paper: takes one JSON command for each connection and keeps the receipts that it issued. It
 * carries the command out when the sender has finished, answers, and closes the connection.
 */
export async function startVirtualRegister(port = 0) {
  const server = createServer({ allowHalfOpen: true }, socket => {
    socket.on('error', () => {})
    let command = ''
    socket.on('data', data => {
      command += data
    })
    socket.on('end', () => {
      // Empty when the client only checked whether the port is open.
      const reply = command && carryOut(JSON.parse(command))
      if (register.fault === 'drops') socket.destroy()
      else if (register.fault === 'babbles') socket.end('<html>')
      else if (register.fault === 'floods') endlessReply().pipe(socket)
      else if (register.fault !== 'hangs') socket.end(reply && JSON.stringify(reply))
    })
  })

  const register = {
    ...(await listenOnLoopback(server, port)),
    fault: undefined as Fault | undefined,
    /** Commands for sales and cancellations, as they were received. */
    receipts: [] as Command[],
  }

  function carryOut(command: Command) {
    if (register.fault === 'refuses') return { status: 'ERROR', message: 'Gün sonu raporu alınmalı.' }
    if (command.command === 'STATUS') return { status: 'OK', serial: 'SIM0000001', firmware: '1.0' }
    register.receipts.push(command)
    if (command.command === 'CANCEL') return { status: 'OK', cancelledReceiptNo: command.receiptNo }
    const number = String(register.receipts.length).padStart(4, '0')
    return { status: 'OK', receiptNo: number, fiscalNo: `MF${number}` }
  }
  return register
}
