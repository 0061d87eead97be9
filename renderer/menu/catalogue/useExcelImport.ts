import { MENU_QUERIES, menuCategoriesApi, menuItemsApi } from '@/services/api/menu'
import { useWrite } from '@/ui/useWrite'
import { countsText } from '../countsText'

const IMPORTS = {
  categories: {
    send: menuCategoriesApi.importExcel,
    added: 'kategori eklendi',
    failed: 'Kategori içe aktarımı başarısız',
  },
  items: { send: menuItemsApi.importExcel, added: 'ürün eklendi', failed: 'Ürün içe aktarımı başarısız' },
}

/** Adds the categories or dishes that an Excel file lists. The server reads the file. */
export function useExcelImport(kind: keyof typeof IMPORTS) {
  const { send, added, failed } = IMPORTS[kind]
  return useWrite({
    send: (file: File) => send(file),
    refreshes: MENU_QUERIES,
    done: ({ data: { imported, skipped, categoriesCreated } }) =>
      countsText([
        [imported, added],
        [skipped, 'atlandı'],
        [categoriesCreated, 'kategori oluşturuldu'],
      ]),
    failed,
  })
}
