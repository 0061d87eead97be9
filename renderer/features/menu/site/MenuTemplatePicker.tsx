/*
 * Shows which template the public menu uses and opens `MenuTemplateDialog` to change it. The
 * settings are requested just for viewers who can manage the menu site; others read a note
 * instead. The key found here selects the swatch and the texts, and marks the current tile in the
 * dialog. The dialog can be opened even while that key is unknown.
 */
import { Palette } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { useCanManageMenuSite, useMenuSiteSettings } from '../menuSite'
import { MENU_TEMPLATES } from '../template/templates'
import { MenuTemplateDialog, templateGradient } from './MenuTemplateDialog'

/** Shows the template of the public menu, and offers others. */
export function MenuTemplatePicker() {
  const canManage = useCanManageMenuSite()
  const settings = useMenuSiteSettings({ enabled: canManage })
  const [isChoosing, setChoosing] = useState(false)
  // Undefined means that no settings are there, because they are still loading or failed to load.
  // Loaded settings that are null or name no template count as `classic`.
  const currentKey = settings.data === undefined ? undefined : settings.data?.menuTemplate || 'classic'
  // A stored key that is missing from the list finds nothing. The key itself then serves as the
  // name, and the swatch stays grey.
  const current = MENU_TEMPLATES.find(({ key }) => key === currentKey)
  return (
    <Panel
      title="Menü Şablonu"
      note="Müşterilerinizin QR ile gördüğü menü sayfasının görünümü"
      actions={
        canManage && (
          <Button icon={Palette} title="Menü görünüm şablonunu seç" onClick={() => setChoosing(true)}>
            {current ? 'Şablonu Değiştir' : 'Şablon Seç'}
          </Button>
        )
      }
    >
      {!canManage ? (
        <p className="text-muted">Menü şablonunu yalnızca işletme sahibi değiştirebilir.</p>
      ) : currentKey !== undefined ? (
        <div className="flex items-center gap-4">
          <div
            className="size-16 shrink-0 rounded-md border border-line bg-gray-soft"
            style={{ background: current && templateGradient(current) }}
          />
          <div className="min-w-0">
            <p className="text-faint text-sm">Seçili şablon</p>
            <p className="font-semibold">{current?.label ?? currentKey}</p>
            <p className="text-muted text-sm">{current?.description}</p>
          </div>
        </div>
      ) : (
        <p className="text-muted">
          {settings.isError
            ? 'Mevcut şablon bilgisi yüklenemedi. Yine de yeni bir şablon seçebilirsiniz.'
            : 'Şablon bilgisi yükleniyor...'}
        </p>
      )}
      {isChoosing && <MenuTemplateDialog currentKey={currentKey} onClose={() => setChoosing(false)} />}
    </Panel>
  )
}
