/*
 * Describes the two kinds of catalogue entries, categories and units, as data: their texts,
 * editable fields and server calls. The table and the dialog look a kind up here instead of
 * branching on it. The field list of a kind also decides which texts its form holds and sends.
 */
import { type CatalogueEntry, globalCatalogApi } from '@/services/api/globalCatalog'

type TextName = 'name' | 'shortCode' | 'description' | 'iconName' | 'slug'
/**
 * One type for both kinds: texts that only one of them has, such as slug or shortCode, are
 * optional and may be null.
 */
export type Entry = CatalogueEntry & Partial<Record<TextName, string | null>>

/** The fields of an entry that administrators edit. */
export type EntryForm = Pick<CatalogueEntry, 'name' | 'displayOrder' | 'isActive'> & Partial<Record<TextName, string>>

interface TextField {
  name: TextName
  label: string
  /** Whether the text must not be empty: the entry would have a blank name in the lists of every business. */
  required?: boolean
  placeholder?: string
}

const CATEGORY_FIELDS: readonly TextField[] = [
  { name: 'name', label: 'Kategori Adi', required: true },
  { name: 'description', label: 'Aciklama' },
  { name: 'iconName', label: 'Ikon Adi', placeholder: 'cube-outline' },
  { name: 'slug', label: 'Slug' },
]

const UNIT_FIELDS: readonly TextField[] = [
  { name: 'name', label: 'Birim Adi', required: true },
  { name: 'shortCode', label: 'Kisaltma', required: true },
  { name: 'description', label: 'Aciklama' },
]

/** Categories and units differ in a few texts. */
export const CATALOGUE_KINDS = {
  categories: {
    label: 'Kategoriler',
    title: 'Kategori Duzenle',
    fields: CATEGORY_FIELDS,
    update: globalCatalogApi.manageCategory,
    remove: globalCatalogApi.deleteCategory,
    changed: 'Kategori guncellendi',
    notChanged: 'Kategori guncellenemedi',
    deleted: 'Kategori silindi',
    notDeleted: 'Kategori silinemedi',
    deleteQuestion: 'Bu kategoriyi silmek istediginize emin misiniz?',
  },
  units: {
    label: 'Birimler',
    title: 'Birim Duzenle',
    fields: UNIT_FIELDS,
    update: globalCatalogApi.manageUnit,
    remove: globalCatalogApi.deleteUnit,
    changed: 'Birim guncellendi',
    notChanged: 'Birim guncellenemedi',
    deleted: 'Birim silindi',
    notDeleted: 'Birim silinemedi',
    deleteQuestion: 'Bu birimi silmek istediginize emin misiniz?',
  },
}
/**
 * Derived from the keys above, so adding a kind there extends this type as well.
 */
export type CatalogueKind = keyof typeof CATALOGUE_KINDS

/**
 * Turns a loaded entry into form values, with null or missing texts as empty ones. A unit with a
 * null description gets an empty one, and gets no slug or iconName at all, because UNIT_FIELDS
 * doesn't list them.
 */
export function toEntryForm(entry: Entry, kind: CatalogueKind): EntryForm {
  // The type demands a name from the start. The loop replaces it, as both field lists contain
  // name.
  const form: EntryForm = { name: '', displayOrder: entry.displayOrder, isActive: entry.isActive }
  for (const { name } of CATALOGUE_KINDS[kind].fields) form[name] = entry[name] ?? ''
  return form
}
