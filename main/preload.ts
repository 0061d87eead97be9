import { BRIDGE } from '@bridge/operations'
import { contextBridge, ipcRenderer } from 'electron'

const members = Object.entries(BRIDGE).map(([name, member]) => {
  if (member.kind === 'operation') {
    // The table gives each row its own argument types; here every row is called alike.
    const send: (...args: never[]) => unknown[] = member.send
    return [name, (...args: never[]) => ipcRenderer.invoke(member.channel, ...send(...args))]
  }
  const subscribe = (callback: (payload: unknown) => void) => {
    const listener = (_event: unknown, value: unknown) => {
      const payload = member.read(value)
      if (payload === undefined) return
      try {
        callback(payload)
      } catch {
        // One faulty listener must not disturb the others on the channel.
      }
    }
    ipcRenderer.on(member.channel, listener)
    return () => {
      ipcRenderer.removeListener(member.channel, listener)
    }
  }
  return [name, subscribe]
})

contextBridge.exposeInMainWorld('desktopBridge', Object.fromEntries(members))
