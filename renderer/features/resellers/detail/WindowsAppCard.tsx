/*
 * Shows a reseller's brand next to the command that builds its Windows installer. The card fetches
 * and changes nothing: what it displays comes from the `reseller` prop, so it's as current as the
 * record its parent passes in. Whether the logo and the brand name are present decides both the
 * preview at the top and the checklist below it. The command is shown in either case, so an open
 * checklist item informs the reader but doesn't hide the command.
 */
import { ImageIcon } from 'lucide-react'
import { ChecklistItem, CommandToRun, commandSlug } from '@/features/tenants/ownInstaller'
import type { Reseller } from '@/services/api/resellers'
import { Panel } from '@/ui/Panel'

/** Tells how to build an installer of this program with the reseller's brand. */
export function WindowsAppCard({ reseller }: { reseller: Reseller }) {
  // The logo, brand name and colour are tested for truthiness below, so an empty string counts as
  // missing just as null does: a `logoUrl` of '' gives the icon and the open checklist item.
  const { slug, brandName, logoUrl, primaryColor } = reseller
  // The command and the output path must name the same thing, so both use this result, while the
  // visible slug lines show the stored text. If it's "ada", the output path begins with
  // `dist-resellers/ada/ada-setup-`.
  const name = commandSlug(slug)
  return (
    <Panel title="Windows Uygulaması" note="Bu bayi için kendi markasıyla Windows kurulum dosyası (.exe) üretin.">
      <div className="space-y-4">
        <div className="flex items-center gap-3 rounded-md bg-sunken px-4 py-3">
          {logoUrl ? (
            <img src={logoUrl} alt="Marka logosu" className="size-12 shrink-0 rounded-md object-contain" />
          ) : (
            <ImageIcon size={32} aria-hidden className="shrink-0 text-faint" />
          )}
          <div className="min-w-0 flex-1 wrap-anywhere">
            <p className="font-medium">{brandName || 'Marka adı yok'}</p>
            <p className="text-muted text-sm">{slug}</p>
          </div>
          {primaryColor && (
            <span
              title={primaryColor}
              className="size-6 shrink-0 rounded-sm border border-line"
              style={{ backgroundColor: primaryColor }}
            />
          )}
        </div>
        <ul className="space-y-1">
          {logoUrl ? (
            <ChecklistItem isDone>Logo yüklendi</ChecklistItem>
          ) : (
            <ChecklistItem isDone={false}>
              Önce bu bayiye logo yükleyin (PNG) — logosuz derleme yapılamaz. Logoyu yukarıdaki "Bayi Bilgileri &gt;
              Düzenle" bölümünden ekleyin.
            </ChecklistItem>
          )}
          {brandName ? (
            <ChecklistItem isDone>Marka adı: {brandName}</ChecklistItem>
          ) : (
            <ChecklistItem isDone={false}>Marka adı boş — derleme öncesi doldurun.</ChecklistItem>
          )}
          <li className="pl-6 text-faint wrap-anywhere">Slug: {slug}</li>
        </ul>
        <CommandToRun command={`./scripts/build-reseller-app.sh ${name}`}>
          <p className="text-faint text-sm wrap-anywhere">
            Bu komutu derleme araçları kurulu bir makinede proje kök dizininde çalıştırın. Çıktı:{' '}
            <code>{`dist-resellers/${name}/${name}-setup-<sürüm>.exe`}</code> — bu dosyayı bayiye iletin. Not:
            backend'in yayında olması ve bayinin PNG logosunun yüklü olması gerekir.
          </p>
        </CommandToRun>
      </div>
    </Panel>
  )
}
