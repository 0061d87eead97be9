/*
 * Lists all branches and lets the user add, edit, delete or choose the default one. The rows come
 * from one query, and the dialogs for the form and the deletion are managed by useRecordDialogs,
 * which this page tells how to find, show and delete a branch. Every write here marks the business
 * data as changed and then runs the same follow-up, which loads the user's own branches again and
 * refreshes the screens if the session has moved.
 */
import { useQuery } from '@tanstack/react-query'
import { Pencil, Plus, Trash2 } from 'lucide-react'
import { allBranchesQuery, type Branch, branchesApi } from '@/services/api/branches'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { ToneBadge } from '@/ui/ToneBadge'
import { recordIn } from '@/ui/useFreshRecord'
import { useRecordDialogs } from '@/ui/useRecordDialogs'
import { useWrite } from '@/ui/useWrite'
import { joined } from '@/utils/text'
import { BranchFormModal, EDIT_BRANCH } from './BranchFormModal'
import { useFollowBranches } from './useFollowBranches'

export default function BranchesPage() {
  const branches = useQuery(allBranchesQuery())
  // One function serves both writes of this page. The form modal makes its own, because it saves
  // by itself.
  const follow = useFollowBranches()
  // A single write for all rows, so while one change is pending the buttons of every row are
  // disabled and two changes can't overlap.
  const setDefault = useWrite({
    send: (id: string) => branchesApi.setDefaultBranch(id),
    changes: ['businesses'],
    done: 'Varsayılan şube değiştirildi',
    failed: 'Varsayılan şube değiştirilirken bir hata oluştu',
    onDone: follow,
  })
  const { create, edit, askToDelete, dialogs } = useRecordDialogs({
    // Looks the record up by id in the query that also fills the table, so no separate request for
    // a single branch is defined.
    queryOf: id => recordIn(allBranchesQuery(), id),
    title: EDIT_BRANCH,
    errorText: 'Şube bilgileri yüklenemedi.',
    // Also serves new records: without a branch the modal creates one.
    form: (branch, onClose) => <BranchFormModal branch={branch} onClose={onClose} />,
    // Built from the chosen branch, so the question names it and the request carries its id.
    deletionOf: ({ id, name }) => ({
      title: 'Şubeyi Sil',
      message: `"${name}" şubesini silmek istediğinize emin misiniz?`,
      confirmText: 'Evet, Sil',
      cancelText: 'İptal',
      send: () => branchesApi.deleteBranch(id),
      changes: ['businesses'],
      done: 'Şube başarıyla silindi',
      failed: 'Şube silinirken bir hata oluştu',
      onDone: follow,
    }),
  })
  // Built inside the component, because these cells need the write and the dialogs. The columns
  // that depend on the row alone are in COLUMNS.
  const columns: Column<Branch>[] = [
    ...COLUMNS,
    {
      header: 'Varsayılan',
      // The default branch shows a badge instead of the button. An inactive branch keeps the
      // button, but disabled, so it can't be made the default from here.
      cell: ({ id, isDefault, isActive }) =>
        isDefault ? (
          <ToneBadge tone="blue">Varsayılan</ToneBadge>
        ) : (
          <Button
            look="quiet"
            size="sm"
            disabled={!isActive || setDefault.isPending}
            onClick={() => setDefault.run(id)}
          >
            Varsayılan Yap
          </Button>
        ),
    },
    {
      header: 'Durum',
      cell: ({ isActive }) => <ToneBadge tone={isActive ? 'green' : 'gray'}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>,
    },
    {
      header: 'İşlemler',
      isActions: true,
      className: 'whitespace-nowrap',
      // The default branch has no delete button; another one must become the default first.
      cell: branch => (
        <>
          <IconButton icon={Pencil} label="Düzenle" onClick={() => edit(branch)} />
          {!branch.isDefault && <IconButton icon={Trash2} label="Sil" onClick={() => askToDelete(branch)} />}
        </>
      ),
    },
  ]
  return (
    <>
      <PageHeader title="Şube Yönetimi">
        <Button icon={Plus} onClick={create}>
          Yeni Şube
        </Button>
      </PageHeader>
      <QueryView query={branches} errorText="Şubeler yüklenemedi." empty="Henüz şube tanımlanmamış.">
        {rows => <DataTable label="Şubeler" rows={rows} columns={columns} />}
      </QueryView>
      {dialogs}
    </>
  )
}

/**
 * Missing values show a dash, so that the cell isn't blank. Being a module constant, it is read
 * only when the page renders and may stand below it.
 */
const COLUMNS: Column<Branch>[] = [
  {
    header: 'Şube',
    cell: ({ name, address }) => (
      <>
        <strong className="font-semibold">{name}</strong>
        {address && <span className="block text-muted text-sm">{address}</span>}
      </>
    ),
  },
  { header: 'Kod', from: 'md', cell: ({ code }) => code || '-' },
  { header: 'Şehir', from: 'lg', cell: ({ district, city }) => joined(', ', district, city) || '-' },
]
