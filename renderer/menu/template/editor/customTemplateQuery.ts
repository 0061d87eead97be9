import { queryOptions } from '@tanstack/react-query'
import { menuCustomTemplateApi } from '@/services/api/menuSite'

export const CUSTOM_TEMPLATE_QUERY_KEY = ['menuCustomTemplate']

/** Taking another template takes the business's own one down: asked anew whenever the editor shows. */
export const customTemplateQuery = () =>
  queryOptions({
    queryKey: CUSTOM_TEMPLATE_QUERY_KEY,
    queryFn: async () => (await menuCustomTemplateApi.getConfig()).data,
    staleTime: 0,
    // The editor begins with what it gets first: an old copy would be saved over somebody's newer design.
    gcTime: 0,
  })
