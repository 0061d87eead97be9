import { useQueryClient } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { setCachedMenuTemplate } from '@/common/menuSite'
import { useTenantSetupContext } from '@/common/tenantSetup'
import { type MenuCustomTemplateState, menuCustomTemplateApi } from '@/services/api/menuSite'
import { useWrite } from '@/ui/useWrite'
import { sanitizeCustomCss } from '../customCss'
import { normalizeCustomTemplateConfig } from '../storedTemplate'
import { CUSTOM_TEMPLATE_KEY, type CustomMenuTemplateConfig } from '../templates'
import { customTemplateQuery } from './customTemplateQuery'

/** What changes the design that is being edited; the rest stays. */
export type ChangeConfig = (change: Partial<CustomMenuTemplateConfig>) => void

interface DraftToSave {
  config: CustomMenuTemplateConfig
  /** All of them, as guests will see them; missing while the menu isn't known. */
  categoryIds?: string[]
  isPublished: boolean
}

interface StateAnswer {
  data: MenuCustomTemplateState
}

/** The design as it stands in the editor, and the ways to the server and to the guests. */
export function useTemplateDraft(state: MenuCustomTemplateState) {
  const queryClient = useQueryClient()
  const setup = useTenantSetupContext()
  const [config, setConfig] = useState(() =>
    normalizeCustomTemplateConfig(state.draft?.config ?? state.published?.config),
  )
  const keep = (news: MenuCustomTemplateState) =>
    queryClient.setQueryData(customTemplateQuery().queryKey, before => before && { ...before, ...news })

  const publish = useWrite<void, StateAnswer>({
    send: menuCustomTemplateApi.publish,
    refreshes: [],
    done: 'Özel şablon yayınlandı',
    failed: 'Yayınlama başarısız',
    onDone: ({ data }) => {
      keep({ isActive: true, ...data })
      setCachedMenuTemplate(queryClient, setup, CUSTOM_TEMPLATE_KEY)
    },
  })
  const unpublish = useWrite<void, StateAnswer>({
    send: menuCustomTemplateApi.unpublish,
    refreshes: [],
    done: 'Özel şablon yayından kaldırıldı (Klasik şablona dönüldü)',
    failed: 'Yayından kaldırma başarısız',
    onDone: ({ data }) => {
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
    refreshes: [],
    failed: 'Taslak kaydedilemedi',
    onDone: ({ data }, sent) => {
      keep(data)
      const stored = data.draft?.config
      // What was typed in the meantime stays.
      if (stored) setConfig(current => (current === sent.config ? normalizeCustomTemplateConfig(stored) : current))
      // Guests get the draft that the server holds.
      if (sent.isPublished) publish.run()
      else toast.success('Taslak kaydedildi')
    },
  })

  const change: ChangeConfig = part => setConfig(current => ({ ...current, ...part }))
  return { config, change, save, publish, unpublish }
}
