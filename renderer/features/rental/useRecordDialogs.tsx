import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import { type ComponentType, useState } from 'react'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { NewOrEditedRecord } from '@/ui/EditedRecord'

export interface RecordFormProps<Row> {
  /** None for a new one. */
  record?: Row
  onClose: () => void
}

interface Deletion {
  title: string
  message: string
  send: () => Promise<unknown>
  done: string
  failed: string
}

type Open<Row> = { what: 'form'; record: Row | 'new' } | { what: 'deletion'; record: Row }

/**
 * The dialogs of a list whose records are added, changed and deleted on the spot. A record is read anew before its form
 * opens: since the list was read a colleague may have named another price, or handed the vehicle over.
 */
export function useRecordDialogs<Answer, Row extends { id: string }, Key extends QueryKey>(
  Form: ComponentType<RecordFormProps<Row>>,
  queryOf: (id: string) => UseQueryOptions<Answer, Error, Row, Key>,
  deletionOf: (record: Row) => Deletion,
) {
  const [open, setOpen] = useState<Open<Row> | null>(null)
  const close = () => setOpen(null)
  return {
    create: () => setOpen({ what: 'form', record: 'new' }),
    /** The buttons of a record's card or row. */
    actionsOf: (record: Row) => (
      <EditAndDelete
        onEdit={() => setOpen({ what: 'form', record })}
        onDelete={() => setOpen({ what: 'deletion', record })}
      />
    ),
    dialogs: (
      <>
        {open?.what === 'form' && (
          <NewOrEditedRecord
            record={open.record}
            queryOf={queryOf}
            title="Düzenle"
            errorText="Kayıt yüklenemedi"
            onClose={close}
          >
            {record => <Form record={record ?? undefined} onClose={close} />}
          </NewOrEditedRecord>
        )}
        {open?.what === 'deletion' && (
          <ConfirmWrite
            confirmText="Evet, Sil"
            cancelText="İptal"
            changes={['vehicles']}
            onClose={close}
            {...deletionOf(open.record)}
          />
        )}
      </>
    ),
  }
}
