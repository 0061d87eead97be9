import { queryOptions } from '@tanstack/react-query'
import { menuCustomTemplateApi } from '@/services/api/menuSite'

/** Asked anew whenever the editor opens: choosing another template unpublishes the business's own one. */
export const customTemplateQuery = () =>
  queryOptions({
    queryKey: ['menuCustomTemplate'],
    queryFn: () => menuCustomTemplateApi.getConfig(),
    meta: { shows: ['store'] },
    staleTime: 0,
    // The editor begins with what it gets first: an old copy would be saved over somebody's newer design.
    gcTime: 0,
  })
