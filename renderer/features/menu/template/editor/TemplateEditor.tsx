/*
 * Puts the design sections beside a live preview and offers saving, publishing and unpublishing.
 * `useTemplateDraft` owns the design: each section reads `config` and reports through `change`,
 * and the result flows back into the sections and the preview without a save. The category order
 * takes one more step, through `useTemplateMenu`, which sorts the menu by the order in the draft.
 * Publishing starts with a save, so guests get the design as it stands in the editor.
 */
import { ArrowLeft, CloudOff, Rocket, Save } from 'lucide-react'
import type { MenuCustomTemplateState } from '@/services/api/menuSite'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { Button, IconButton } from '@/ui/Button'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { ToneBadge } from '@/ui/ToneBadge'
import { useMenuSiteSettings } from '../../menuSite'
import { useQrMenuNavigate } from '../../site/useQrMenuNavigate'
import { CategoryOrderSection } from './CategoryOrderSection'
import { CssSection } from './CssSection'
import { FontsSection } from './FontsSection'
import { HeroSection } from './HeroSection'
import { LayoutSection } from './LayoutSection'
import { PaletteSection } from './PaletteSection'
import { PreviewPane } from './PreviewPane'
import { useTemplateDraft } from './useTemplateDraft'
import { useTemplateMenu } from './useTemplateMenu'

/**
 * `state` is what the server holds. It decides the badge and whether unpublishing is offered, so
 * both change only after a write has succeeded and not while someone edits.
 */
export function TemplateEditor({ state }: { state: MenuCustomTemplateState }) {
  const setup = useTenantSetupContext()
  const site = useMenuSiteSettings()
  const openPage = useQrMenuNavigate()
  const { config, edits, change, save, publish, unpublish } = useTemplateDraft(state)
  // Takes the order from the draft, so a dropped row moves in the table and in the preview at
  // once.
  const { categories, items } = useTemplateMenu(config.categoryOrder)
  // Blocks all three buttons while one write runs. Publishing makes the draft on the server
  // public, so another save or an unpublish in between could change what guests get.
  const isBusy = save.isPending || publish.isPending || unpublish.isPending
  // Both buttons come through here. With true, the hook publishes after the save has succeeded, so
  // a failed save publishes nothing. During that first step it is `save` that is pending, and the
  // save button shows as busy even if the publish button was pressed.
  const saveDraft = (isPublished: boolean) => save.run({ edits, isPublished })
  // The fallback to `{}` leaves the three names undefined until the settings are loaded. The
  // notice about the missing link therefore also waits for `isSuccess`, or it would flash up
  // during loading.
  const { businessName, salonName, publicSlug } = site.data ?? {}
  // The same pair for each design section. A section reports only the top-level fields it changed,
  // such as `{ layout }`, and leaves the others alone.
  const section = { config, onChange: change }
  return (
    <>
      <div className="flex items-start gap-2">
        <IconButton icon={ArrowLeft} label="QR Menü sayfasına dön" onClick={() => openPage('qr-menu')} />
        <div className="min-w-0 flex-1">
          <PageHeader
            title="Özel Şablon Tasarımcısı"
            subtitle="Renk, font, düzen ve hero ile QR menünüzü kendiniz tasarlayın."
          >
            {state.isActive ? <ToneBadge tone="green">Yayında</ToneBadge> : <ToneBadge tone="amber">Taslak</ToneBadge>}
            <Button
              look="secondary"
              icon={Save}
              busy={save.isPending && 'Taslak Kaydet'}
              disabled={isBusy}
              onClick={() => saveDraft(false)}
            >
              Taslak Kaydet
            </Button>
            <Button
              icon={Rocket}
              busy={publish.isPending && 'Yayınla'}
              disabled={isBusy}
              onClick={() => saveDraft(true)}
            >
              Yayınla
            </Button>
            {state.isActive && (
              <Button
                look="secondary"
                icon={CloudOff}
                busy={unpublish.isPending && 'Yayından Kaldır'}
                disabled={isBusy}
                onClick={() => unpublish.run()}
              >
                Yayından Kaldır
              </Button>
            )}
          </PageHeader>
        </div>
      </div>
      {site.isSuccess && !publicSlug && <MissingLinkNotice isSetup={setup !== null} />}
      <div className="grid items-start gap-6 cw-sm:grid-cols-[minmax(0,1fr)_17rem] cw-lg:grid-cols-[minmax(0,1fr)_22rem]">
        <div className="min-w-0 space-y-4">
          <PaletteSection {...section} presets={state.palettePresets} />
          <FontsSection {...section} allowedFonts={state.allowedFonts} />
          <LayoutSection {...section} />
          <HeroSection {...section} />
          <CategoryOrderSection categories={categories} onReorder={categoryOrder => change({ categoryOrder })} />
          <CssSection {...section} />
        </div>
        <PreviewPane
          state={state}
          config={config}
          categories={categories}
          items={items}
          salonName={businessName || salonName || setup?.tenantName}
        />
      </div>
    </>
  )
}

/**
 * Tells people that they can design and save but that the menu needs a link before guests can see
 * it. Within the tenant setup it only states that the link has yet to be created; otherwise it
 * names the settings page where they can create it themselves.
 */
const MissingLinkNotice = ({ isSetup }: { isSetup: boolean }) => (
  <Notice tone="amber" role="status" className="mb-4">
    {isSetup ? (
      'Tasarımı kaydedip canlı önizleyebilirsiniz. Ancak işletmenin QR menü linki (slug) henüz oluşturulmamış; menü yayına bu link oluşturulduktan sonra çıkar.'
    ) : (
      <>
        Tasarımı kaydedip canlı önizleyebilirsiniz. Ancak QR menünüzün yayınlanabilmesi için önce{' '}
        <strong>Sistem Ayarları &gt; Online Randevu</strong> bölümünden işletme linkinizi (slug) oluşturun.
      </>
    )}
  </Notice>
)
