import { BRIDGE, type EventPayload, type SubscriptionName } from '@bridge/operations'
import { getMainWindow } from './hostState'

export function sendToPage<Name extends SubscriptionName>(subscription: Name, payload: EventPayload<Name>) {
  const page = getMainWindow()?.webContents
  if (page && !page.isDestroyed()) page.send(BRIDGE[subscription].channel, payload)
}
