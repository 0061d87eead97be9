/*
 * Offers two ways to add a line of work: picking a defined job, which passes the whole job to the
 * parent, or asking for an empty row.
 */
import { Plus } from 'lucide-react'
import { type JobDefinition, jobDefinitionsQuery } from '@/services/api/maintenance'
import { Button } from '@/ui/Button'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useChoices } from '@/ui/useChoices'
import { formatMoney } from '@/utils/money'

interface JobPickerProps {
  onPick: (job: JobDefinition) => void
  onAddFreeRow: () => void
}

/** Adds work to a list: one of the business's own jobs, or an empty row to type in. */
export function JobPicker({ onPick, onAddFreeRow }: JobPickerProps) {
  // The chosen value is always empty because this select adds items and doesn't hold a choice. A
  // job without a price gets no second line in the options.
  const { rows, list } = useChoices(jobDefinitionsQuery(), '')
  return (
    <div className="flex flex-wrap gap-3">
      <SearchableSelect
        {...list}
        required
        className="min-w-60 flex-1"
        aria-label="İş tanımı"
        options={rows.map(({ id, name, defaultPrice }) => ({
          value: id,
          label: name,
          subLabel: formatMoney(defaultPrice, { missing: '' }) || undefined,
        }))}
        placeholder="İş tanımından ekle..."
        emptyMessage="İş tanımı yok"
        onChange={id => {
          // The select reports just an id, so the full job is looked up here; an id that isn't
          // among the rows does nothing.
          const job = rows.find(row => row.id === id)
          if (job) onPick(job)
        }}
      />
      <Button look="secondary" icon={Plus} onClick={onAddFreeRow}>
        Serbest Satır
      </Button>
    </div>
  )
}
