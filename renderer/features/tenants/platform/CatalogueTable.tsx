/*
 * Shows the categories or units of the catalogue in a table, with buttons to switch an entry on or
 * off, edit it or delete it. The kind selects the columns, the texts and the server calls, so one
 * component serves both. Switching and deleting write directly from the row, while editing only
 * stores the entry's id, which mounts the dialog that loads and saves the entry itself.
 */
import { CircleCheck, CircleOff, Pencil, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { CATALOGUE_KINDS, type CatalogueKind, type Entry } from './catalogueKinds'
import { EntryDialog } from './EntryDialog'

const ORDER: Column<Entry> = { header: 'Sira', cell: ({ displayOrder }) => displayOrder }

const DESCRIPTION: Column<Entry> = {
  header: 'Aciklama',
  from: 'lg',
  // The text is cut to two lines, so the title attribute carries the whole of it. It takes
  // undefined but not null, hence the conversion.
  cell: ({ description }) => (
    <span className="line-clamp-2 max-w-80" title={description ?? undefined}>
      {description || '-'}
    </span>
  ),
  // Gives nothing for a missing description, where the cell shows a dash.
  note: ({ description }) =>
    description && (
      <span className="line-clamp-2" title={description}>
        {description}
      </span>
    ),
}

/**
 * An inactive entry reads as awaiting approval, even if it was active before and has been switched
 * off: both cases are just isActive being false.
 */
const STATUS: Column<Entry> = {
  header: 'Durum',
  cell: ({ isActive }) => (
    <ToneBadge tone={isActive ? 'green' : 'amber'}>{isActive ? 'Aktif' : 'Onay Bekliyor'}</ToneBadge>
  ),
}

/**
 * Tells only whether a business suggested the entry, not which one. Without a tenant id it counts
 * as the system's own.
 */
const SOURCE: Column<Entry> = {
  header: 'Kaynak',
  from: 'md',
  cell: ({ suggestedByTenantId }) => (
    <ToneBadge tone={suggestedByTenantId ? 'blue' : 'gray'}>
      {suggestedByTenantId ? 'Isletme Onerisi' : 'Sistem'}
    </ToneBadge>
  ),
}

const CATEGORY_COLUMNS: Column<Entry>[] = [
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

const UNIT_COLUMNS: Column<Entry>[] = [
  ORDER,
  { header: 'Birim Adi', isMain: true, cell: ({ name }) => name },
  { header: 'Kisaltma', from: 'sm', cell: ({ shortCode }) => shortCode },
  DESCRIPTION,
  STATUS,
  SOURCE,
]

/**
 * A kind added to CATALOGUE_KINDS without columns here fails to compile.
 */
const COLUMNS = { categories: CATEGORY_COLUMNS, units: UNIT_COLUMNS } satisfies Record<CatalogueKind, Column<Entry>[]>

export function CatalogueTable({ kind, entries }: { kind: CatalogueKind; entries: readonly Entry[] }) {
  const texts = CATALOGUE_KINDS[kind]
  const [editedId, setEditedId] = useState('')
  // Sends isActive alone, as the opposite of what the row shows: a row with true sends false. The
  // entry's other fields aren't part of the request.
  const toggle = useWrite({
    send: ({ id, isActive }: Entry) => texts.update(id, { isActive: !isActive }),
    changes: ['products'],
    done: texts.changed,
    failed: texts.notChanged,
  })
  const removal = useWrite({
    send: texts.remove,
    changes: ['products'],
    done: texts.deleted,
    failed: texts.notDeleted,
  })
  // Both writes are shared by the whole table, so while one runs, the switch and delete buttons of
  // every row are disabled. Editing stays possible.
  const isBusy = toggle.isPending || removal.isPending
  const actions: Column<Entry> = {
    header: 'Islemler',
    isActions: true,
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
        <IconButton icon={Pencil} label="Duzenle" onClick={() => setEditedId(entry.id)} />
        <IconButton
          icon={Trash2}
          label="Sil"
          className="text-red-ink!"
          disabled={isBusy}
          onClick={() => window.confirm(texts.deleteQuestion) && removal.run(entry.id)}
        />
      </>
    ),
  }
  return (
    <>
      <DataTable
        label={texts.label}
        rows={entries}
        columns={[...COLUMNS[kind], actions]}
        rowClass={({ isActive }) => (isActive ? '' : 'bg-amber-soft')}
      />
      {editedId && <EntryDialog kind={kind} id={editedId} onClose={() => setEditedId('')} />}
    </>
  )
}
