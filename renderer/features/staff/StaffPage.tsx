/*
 * Loads the staff list, shows totals and a searchable, filterable set of cards, and opens a dialog
 * for adding an employee. The page component owns the query and the dialog flag, while `StaffList`
 * owns the search text and the status choice. `StaffList` is rendered from the loaded members, so
 * its filters work on data already in memory and send no request. Both the header button and the
 * action of the empty state set the same flag.
 */
import { useQuery } from '@tanstack/react-query'
import { UserPlus, Users } from 'lucide-react'
import { useState } from 'react'
import { allStaffQuery, type StaffMember } from '@/services/api/staff'
import { staffPerson } from '@/services/staffName'
import { Button } from '@/ui/Button'
import { EmptyState } from '@/ui/EmptyState'
import { FigureCard } from '@/ui/FigureCard'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { normalizeSearchText } from '@/utils/text'
import { AddStaffModal } from './AddStaffModal'
import { StaffCard } from './StaffCard'

/**
 * The dialog sits outside `QueryView`, so the header button can open it whatever state the list
 * query is in. It is mounted just while `isAdding` is true, so each opening starts with a fresh
 * dialog.
 */
export default function StaffPage() {
  const staff = useQuery(allStaffQuery())
  const [isAdding, setAdding] = useState(false)
  return (
    <>
      <PageHeader title="Personel" subtitle="Personel yonetimi">
        <Button icon={UserPlus} onClick={() => setAdding(true)}>
          Yeni Personel
        </Button>
      </PageHeader>
      <QueryView
        query={staff}
        loading={<PageLoader />}
        errorTitle="Personel listesi yuklenemedi"
        errorText="Veriler yuklenirken bir hata olustu."
      >
        {members => <StaffList members={members} onAdd={() => setAdding(true)} />}
      </QueryView>
      {isAdding && <AddStaffModal onClose={() => setAdding(false)} />}
    </>
  )
}

/**
 * There is no entry for "all": the empty string that `StaffList` starts with stands for it, and
 * `matches` then skips the status test.
 */
const STATUS_OPTIONS = [
  { value: 'active', label: 'Aktif' },
  { value: 'inactive', label: 'Pasif' },
]

/**
 * Name and e-mail are joined into one text, so a search may run across the space between first and
 * last name. Both sides pass through the same normalizing, otherwise equal words could differ.
 * With status 'inactive' the comparison `status === 'active'` gives false, which equals `isActive`
 * just for inactive members.
 */
function matches(member: StaffMember, search: string, status: string) {
  const { firstName, lastName, email } = staffPerson(member)
  const text = normalizeSearchText(`${firstName} ${lastName} ${email}`)
  return text.includes(normalizeSearchText(search)) && (!status || (status === 'active') === member.isActive)
}

function StaffList({ members, onAdd }: { members: readonly StaffMember[]; onAdd: () => void }) {
  const [search, setSearch] = useState('')
  const [status, setStatus] = useState('')
  // Counted from the full list, not from `shown`, so the three figures stay put while the user
  // filters. With 10 members of whom 7 are active, the cards read 10, 7 and 3.
  const active = members.filter(({ isActive }) => isActive).length
  const shown = members.filter(member => matches(member, search, status))
  return (
    <>
      <div className="mb-4 grid grid-cols-3 gap-4">
        <FigureCard label="Toplam" value={members.length} />
        <FigureCard label="Aktif" value={active} tone="green" />
        <FigureCard label="Pasif" value={members.length - active} tone="red" />
      </div>
      <div className="grid gap-3 cw-sm:grid-cols-[minmax(0,30rem)_14rem]">
        <TextInput
          type="search"
          aria-label="Personel ara"
          placeholder="Ad, soyad veya email ara..."
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
        <SelectInput
          aria-label="Durum"
          placeholder="Tum Durumlar"
          options={STATUS_OPTIONS}
          value={status}
          onChange={event => setStatus(event.target.value)}
        />
      </div>
      <p className="my-3 text-muted">{shown.length} personel bulundu</p>
      {shown.length > 0 ? (
        <ul className="card-grid">
          {shown.map(member => (
            <StaffCard key={member.id} staff={member} />
          ))}
        </ul>
      ) : (
        <EmptyState
          icon={Users}
          title="Personel bulunamadi"
          {...(search || status
            ? { description: 'Arama kriterlerinize uygun personel bulunamadi.' }
            : {
                description: 'Henuz personel eklenmemis.',
                action: { label: 'Personel Ekle', onClick: onAdd },
              })}
        />
      )}
    </>
  )
}
