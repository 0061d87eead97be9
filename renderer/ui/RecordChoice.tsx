import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import { type ComponentType, useMemo, useState } from 'react'
import { prependMissingById } from '@/utils/lists'
import { AddNewButton } from './AddNewButton'
import { FormField } from './FormField'
import { type ChoiceList, SearchableSelect, type SelectOption } from './SearchableSelect'
import { useChoices } from './useChoices'

/**
 * All records of a short list to choose from, with those that were entered on the spot. `toOption` must stay the same
 * function: a form renders at every key.
 */
export function useRecordChoice<Row extends Listed, Listed extends { id: string }, Key extends QueryKey>(
  query: UseQueryOptions<Row[], Error, Row[], Key>,
  chosenId: string,
  toOption: (record: Listed) => SelectOption,
) {
  const { rows, list } = useChoices(query, chosenId)
  const [created, setCreated] = useState<Listed[]>([])
  const choice = useMemo(() => {
    const all = prependMissingById<Listed>(rows, created)
    return { all, options: all.map(toOption), find: (id: string) => all.find(record => record.id === id) }
  }, [rows, created, toOption])
  return { ...choice, list, add: (record: Listed) => setCreated(before => [...before, record]) }
}

interface RecordChoiceProps<Created> {
  label: string
  required?: boolean
  placeholder?: string
  options: readonly SelectOption[]
  list: ChoiceList
  onValueChange: (id: string) => void
  /** Enters one on the spot, which is chosen at once. Left out for who may not. */
  FormModal?: ComponentType<{ onClose: () => void; onCreated: (created: Created) => void }> | false
  onCreated: (created: Created) => void
}

/** One of the known customers, suppliers …, or a new one. */
export function RecordChoice<Created extends { id: string }>({
  label,
  required,
  placeholder,
  options,
  list,
  onValueChange,
  FormModal,
  onCreated,
}: RecordChoiceProps<Created>) {
  /** Stays open when the right to it is taken meanwhile. */
  const [OpenModal, setOpenModal] = useState<typeof FormModal>()
  return (
    <>
      <FormField
        label={label}
        required={required}
        action={FormModal && <AddNewButton label={`Yeni ${label}`} onClick={() => setOpenModal(() => FormModal)} />}
      >
        <SearchableSelect
          {...list}
          required={required}
          options={options}
          onChange={onValueChange}
          placeholder={placeholder}
          emptyMessage={`${label} bulunamadı`}
        />
      </FormField>
      {OpenModal && (
        <OpenModal
          onCreated={created => {
            onCreated(created)
            onValueChange(created.id)
          }}
          onClose={() => setOpenModal(undefined)}
        />
      )}
    </>
  )
}
