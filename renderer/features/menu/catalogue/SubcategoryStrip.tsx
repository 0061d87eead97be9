import { useQuery } from '@tanstack/react-query'
import { Pencil, Plus, Trash2 } from 'lucide-react'
import { menuSubcategoriesApi, menuSubcategoriesQuery } from '@/services/api/menu'
import { Button, IconButton } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { SubcategoryDialog } from './CategoryDialog'
import { menuErrorText } from './menuErrors'

export function SubcategoryStrip({ categoryId }: { categoryId: string }) {
  const { data, isError, refetch } = useQuery(menuSubcategoriesQuery(categoryId))
  const { create, edit, askToDelete, dialogs } = useRecordDialogs({
    queryOf: id => recordIn(menuSubcategoriesQuery(categoryId), id),
    title: 'Alt Kategori Düzenle',
    errorText: 'Alt kategori yüklenemedi',
    form: (subcategory, onClose) => (
      <SubcategoryDialog subcategory={subcategory} categoryId={categoryId} onClose={onClose} />
    ),
    deletionOf: ({ id, name }) => ({
      title: 'Alt Kategori Sil',
      message: `${name} alt kategorisini silmek istediğinize emin misiniz? Bu alt kategorideki menü öğeleri silinmez, alt kategori bağlantıları kaldırılır.`,
      confirmText: 'Sil',
      cancelText: 'İptal',
      send: () => menuSubcategoriesApi.delete(id),
      changes: ['products'],
      done: 'Alt kategori başarıyla silindi',
      failed: 'Alt kategori silinirken hata oluştu',
      errorText: menuErrorText,
    }),
  })
  return (
    <section aria-label="Alt Kategoriler" className="mb-4 flex flex-wrap items-center gap-2">
      <h3 className="font-medium text-sm">Alt Kategoriler</h3>
      {isError && !data && (
        <ErrorState variant="inline" message="Alt kategoriler yüklenemedi" onRetry={() => refetch()} />
      )}
      {data?.length === 0 && <p className="text-muted text-sm">Bu kategoride henüz alt kategori yok</p>}
      {data?.map(subcategory => {
        const { id, name, itemCount = 0, isActive } = subcategory
        return (
          <span key={id} className="flex items-center rounded-full border border-line bg-surface pl-3 text-sm">
            {name} ({itemCount}){!isActive && <span className="ml-1 text-red-ink">Pasif</span>}
            <IconButton icon={Pencil} label={`${name}: Düzenle`} onClick={() => edit(subcategory)} />
            <IconButton icon={Trash2} label={`${name}: Sil`} onClick={() => askToDelete(subcategory)} />
          </span>
        )
      })}
      <Button look="quiet" size="sm" icon={Plus} onClick={create}>
        Alt Kategori Ekle
      </Button>
      {dialogs}
    </section>
  )
}
