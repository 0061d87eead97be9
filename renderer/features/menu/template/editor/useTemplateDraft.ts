import { useQueryClient } from '@tanstack/react-query'
import { useMemo } from 'react'
import { toast } from 'react-hot-toast'
import { menuCategoriesQuery } from '@/services/api/menu'
import { type MenuCustomTemplateState, menuCustomTemplateApi } from '@/services/api/menuSite'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { applyEdits, type Edits, useEdits } from '@/ui/useWorkingCopy'
import { useWrite } from '@/ui/useWrite'
import { setCachedMenuTemplate } from '../../menuSite'
import { sanitizeCustomCss } from '../customCss'
import { normalizeCustomTemplateConfig, orderTemplateCategories } from '../storedTemplate'
import { CUSTOM_TEMPLATE_KEY, type CustomMenuTemplateConfig } from '../templates'
import { customTemplateQuery } from './customTemplateQuery'

/** Props of each section of the editor. */
export interface SectionProps {
  config: CustomMenuTemplateConfig
  /** Replaces some fields of the design and leaves the others. */
  onChange: (change: Partial<CustomMenuTemplateConfig>) => void
}

interface DraftToSave {
  edits: Edits<CustomMenuTemplateConfig>
  isPublished: boolean
}

const configOf = ({ draft, published }: MenuCustomTemplateState) =>
  normalizeCustomTemplateConfig(draft?.config ?? published?.config)

/** While a rule or a comment isn't closed, the stored style sheet lacks everything that follows it. */
const isUnfinished = (css = '') => css.split(/\{|\/\*/).length > css.split(/\}|\*\//).length

/** The design as it stands in the editor, and the writes that store, publish and unpublish it. */
export function useTemplateDraft(state: MenuCustomTemplateState) {
  const queryClient = useQueryClient()
  const setup = useTenantSetupContext()
  const { values: config, change, edits, drop, noteTry } = useEdits(useMemo(() => configOf(state), [state]))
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
    async send({ edits }: DraftToSave) {
      const now = await queryClient.fetchQuery({ ...customTemplateQuery(), staleTime: 0 })
      const { advancedCss, categoryOrder, ...config } = applyEdits(edits, configOf(now))
      // Undefined until the menu is loaded: then the stored order stays.
      const categories = queryClient.getQueryData(menuCategoriesQuery().queryKey)
      noteTry(edits)
      return menuCustomTemplateApi.saveDraft({
        ...config,
        advancedCss: sanitizeCustomCss(advancedCss),
        categoryOrder: categories
          ? orderTemplateCategories(categories, categoryOrder).map(({ id }) => id)
          : categoryOrder,
      })
    },
    changes: [],
    failed: 'Taslak kaydedilemedi',
    onDone: (data, sent) => {
      keep(data)
      const { advancedCss, ...stored } = sent.edits.typed
      if (data.draft?.config) drop(isUnfinished(advancedCss) ? { ...sent.edits, typed: stored } : sent.edits)
      // Publishing sends nothing itself: guests get the draft that the server has just stored.
      if (sent.isPublished) publish.run()
      else toast.success('Taslak kaydedildi')
    },
  })
  return { config, edits, change, save, publish, unpublish }
}
