import { FileText } from 'lucide-react'
import { useIsOwner } from '@/services/session'
import { useMenuSiteSettings } from '../menuSite'
import { menuTemplateLabel } from '../template/templates'

/**
 * The template in which the menu is printed. Null until it is loaded, and for employees: only the owner can change it.
 */
export function useSelectedMenuTemplateLabel(): string | null {
  const isOwner = useIsOwner()
  const { data: site } = useMenuSiteSettings({ enabled: isOwner })
  return isOwner && site ? menuTemplateLabel(site.menuTemplate) : null
}

export function MenuExportTemplateHint() {
  const label = useSelectedMenuTemplateLabel()
  return (
    <p className="flex w-full items-center justify-end gap-1 text-faint text-sm">
      <FileText size={14} aria-hidden className="shrink-0" />
      <span>
        PDF ve baskı görselleri seçili QR menü şablonunuzla
        {label && (
          <>
            {' '}
            (<strong>{label}</strong>)
          </>
        )}{' '}
        oluşturulur.
      </span>
    </p>
  )
}
