import { useQuery } from '@tanstack/react-query'
import { useMemo, useState } from 'react'
import { allCustomersQuery, type Customer, customerCompany, customerName } from '@/services/api/customers'
import { Checkbox } from '@/ui/Checkbox'
import { type Column, DataTable } from '@/ui/DataTable'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'
import { TextInput } from '@/ui/TextInput'
import { ToneBadge } from '@/ui/ToneBadge'
import { phoneContains } from '@/utils/phones'
import { toggleIn } from '@/utils/sets'
import { joined, normalizeSearchText } from '@/utils/text'

interface RecipientListProps {
  /** Ids in the order in which they were selected. */
  chosen: ReadonlySet<string>
  onChange: (chosen: ReadonlySet<string>) => void
}

export function RecipientList(props: RecipientListProps) {
  const customers = useQuery(allCustomersQuery())
  const { size } = props.chosen
  return (
    <Panel title="Musteri Secimi" actions={size > 0 && <ToneBadge tone="blue">{size} musteri secili</ToneBadge>}>
      <QueryView query={customers} errorText="Müşteriler yüklenemedi.">
        {all => <Recipients all={all} {...props} />}
      </QueryView>
    </Panel>
  )
}

function Recipients({ all, chosen, onChange }: RecipientListProps & { all: readonly Customer[] }) {
  const [search, setSearch] = useState('')
  // A big business has ten thousand customers: the texts to search are built once, not for each key press.
  const searched = useMemo(
    () =>
      all.map(customer => ({
        customer,
        text: normalizeSearchText([customerName(customer), customer.companyName, customer.email].join('\n')),
      })),
    [all],
  )
  const found = useMemo(() => {
    const wanted = normalizeSearchText(search)
    return searched
      .filter(({ text, customer }) => text.includes(wanted) || phoneContains(customer.phone, search))
      .map(({ customer }) => customer)
  }, [searched, search])
  const areAllChosen = found.length > 0 && found.every(({ id }) => chosen.has(id))
  const recipient: Column<Customer> = {
    header: 'Müşteri',
    cell: customer => (
      <Checkbox
        checked={chosen.has(customer.id)}
        hint={joined(' · ', customerCompany(customer), customer.phone, customer.email)}
        onChange={() => onChange(toggleIn(chosen, customer.id))}
      >
        {customerName(customer)}
      </Checkbox>
    ),
  }
  return (
    <div className="flex flex-col gap-3">
      <TextInput
        type="search"
        aria-label="Müşteri ara"
        placeholder="Isim, telefon veya email ile ara..."
        value={search}
        onChange={event => setSearch(event.target.value)}
      />
      <Checkbox
        checked={areAllChosen}
        onChange={() => onChange(new Set(areAllChosen ? [] : found.map(({ id }) => id)))}
      >
        Tumunu Sec ({found.length} musteri)
      </Checkbox>
      {found.length === 0 ? (
        <p className="py-6 text-center text-faint">Musteri bulunamadi</p>
      ) : (
        // `DataTable` gives itself this height limit only when it has many rows.
        <div className="max-h-[70vh] overflow-y-auto">
          <DataTable
            label="Müşteriler"
            rows={found}
            columns={[recipient, CHANNELS]}
            rowClass={({ id }) => (chosen.has(id) ? 'bg-blue-soft' : '')}
          />
        </div>
      )}
    </div>
  )
}

const CHANNELS: Column<Customer> = {
  header: 'Kanal',
  className: 'text-right whitespace-nowrap',
  cell: ({ phone, email }) => (
    <>
      {phone && <ToneBadge tone="green">SMS</ToneBadge>} {email && <ToneBadge tone="blue">Email</ToneBadge>}
    </>
  ),
}
