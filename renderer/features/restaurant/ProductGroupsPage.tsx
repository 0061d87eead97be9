import { useQuery } from '@tanstack/react-query'
import { Group, Plus, Printer } from 'lucide-react'
import { type PrinterSetting, printersQuery } from '@/services/api/printers'
import { type ProductGroup, productGroupsApi, productGroupsQuery } from '@/services/api/productGroups'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { Button } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { EmptyState } from '@/ui/EmptyState'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { factsIn } from '@/ui/seenFacts'
import { ToneBadge } from '@/ui/ToneBadge'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { ProductGroupModal } from './setup/ProductGroupModal'

/** Groups of dishes, each with the printer of its kitchen tickets. */
export default function ProductGroupsPage() {
  const groups = useQuery(productGroupsQuery())
  const { data: printers = [] } = useQuery(printersQuery())
  const { create, actionsOf, dialogs } = useRecordDialogs({
    queryOf: id => recordIn(productGroupsQuery(), id),
    title: 'Ürün Grubunu Düzenle',
    errorText: 'Ürün grubu yüklenemedi',
    form: (group, onClose) => <ProductGroupModal group={group} printers={printers} onClose={onClose} />,
    deletionOf: group => ({
      title: 'Ürün Grubunu Sil',
      message: deletionQuestion(groupIn(groups.data, group.id) ?? group),
      confirmText: 'Sil',
      cancelText: 'İptal',
      seen: factsIn(productGroupsQuery(), rows => groupIn(rows, group.id)?.menuItemCount),
      send: () => productGroupsApi.delete(group.id),
      changes: ['settings'],
      done: 'Ürün grubu başarıyla silindi',
      failed: 'Ürün grubu silinirken hata oluştu',
    }),
  })
  const actions = { header: 'İşlemler', isActions: true, cell: actionsOf }
  return (
    <>
      <PageHeader title="Ürün Grupları" subtitle="Ürün gruplarını yapılandırın ve yönetin">
        <Button icon={Plus} onClick={create}>
          Yeni Grup
        </Button>
      </PageHeader>
      <QueryView
        query={groups}
        loading={<PageLoader />}
        errorText="Ürün grupları yüklenemedi"
        empty={
          <EmptyState
            icon={Group}
            title="Henüz ürün grubu eklenmemiş"
            description="Ürün grupları oluşturarak ürünlerinizi kategorize edebilirsiniz."
            action={{ label: 'İlk Grubu Ekle', onClick: create }}
          />
        }
      >
        {rows => <DataTable label="Ürün Grupları" rows={rows} columns={[...groupColumns(printers), actions]} />}
      </QueryView>
      {dialogs}
    </>
  )
}

const groupIn = (groups: readonly ProductGroup[] = [], wantedId: string) => groups.find(({ id }) => id === wantedId)

function deletionQuestion({ name, menuItemCount = 0 }: ProductGroup) {
  const question = `"${name}" ürün grubunu silmek istediğinize emin misiniz?`
  const warning = `Bu gruba atanmış ${menuItemCount} ürün bulunmaktadır. Silme işlemi bu ürünlerin grup atamasını kaldırabilir.`
  return menuItemCount > 0 ? `${question}\n\n${warning}` : question
}

const groupColumns = (printers: readonly PrinterSetting[]): Column<ProductGroup>[] => [
  { header: 'Grup Adı', cell: ({ name }) => <span className="font-medium">{name}</span> },
  { header: 'Açıklama', from: 'lg', cell: ({ description }) => description || '-' },
  { header: 'Sıralama', from: 'lg', cell: ({ displayOrder = 0 }) => String(displayOrder) },
  {
    header: 'Durum',
    cell: ({ isActive }) => <ActiveBadge isActive={isActive} />,
  },
  { header: 'Yazıcı', cell: group => <PrinterNames names={printerNamesOf(group, printers)} /> },
  { header: 'Ürün Sayısı', from: 'md', cell: ({ menuItemCount = 0 }) => String(menuItemCount) },
]

function printerNamesOf({ printerNames, printerSettingIds = [] }: ProductGroup, printers: readonly PrinterSetting[]) {
  if (printerNames?.length) return printerNames
  return printerSettingIds.flatMap(id => printers.find(printer => printer.id === id)?.name ?? [])
}

const PrinterNames = ({ names }: { names: readonly string[] }) =>
  names.length > 0 ? (
    <span className="flex flex-wrap gap-1">
      {names.map(name => (
        <ToneBadge key={name} tone="gray">
          <Printer size={12} aria-hidden />
          {name}
        </ToneBadge>
      ))}
    </span>
  ) : (
    '-'
  )
