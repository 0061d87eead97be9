import { useRef } from 'react'
import { menuCategoriesApi, menuItemsApi } from '@/services/api/menu'
import { FileInput } from '@/ui/FileInput'
import { useWrite } from '@/ui/useWrite'
import { countsText } from '../countsText'

const IMPORTS = {
  categories: {
    send: menuCategoriesApi.importExcel,
    fileLabel: 'Kategori Excel dosyası',
    added: 'kategori eklendi',
    failed: 'Kategori içe aktarımı başarısız',
  },
  items: {
    send: menuItemsApi.importExcel,
    fileLabel: 'Ürün Excel dosyası',
    added: 'ürün eklendi',
    failed: 'Ürün içe aktarımı başarısız',
  },
}

/** Adds the categories or dishes that an Excel file lists. The server reads the file. */
export function useExcelImport(kind: keyof typeof IMPORTS) {
  const { send, fileLabel, added, failed } = IMPORTS[kind]
  const chooser = useRef<HTMLInputElement>(null)
  const { isPending, run } = useWrite({
    send: (file: File, { idempotencyKey }) => send(file, idempotencyKey),
    changes: ['products'],
    done: ({ imported, skipped, categoriesCreated }) =>
      countsText([
        [imported, added],
        [skipped, 'atlandı'],
        [categoriesCreated, 'kategori oluşturuldu'],
      ]),
    failed,
  })
  return {
    isPending,
    chooseFile: () => chooser.current?.click(),
    /** Hidden, but it must be rendered: `chooseFile` clicks it. */
    fileInput: (
      <FileInput
        ref={chooser}
        hidden
        accept=".xlsx,.xls"
        aria-label={fileLabel}
        onChoose={([file]) => file && run(file)}
      />
    ),
  }
}
