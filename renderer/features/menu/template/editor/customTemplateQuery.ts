import { queryOptions } from '@tanstack/react-query'
import { menuCustomTemplateApi } from '@/services/api/menuSite'

/** Fetched whenever the editor opens: choosing another template unpublishes the business's own one. */
export const customTemplateQuery = () =>
  queryOptions({
    queryKey: ['menuCustomTemplate'],
    queryFn: () => menuCustomTemplateApi.getConfig(),
    meta: { shows: ['store'] },
    staleTime: 0,
  })
