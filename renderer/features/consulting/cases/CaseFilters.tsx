/*
 * Filter bar shared by the list and the board of cases. The values and their setters come from the
 * caller's list object, so no filter state is kept here, and a change hands over just the keys it
 * affects. The view decides what is offered: the board requires a case type, disables the search
 * and has no stage or overdue filter. The stage field depends on the chosen type, from which it
 * loads its options.
 */
import { useQuery } from '@tanstack/react-query'
import { caseStagesQuery } from '@/services/api/consultingSetup'
import { CASE_STATUS_LABELS } from '@/services/enums/consulting'
import { toSelectOptions } from '@/services/enums/options'
import { Checkbox } from '@/ui/Checkbox'
import { FilterSelect } from '@/ui/FilterSelect'
import type { usePagedList } from '@/ui/usePagedList'
import { CaseTypeField, StaffField } from '../choices'
import { FilterBar, StatusFilter } from '../filters'

export type CaseView = 'list' | 'board'

/**
 * The unset value of each filter. `CaseFilterValues` is derived from this object, so a new filter
 * starts here. Other code relies on the empty string as "not chosen": `CaseBoard` and `StageField`
 * don't fetch while `caseTypeId` is empty.
 */
export const NO_CASE_FILTERS = { caseTypeId: '', stageId: '', status: '', assignedStaffId: '', overdueOnly: false }
export type CaseFilterValues = typeof NO_CASE_FILTERS

const STATUS_OPTIONS = toSelectOptions(CASE_STATUS_LABELS)

interface CaseFiltersProps {
  list: Pick<
    ReturnType<typeof usePagedList<object, CaseFilterValues>>,
    'filters' | 'setFilters' | 'search' | 'setSearch' | 'clear'
  >
  view: CaseView
}

/** Filters of both views. The board disables or hides those that it ignores; they keep their values for the list. */
export function CaseFilters({ list, view }: CaseFiltersProps) {
  // Choosing another case type also resets `stageId`, because the stage options are loaded per
  // type. A stage of the old type would otherwise go on filtering without being among the options.
  const { filters, setFilters } = list
  const isBoard = view === 'board'
  return (
    <FilterBar list={list} placeholder="Dosya no, başlık, müşteri..." isSearchDisabled={isBoard}>
      <CaseTypeField
        label="Dosya Tipi"
        required={isBoard}
        canClear
        placeholder={isBoard ? 'Tip seçin' : 'Tüm tipler'}
        className="w-40"
        value={filters.caseTypeId}
        onValueChange={caseTypeId => setFilters({ caseTypeId, stageId: '' })}
      />
      {!isBoard && <StageField filters={filters} onChange={stageId => setFilters({ stageId })} />}
      <StatusFilter list={list} options={STATUS_OPTIONS} all={isBoard ? 'Aktif (varsayılan)' : 'Tüm durumlar'} />
      <StaffField
        label="Personel"
        placeholder="Tüm personel"
        className="w-40"
        value={filters.assignedStaffId}
        onValueChange={assignedStaffId => setFilters({ assignedStaffId })}
      />
      {!isBoard && (
        <Checkbox
          className="py-2.5"
          checked={filters.overdueOnly}
          onChange={event => setFilters({ overdueOnly: event.target.checked })}
        >
          Sadece gecikmiş
        </Checkbox>
      )}
    </FilterBar>
  )
}

interface StageFieldProps {
  filters: CaseFilterValues
  onChange: (stageId: string) => void
}

function StageField({ filters: { caseTypeId, stageId }, onChange }: StageFieldProps) {
  // The empty default covers both the time without a type, when nothing is fetched and the field
  // is disabled, and the time until the stages of a new type arrive.
  const { data: stages = [] } = useQuery({ ...caseStagesQuery(caseTypeId), enabled: caseTypeId !== '' })
  return (
    <FilterSelect
      label="Aşama"
      className="w-40"
      all={caseTypeId ? 'Tüm aşamalar' : 'Önce tip seçin'}
      disabled={!caseTypeId}
      options={stages.map(({ id, name }) => ({ value: id, label: name }))}
      value={stageId}
      onChange={onChange}
    />
  )
}
