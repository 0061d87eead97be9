import type { QueryKey, UseQueryOptions } from '@tanstack/react-query'
import { type ComponentType, useMemo, useState } from 'react'
import { prependMissingById } from '@/utils/lists'
import { AddNewButton } from './AddNewButton'
import { FormField } from './FormField'
import { type ChoiceList, SearchableSelect, type SelectOption } from './SearchableSelect'
import { useChoices } from './useChoices'

/**
 * The options of a short list, including records that were created in the form. `toOption` must be a stable function:
 * otherwise the form builds all options again at every key.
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
  /** The dialog that creates a record, which is then chosen. False for users who may not create one. */
  FormModal?: ComponentType<{ onClose: () => void; onCreated: (created: Created) => void }> | false
  onCreated: (created: Created) => void
}

/** Chooses an existing customer, supplier …, or creates a new one. */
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
  /** Keeps the open dialog even if the user loses the right to create records meanwhile. */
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
