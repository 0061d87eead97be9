import { CircleCheck, CircleOff, Pencil, Trash2 } from 'lucide-react'
import { useState } from 'react'
import {
  type CatalogueEntry,
  type GlobalCategory,
  type GlobalUnit,
  globalCatalogApi,
} from '@/services/api/globalCatalog'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { CategoryDialog, UnitDialog } from './CatalogueDialogs'

export function CategoryTable({ categories }: { categories: readonly GlobalCategory[] }) {
  const [editedId, setEditedId] = useState('')
  return (
    <>
      <EntryTable
        label="Kategoriler"
        rows={categories}
        columns={CATEGORY_COLUMNS}
        texts={{
          changed: 'Kategori guncellendi',
          notChanged: 'Kategori guncellenemedi',
          deleted: 'Kategori silindi',
          notDeleted: 'Kategori silinemedi',
          question: 'Bu kategoriyi silmek istediginize emin misiniz?',
        }}
        setActive={(id, isActive) => globalCatalogApi.manageCategory(id, { isActive })}
        remove={globalCatalogApi.deleteCategory}
        onEdit={setEditedId}
      />
      {editedId && <CategoryDialog id={editedId} onClose={() => setEditedId('')} />}
    </>
  )
}

export function UnitTable({ units }: { units: readonly GlobalUnit[] }) {
  const [editedId, setEditedId] = useState('')
  return (
    <>
      <EntryTable
        label="Birimler"
        rows={units}
        columns={UNIT_COLUMNS}
        texts={{
          changed: 'Birim guncellendi',
          notChanged: 'Birim guncellenemedi',
          deleted: 'Birim silindi',
          notDeleted: 'Birim silinemedi',
          question: 'Bu birimi silmek istediginize emin misiniz?',
        }}
        setActive={(id, isActive) => globalCatalogApi.manageUnit(id, { isActive })}
        remove={globalCatalogApi.deleteUnit}
        onEdit={setEditedId}
      />
      {editedId && <UnitDialog id={editedId} onClose={() => setEditedId('')} />}
    </>
  )
}

const ORDER: Column<CatalogueEntry> = { header: 'Sira', cell: ({ displayOrder }) => displayOrder }

const DESCRIPTION: Column<CatalogueEntry> = {
  header: 'Aciklama',
  from: 'lg',
  cell: ({ description }) => (
    <span className="line-clamp-2 max-w-80" title={description ?? undefined}>
      {description || '-'}
    </span>
  ),
  note: ({ description }) =>
    description && (
      <span className="line-clamp-2" title={description}>
        {description}
      </span>
    ),
}

const STATUS: Column<CatalogueEntry> = {
  header: 'Durum',
  cell: ({ isActive }) => (
    <ToneBadge tone={isActive ? 'green' : 'amber'}>{isActive ? 'Aktif' : 'Onay Bekliyor'}</ToneBadge>
  ),
}

const SOURCE: Column<CatalogueEntry> = {
  header: 'Kaynak',
  from: 'md',
  cell: ({ suggestedByTenantId }) => (
    <ToneBadge tone={suggestedByTenantId ? 'blue' : 'gray'}>
      {suggestedByTenantId ? 'Isletme Onerisi' : 'Sistem'}
    </ToneBadge>
  ),
}

const CATEGORY_COLUMNS: Column<GlobalCategory>[] = [
  ORDER,
  {
    header: 'Kategori',
    isMain: true,
    cell: ({ name, iconName }) => (
      <>
        {name} {iconName && <span className="text-faint text-sm">({iconName})</span>}
      </>
    ),
  },
  DESCRIPTION,
  { header: 'Slug', from: 'xl', cell: ({ slug }) => slug || '-' },
  STATUS,
  SOURCE,
]

const UNIT_COLUMNS: Column<GlobalUnit>[] = [
  ORDER,
  { header: 'Birim Adi', isMain: true, cell: ({ name }) => name },
  { header: 'Kisaltma', from: 'sm', cell: ({ shortCode }) => shortCode },
  DESCRIPTION,
  STATUS,
  SOURCE,
]

interface EntryTableProps<Entry> {
  label: string
  rows: readonly Entry[]
  columns: readonly Column<Entry>[]
  texts: Record<'changed' | 'notChanged' | 'deleted' | 'notDeleted' | 'question', string>
  setActive: (id: string, isActive: boolean) => Promise<unknown>
  remove: (id: string) => Promise<unknown>
  onEdit: (id: string) => void
}

function EntryTable<Entry extends CatalogueEntry>({
  label,
  rows,
  columns,
  texts,
  setActive,
  remove,
  onEdit,
}: EntryTableProps<Entry>) {
  const toggle = useWrite({
    send: ({ id, isActive }: Entry) => setActive(id, !isActive),
    changes: ['products'],
    done: texts.changed,
    failed: texts.notChanged,
  })
  const removal = useWrite({
    send: ({ id }: Entry) => remove(id),
    changes: ['products'],
    done: texts.deleted,
    failed: texts.notDeleted,
  })
  const isBusy = toggle.isPending || removal.isPending
  const actions: Column<Entry> = {
    header: 'Islemler',
    className: 'whitespace-nowrap',
    cell: entry => (
      <>
        <IconButton
          icon={entry.isActive ? CircleOff : CircleCheck}
          label={entry.isActive ? 'Pasiflestir' : 'Onayla'}
          className={entry.isActive ? '' : 'text-green-ink!'}
          disabled={isBusy}
          onClick={() => toggle.run(entry)}
        />
        <IconButton icon={Pencil} label="Duzenle" onClick={() => onEdit(entry.id)} />
        <IconButton
          icon={Trash2}
          label="Sil"
          className="text-red-ink!"
          disabled={isBusy}
          onClick={() => window.confirm(texts.question) && removal.run(entry)}
        />
      </>
    ),
  }
  return (
    <DataTable
      label={label}
      rows={rows}
      columns={[...columns, actions]}
      rowClass={({ isActive }) => (isActive ? '' : 'bg-amber-soft')}
    />
  )
}
