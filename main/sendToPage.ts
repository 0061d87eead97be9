import { BRIDGE, type EventPayload, type SubscriptionName } from '@bridge/operations'
import { attempt } from './attempt'
import { getMainWindow } from './hostState'

export function sendToPage<Name extends SubscriptionName>(subscription: Name, payload: EventPayload<Name>) {
  const page = getMainWindow()?.webContents
  if (!page || page.isDestroyed()) return
  // After a crash `webContents` still exists, but without a page that could receive anything.
  attempt('Sayfaya bildirilemedi', () => page.send(BRIDGE[subscription].channel, payload))
}
