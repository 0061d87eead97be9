import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { type MenuCustomTemplateState, menuCustomTemplateApi } from '@/services/api/menuSite'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { setCachedMenuTemplate } from '../../menuSite'
import { sanitizeCustomCss } from '../customCss'
import { normalizeCustomTemplateConfig } from '../storedTemplate'
import { CUSTOM_TEMPLATE_KEY, type CustomMenuTemplateConfig } from '../templates'
import { customTemplateQuery } from './customTemplateQuery'

/** Props of each section of the editor. */
export interface SectionProps {
  config: CustomMenuTemplateConfig
  /** Replaces some fields of the design and leaves the others. */
  onChange: (change: Partial<CustomMenuTemplateConfig>) => void
}

interface DraftToSave {
  config: CustomMenuTemplateConfig
  /** All categories in the order for guests. Undefined until the menu is loaded: then the stored order stays. */
  categoryIds?: string[]
  isPublished: boolean
}

/** The design as it stands in the editor, and the writes that store, publish and unpublish it. */
export function useTemplateDraft(state: MenuCustomTemplateState) {
  const queryClient = useQueryClient()
  const setup = useTenantSetupContext()
  const stored = normalizeCustomTemplateConfig(state.draft?.config ?? state.published?.config)
  const [config, setConfig] = useState(stored)
  useUnsavedChanges(JSON.stringify(config) !== JSON.stringify(stored))
  const keep = (news: MenuCustomTemplateState) =>
    queryClient.setQueryData(customTemplateQuery().queryKey, before => before && { ...before, ...news })

  const publish = useWrite<void, MenuCustomTemplateState>({
    send: menuCustomTemplateApi.publish,
    changes: [],
    done: 'Özel şablon yayınlandı',
    failed: 'Yayınlama başarısız',
    onDone: data => {
      keep({ isActive: true, ...data })
      setCachedMenuTemplate(queryClient, setup, CUSTOM_TEMPLATE_KEY)
    },
  })
  const unpublish = useWrite<void, MenuCustomTemplateState>({
    send: menuCustomTemplateApi.unpublish,
    changes: [],
    done: 'Özel şablon yayından kaldırıldı (Klasik şablona dönüldü)',
    failed: 'Yayından kaldırma başarısız',
    onDone: data => {
      keep({ isActive: false, ...data })
      setCachedMenuTemplate(queryClient, setup, 'classic')
    },
  })
  const save = useWrite({
    send: ({ config, categoryIds = config.categoryOrder }: DraftToSave) =>
      menuCustomTemplateApi.saveDraft({
        ...config,
        advancedCss: sanitizeCustomCss(config.advancedCss),
        categoryOrder: categoryIds,
      }),
    changes: [],
    failed: 'Taslak kaydedilemedi',
    onDone: (data, sent) => {
      keep(data)
      const stored = data.draft?.config
      // Changes that were made during the save stay.
      if (stored) setConfig(current => (current === sent.config ? normalizeCustomTemplateConfig(stored) : current))
      // Publishing sends nothing itself: guests get the draft that the server has just stored.
      if (sent.isPublished) publish.run()
      else toast.success('Taslak kaydedildi')
    },
  })

  const change: SectionProps['onChange'] = part => setConfig(current => ({ ...current, ...part }))
  return { config, change, save, publish, unpublish }
}
