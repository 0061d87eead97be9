import { useState } from 'react'
import toast from 'react-hot-toast'
import { menuExportApi } from '@/services/api/menuExport'
import { useSingleFlight } from '@/ui/useSingleFlight'
import { saveServerFile } from '@/utils/files'
import { useMenuSiteSettings } from '../menuSite'
import { exportErrorText, printFallbackNotice } from './exportTexts'

type TellState = (text: string) => void

const EXPORTS = {
  pdf: {
    load: (_: TellState) => menuExportApi.pdf(),
    ending: '-menu.pdf',
    waiting: 'PDF hazırlanıyor...',
    done: 'PDF indirildi',
    failed: 'PDF oluşturulamadı',
  },
  images: {
    load: (tell: TellState) =>
      menuExportApi.images(({ status }) =>
        tell(
          status === 'Done'
            ? 'Baskı görselleri indiriliyor...'
            : 'Baskı görselleri hazırlanıyor... (sayfalar render ediliyor)',
        ),
      ),
    ending: '-menu-baski.zip',
    waiting: 'Baskı görselleri hazırlanıyor...',
    done: 'Baskı görselleri indirildi',
    failed: 'Baskı görselleri oluşturulamadı',
  },
}
type MenuExport = keyof typeof EXPORTS

/** Saves the menu as a file for print, one export at a time. An export goes on when the page is left. */
export function useMenuExports({ enabled }: { enabled: boolean }) {
  const { data: site } = useMenuSiteSettings({ enabled })
  const { busy, run } = useSingleFlight()
  const [running, setRunning] = useState<MenuExport>()
  const start = (kind: MenuExport) =>
    run(async () => {
      const { load, ending, waiting, done, failed } = EXPORTS[kind]
      setRunning(kind)
      const id = toast.loading(waiting)
      try {
        const answer = await load(text => toast.loading(text, { id }))
        saveServerFile(answer, `${site?.publicSlug?.trim() || 'menu'}${ending}`)
        toast.success(done, { id })
        const notice = printFallbackNotice(answer.headers)
        if (notice) toast(notice, { duration: 8000 })
      } catch (error) {
        toast.error(exportErrorText(error, failed), { id })
      }
    })
  return { running: busy ? running : undefined, start }
}
