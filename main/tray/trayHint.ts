import { Notification } from 'electron'
import { attempt } from '../attempt'
import { host } from '../hostState'
import { changeDesktopPrefs } from '../startup/currentPrefs'

const title = 'Korvanta çalışmaya devam ediyor'
const body =
  'Yeni sipariş bildirimleri için uygulama arka planda açık kalır. ' +
  'Tamamen kapatmak için simgeye sağ tıklayıp "Çıkış"ı seçin.'

/** Once on this computer, not at every closing of the window. */
export function showTrayHintOnce() {
  if (host.desktopPrefs.trayHintShown) return
  // Stored first, so that a hint that can't be shown isn't tried again at every closing.
  changeDesktopPrefs({ trayHintShown: true })
  attempt('Tepsi bilgisi gösterilemedi', () => {
    if (process.platform === 'win32') host.tray?.displayBalloon({ iconType: 'info', title, content: body })
    else if (Notification.isSupported()) new Notification({ title, body, silent: true }).show()
  })
}
