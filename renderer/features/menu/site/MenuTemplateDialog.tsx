/*
 * Offers the menu templates as tiles and publishes the one that is clicked. An ordinary key is
 * sent through `choice`, which then puts it into the cached settings; until that is done, the
 * dialog and its tiles are locked. The custom template is never sent from here: the dialog closes
 * and the page of that template opens. Whether its tile can be clicked is decided beforehand by
 * `useCustomTemplateRefusal`, whose text also tells the user the reason.
 */
import { useQueryClient } from '@tanstack/react-query'
import { CircleCheck, Sparkles } from 'lucide-react'
import { menuTemplateApi } from '@/services/api/menuSite'
import { useModuleEnabled } from '@/shell/app/useModuleEnabled'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { Modal } from '@/ui/Modal'
import { useWrite } from '@/ui/useWrite'
import { setCachedMenuTemplate } from '../menuSite'
import { CUSTOM_TEMPLATE_KEY, MENU_TEMPLATES, type MenuTemplate } from '../template/templates'
import { useQrMenuNavigate } from './useQrMenuNavigate'

/**
 * `MenuTemplatePicker` paints its swatch with this too, so a template has the same colours there
 * as on its tile.
 */
export const templateGradient = ({ preview: [from, to] }: MenuTemplate) => `linear-gradient(135deg, ${from}, ${to})`

interface MenuTemplateDialogProps {
  /** Undefined until the settings are loaded. */
  currentKey?: string
  onClose: () => void
}

/**
 * Publishes the chosen template at once. The business's own template opens its editor instead, where it is published.
 */
export function MenuTemplateDialog({ currentKey, onClose }: MenuTemplateDialogProps) {
  const queryClient = useQueryClient()
  const setup = useTenantSetupContext()
  const openPage = useQrMenuNavigate()
  const customRefusal = useCustomTemplateRefusal()
  const choice = useWrite({
    send: menuTemplateApi.update,
    changes: ['store'],
    done: 'Menü şablonu güncellendi',
    failed: 'Şablon güncellenemedi',
    // The second argument is the key that was sent. Writing it to the cache lets screens that read
    // the settings show the new template without waiting for another request.
    onDone: (_, key) => {
      setCachedMenuTemplate(queryClient, setup, key)
    },
    onClose,
  })
  const choose = (key: string) => {
    if (key !== CUSTOM_TEMPLATE_KEY) return choice.run(key)
    // `choice` doesn't run on this path, so its `onClose` can't close the dialog.
    onClose()
    openPage('custom-template')
  }
  return (
    <Modal
      size="5xl"
      title="Menü Şablonu Seç"
      subtitle="Müşterilerinizin QR ile gördüğü menü sayfasının görünümünü seçin. Seçiminiz anında yayına alınır."
      isLocked={choice.isPending}
      onClose={onClose}
    >
      <div className="grid grid-cols-[repeat(auto-fill,minmax(13rem,1fr))] gap-4">
        {MENU_TEMPLATES.map(template => (
          <TemplateTile
            key={template.key}
            template={template}
            isCurrent={template.key === currentKey}
            refusal={template.key === CUSTOM_TEMPLATE_KEY ? customRefusal : undefined}
            isLocked={choice.isPending}
            onChoose={() => choose(template.key)}
          />
        ))}
      </div>
    </Modal>
  )
}

/** The reason why the business can't design a template of its own, if any. */
function useCustomTemplateRefusal() {
  const setup = useTenantSetupContext()
  // Hooks have to run in the same order at every render, so the call stays during a setup and
  // `isAsked` switches the question off. The answer then comes from `restrictedModuleKeys`.
  const isEnabled = useModuleEnabled('resto_menu', { isAsked: !setup })
  // A setup without a list of restricted modules refuses nothing.
  if (setup) return setup.restrictedModuleKeys?.has('resto_menu') ? 'İşletmede Menü Ayarları modülü kısıtlı' : undefined
  return isEnabled ? undefined : 'Menü Ayarları modülü açık olmalı'
}

interface TemplateTileProps {
  template: MenuTemplate
  isCurrent: boolean
  /**
   * Disables the tile and appears below its description. When undefined, only `isLocked` can
   * disable the tile.
   */
  refusal?: string
  isLocked: boolean
  onChoose: () => void
}

const TemplateTile = ({ template, isCurrent, refusal, isLocked, onChoose }: TemplateTileProps) => (
  <button
    type="button"
    aria-pressed={isCurrent}
    disabled={isLocked || refusal !== undefined}
    className="group flex flex-col overflow-hidden rounded-lg border border-line text-left enabled:hover:border-accent enabled:hover:shadow-raised disabled:cursor-not-allowed aria-pressed:outline-2 aria-pressed:outline-accent"
    onClick={onChoose}
  >
    <span
      className="flex h-24 w-full items-end justify-between gap-2 p-3 font-semibold text-on-tone group-disabled:opacity-60 [text-shadow:0_1px_3px_rgb(0_0_0/0.7)]"
      style={{ background: templateGradient(template) }}
    >
      {template.label}
      {isCurrent && <CircleCheck size={20} aria-label="Seçili" className="shrink-0" />}
      {template.key === CUSTOM_TEMPLATE_KEY && !isCurrent && <Sparkles size={20} aria-hidden className="shrink-0" />}
    </span>
    <span className="p-3 text-muted text-sm group-disabled:opacity-60">{template.description}</span>
    {refusal && <span className="px-3 pb-3 text-amber-ink text-sm">{refusal}</span>}
  </button>
)
