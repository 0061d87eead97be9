import { BRIDGE, type EventPayload, type SubscriptionName } from '@bridge/operations'
import { attempt } from './attempt'
import { getMainWindow } from './hostState'

export function sendToPage<Name extends SubscriptionName>(subscription: Name, payload: EventPayload<Name>) {
  const page = getMainWindow()?.webContents
  if (!page || page.isDestroyed()) return
  // After a crash there is a page without anybody in it.
  attempt('Sayfaya bildirilemedi', () => page.send(BRIDGE[subscription].channel, payload))
}
