/*
 * Supplies the marketplace's top categories, and the texts for errors in saving one. The server's
 * answer passes through `readMarketplaceCategories` before it is cached, so users of the hook get
 * checked entries or the built-in list. Names are looked up in whichever list the caller passes.
 */
import { useQuery } from '@tanstack/react-query'
import { productCategoriesApi } from '@/services/api/products'
import { createErrorText, readApiError } from '@/utils/apiErrors'
import { isRecord } from '@/utils/foreignData'

/** A top category of the marketplace on which products are listed. */
export interface MarketplaceCategory {
  key: string
  name: string
}

const BUILT_IN_CATEGORIES: readonly MarketplaceCategory[] = [
  { key: 'elektronik', name: 'Elektronik' },
  { key: 'moda', name: 'Moda & Giyim' },
  { key: 'ayakkabi-canta', name: 'Ayakkabı & Çanta' },
  { key: 'saat-aksesuar', name: 'Saat & Aksesuar' },
  { key: 'kozmetik', name: 'Kozmetik & Kişisel Bakım' },
  { key: 'supermarket', name: 'Süpermarket' },
  { key: 'yemek-icecek', name: 'Yemek & İçecek' },
  { key: 'ev-yasam', name: 'Ev & Yaşam' },
  { key: 'mobilya', name: 'Mobilya & Dekorasyon' },
  { key: 'yapi-market', name: 'Yapı Market & Bahçe' },
  { key: 'anne-cocuk', name: 'Anne & Çocuk' },
  { key: 'spor-outdoor', name: 'Spor & Outdoor' },
  { key: 'otomotiv', name: 'Otomotiv & Motosiklet' },
  { key: 'kitap-hobi', name: 'Kitap, Kırtasiye & Hobi' },
  { key: 'evcil-hayvan', name: 'Evcil Hayvan' },
  { key: 'saglik', name: 'Sağlık & Medikal' },
  { key: 'diger', name: 'Diğer' },
]

/** The server's categories, or the built-in ones if its answer contains no valid ones. */
export function readMarketplaceCategories(entries: readonly unknown[]): readonly MarketplaceCategory[] {
  // Returning an empty array drops an entry, and copying the two fields leaves out whatever else
  // the server sent. A key must not be empty, but a name may be.
  const usable = entries.flatMap(entry =>
    isRecord(entry) && typeof entry.key === 'string' && entry.key && typeof entry.name === 'string'
      ? [{ key: entry.key, name: entry.name }]
      : [],
  )
  // The lists are never mixed: a single usable entry from the server replaces all built-in ones.
  return usable.length > 0 ? usable : BUILT_IN_CATEGORIES
}

export function useMarketplaceCategories(): readonly MarketplaceCategory[] {
  // The default covers the time before the first answer and a failed request, so callers need no
  // loading or error state.
  const { data = BUILT_IN_CATEGORIES } = useQuery({
    queryKey: ['marketplaceTaxonomy'],
    // The check runs inside the query, so a fallback to the built-in list is cached as well and
    // counts as fresh for an hour.
    queryFn: async () => readMarketplaceCategories(await productCategoriesApi.getMarketplaceTaxonomy()),
    meta: { shows: [] },
    staleTime: 60 * 60_000,
  })
  return data
}

/** Returns the key itself if the list lacks it: the server may know more categories. */
export const marketplaceCategoryName = (key: string, categories: readonly MarketplaceCategory[]) =>
  categories.find(category => category.key === key)?.name ?? key

const knownErrorText = createErrorText({
  INVALID_MARKETPLACE_CATEGORY:
    'Seçilen Tarvesa pazaryeri kategorisi geçersiz. Lütfen listeden bir kategori seçin veya "Otomatik" bırakın.',
})

/**
 * A 403 has two meanings here. With the code for an invalid category the user can choose another
 * one; with a different code or none, the user lacks the right to change it.
 */
export const marketplaceCategoryErrorText = (error: unknown, fallback: string) => {
  const { status, code } = readApiError(error)
  return status === 403 && code !== 'INVALID_MARKETPLACE_CATEGORY'
    ? 'Bu işlem için yetkiniz yok (yalnızca işletme sahibi değiştirebilir).'
    : knownErrorText(error, fallback)
}
