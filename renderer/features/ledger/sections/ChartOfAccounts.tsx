import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { ChevronDown, ChevronRight, ListPlus } from 'lucide-react'
import { useState } from 'react'
import { type AccountCode, accountCodesApi, accountCodesQuery, type LoadedChart } from '@/services/api/ledger'
import {
  ACCOUNT_GROUP_LABELS,
  AccountGroup as Group,
  LEDGER_ACCOUNT_TYPE_LABELS as LABELS,
  LedgerAccountType as Type,
} from '@/services/enums/finance'
import { Button, IconButton } from '@/ui/Button'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { type BadgeTone, statusPill, ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { toggleChoice } from '@/utils/lists'

const FILTER_TYPES = [Type.Asset, Type.Liability, Type.Equity, Type.Revenue, Type.Expense]
const TYPE_OPTIONS = FILTER_TYPES.map(type => ({ value: String(type), label: LABELS[type] }))

export function ChartOfAccountsSection({ readOnly = false }: { readOnly?: boolean }) {
  const [search, setSearch] = useState('')
  const [type, setType] = useState('')
  const [openIds, setOpenIds] = useState<string[]>([])
  const accounts = useQuery({
    ...accountCodesQuery({
      accountType: type ? Number(type) : undefined,
      searchTerm: search || undefined,
      includeChildren: true,
    }),
    placeholderData: keepPreviousData,
    select: onlyTopLevel,
  })
  return (
    <>
      <div className="mb-4 flex flex-wrap items-center gap-3">
        <TextInput
          type="search"
          aria-label="Hesap ara"
          placeholder="Hesap ara..."
          className="max-w-md"
          value={search}
          onChange={event => setSearch(event.target.value)}
        />
        <SelectInput
          aria-label="Hesap türü"
          className="w-44!"
          placeholder="Tüm Türler"
          options={TYPE_OPTIONS}
          value={type}
          onChange={event => setType(event.target.value)}
        />
        {!readOnly && <LoadDefaultsButton />}
      </div>
      <QueryView
        query={accounts}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Hesap planı yüklenemedi"
        empty="Hesap bulunamadı"
      >
        {rows => (
          <DataTable
            label="Hesap Planı"
            rows={rows.flatMap(account => visibleRows(account, openIds))}
            columns={columnsFor(openIds, id => setOpenIds(toggleChoice(openIds, id)))}
            rowKey={({ account }) => account.id}
            rowClass={({ depth }) => (depth > 0 ? 'bg-sunken' : '')}
          />
        )}
      </QueryView>
    </>
  )
}

function LoadDefaultsButton() {
  const load = useWrite<void, LoadedChart>({
    send: accountCodesApi.initializeDefaults,
    changes: ['money'],
    done: ({ createdCount = 0, updatedCount = 0 }) =>
      `${createdCount} hesap oluşturuldu, ${updatedCount} hesap güncellendi`,
    failed: 'Hesap kodları yüklenirken hata oluştu',
  })
  return (
    <Button
      look="secondary"
      icon={ListPlus}
      className="ml-auto"
      busy={load.isPending && 'Varsayılan Hesapları Yükle'}
      onClick={() => load.run()}
    >
      Varsayılan Hesapları Yükle
    </Button>
  )
}

interface AccountRow {
  account: AccountCode
  /** 0 at the top. */
  depth: number
}

/** All other accounts are children of these. */
const onlyTopLevel = (accounts: AccountCode[]) =>
  accounts.filter(({ level, parentAccountId }) => level === 1 || !parentAccountId)

/** An account, followed by its children if it is expanded. */
function visibleRows(account: AccountCode, openIds: readonly string[], depth = 0): AccountRow[] {
  const inside = openIds.includes(account.id) ? (account.childAccounts ?? []) : []
  return [{ account, depth }, ...inside.flatMap(child => visibleRows(child, openIds, depth + 1))]
}

const GROUP_TONES: Record<Group, BadgeTone> = {
  [Group.Unknown]: 'amber',
  [Group.CurrentAssets]: 'blue',
  [Group.FixedAssets]: 'blue',
  [Group.ShortTermLiabilities]: 'red',
  [Group.LongTermLiabilities]: 'red',
  [Group.Equity]: 'purple',
  [Group.Income]: 'green',
  [Group.Costs]: 'green',
}

function GroupBadge({ group }: { group: Group }) {
  const isKnown = group in GROUP_TONES
  return (
    <ToneBadge tone={isKnown ? GROUP_TONES[group] : 'amber'}>
      {isKnown ? ACCOUNT_GROUP_LABELS[group] : `Grup ${group}`}
    </ToneBadge>
  )
}

const TypeBadge = statusPill(
  {
    [Type.Asset]: ['blue', LABELS[Type.Asset]],
    [Type.Liability]: ['red', LABELS[Type.Liability]],
    [Type.Equity]: ['purple', LABELS[Type.Equity]],
    [Type.Revenue]: ['green', LABELS[Type.Revenue]],
    [Type.Expense]: ['orange', LABELS[Type.Expense]],
    [Type.Contra]: ['gray', LABELS[Type.Contra]],
  },
  { unknownLabel: () => 'Bilinmiyor' },
)

const INDENT_PX = 24

const columnsFor = (openIds: readonly string[], onToggle: (id: string) => void): Column<AccountRow>[] => [
  {
    header: 'Hesap Kodu / Adı',
    cell({ account: { id, code, name, childAccounts }, depth }) {
      const isOpen = openIds.includes(id)
      return (
        <span className="flex items-center gap-2" style={{ paddingLeft: depth * INDENT_PX }}>
          {childAccounts?.length ? (
            <IconButton
              icon={isOpen ? ChevronDown : ChevronRight}
              label={`${code} ${isOpen ? 'kapat' : 'aç'}`}
              aria-expanded={isOpen}
              className="-my-2"
              onClick={() => onToggle(id)}
            />
          ) : (
            <span className="w-8 shrink-0" />
          )}
          <span className="font-mono text-sm">{code}</span>
          <span className="min-w-0 wrap-anywhere">{name}</span>
        </span>
      )
    },
  },
  {
    header: 'Hesap Grubu',
    from: 'sm',
    cell: ({ account }) => <GroupBadge group={account.accountGroup ?? Group.Unknown} />,
  },
  {
    header: 'Tür',
    cell: ({ account }) => (
      <span className="flex flex-wrap gap-1">
        <TypeBadge value={account.accountType} />
        {account.isSystemAccount && <ToneBadge tone="gray">Sistem</ToneBadge>}
      </span>
    ),
  },
]
