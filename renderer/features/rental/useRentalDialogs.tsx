/*
 * Adapts the general record dialogs to the car rental by fixing the Turkish texts and the data
 * that a deletion changes. Callers supply the form component, the query for one record and the
 * wording of its deletion.
 */
import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import type { ComponentType } from 'react'
import { useRecordDialogs } from '@/ui/useRecordDialogs'

export interface RecordFormProps<Row> {
  /** Undefined for a new record. */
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

/** The dialogs of a list of the car rental. */
export const useRentalDialogs = <Answer, Row extends { id: string }, Key extends QueryKey>(
  Form: ComponentType<RecordFormProps<Row>>,
  queryOf: (id: string) => UseQueryOptions<Answer, Error, Row, Key>,
  deletionOf: (record: Row) => Deletion,
  listKey?: QueryKey,
) =>
  useRecordDialogs({
    queryOf,
    listKey,
    title: 'Düzenle',
    errorText: 'Kayıt yüklenemedi',
    form: (record, onClose) => <Form record={record} onClose={onClose} />,
    // The button texts and changes are added here, which is why Deletion doesn't have them.
    deletionOf: record => ({
      confirmText: 'Evet, Sil',
      cancelText: 'İptal',
      changes: ['vehicles'],
      ...deletionOf(record),
    }),
  })
