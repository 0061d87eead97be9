import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import { type ReactNode, useState } from 'react'
import { EditedInPlace } from './EditedRecord'
import { useReplaceGuard } from './leaving'
import { UnsavedChanges } from './unsavedChanges'
import { recordIn } from './useFreshRecord'

interface FormInPlace<Row extends { id: string }, Key extends QueryKey> {
  query: UseQueryOptions<Row[], Error, Row[], Key>
  /** Shown if the record can't be fetched for its form. */
  errorText: string
  /** Gets undefined for a new record. */
  form: (record: Row | undefined, onClose: () => void) => ReactNode
}

/** The only form beside the rows of a list. Opening another one replaces it, and first asks about unsaved input. */
export function useFormInPlace<Row extends { id: string }, Key extends QueryKey>({
  query,
  errorText,
  form,
}: FormInPlace<Row, Key>) {
  const [opened, setOpened] = useState<{ id?: string; at: number } | null>(null)
  const { place, leave, question } = useReplaceGuard()
  const open = (id?: string) => leave(() => setOpened({ id, at: Date.now() }))
  const close = () => setOpened(null)
  return {
    isOpen: opened !== null,
    create: () => open(),
    edit: ({ id }: { id: string }) => open(id),
    /** To be called with the id of a record that the user has deleted. */
    closeFormOf: (id: string) => setOpened(open => (open?.id === id ? null : open)),
    openForm: (
      <>
        <UnsavedChanges key={opened?.at} value={place}>
          {opened?.id && (
            <EditedInPlace query={recordIn(query, opened.id)} errorText={errorText}>
              {record => form(record, close)}
            </EditedInPlace>
          )}
          {opened && !opened.id && form(undefined, close)}
        </UnsavedChanges>
        {question}
      </>
    ),
  }
}
