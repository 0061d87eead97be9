import { BRIDGE, type OperationName, type OperationResult } from '@bridge/operations'
import type { IpcMain, IpcMainInvokeEvent } from 'electron'

/**
 * One handler for each named operation. Arguments come from a page, so they are `unknown` until the handler has checked
 * them. A handler never fails: it answers the operation's own failure value.
 */
export type Handlers<Name extends OperationName> = {
  [Each in Name]: (...args: unknown[]) => OperationResult<Each> | Promise<OperationResult<Each>>
}

export type SenderTest = (event: IpcMainInvokeEvent) => boolean

/** Registers each handler on its channel. If a row has a `refusal`, untrusted senders get that value as the answer. */
export function serveOperations<Name extends OperationName>(
  ipc: Pick<IpcMain, 'handle'>,
  handlers: Handlers<Name>,
  isTrustedSender: SenderTest,
) {
  const served: Partial<Record<string, (...args: unknown[]) => unknown>> = handlers
  for (const [name, row] of Object.entries(BRIDGE)) {
    const handle = served[name]
    if (row.kind !== 'operation' || !handle) continue
    ipc.handle(row.channel, (event, ...args: unknown[]) =>
      row.refusal === undefined || passes(isTrustedSender, event) ? handle(...args) : row.refusal,
    )
  }
}

function passes(isTrustedSender: SenderTest, event: IpcMainInvokeEvent) {
  try {
    return isTrustedSender(event)
  } catch {
    return false
  }
}
