/*
 * Shows the bank accounts and the banks on two tabs and opens the dialogs for adding, editing,
 * deleting and viewing movements. The page holds a single value that says which dialog is open and
 * for which record; buttons in the header and in the rows set it, and closing a dialog resets it
 * to null. The filters of the account list are shared by both tabs, and the banks that are loaded
 * serve the filter, the second tab and the account form alike. Users without write permission for
 * the module see the same data with only the movements button.
 */
import { useQuery } from '@tanstack/react-query'
import { ArrowLeftRight, Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import {
  type Bank,
  type BankAccount,
  bankAccountQuery,
  bankAccountsApi,
  bankQuery,
  banksApi,
  banksQuery,
} from '@/services/api/moneyHolders'
import { useAuthStore } from '@/services/session'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { EditedRecord } from '@/ui/EditedRecord'
import { FilterSelect } from '@/ui/FilterSelect'
import { ListSearch, PassiveChoice } from '@/ui/ListSearch'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { TabBar } from '@/ui/TabBar'
import { ToneBadge } from '@/ui/ToneBadge'
import { usePagedList } from '@/ui/usePagedList'
import { Balance } from '../Amount'
import { BankAccountFormModal } from './BankAccountFormModal'
import { BankFormModal } from './BankFormModal'
import { MakeDefaultButton } from './MakeDefaultButton'
import { AccountMovementsDialog } from './MovementsDialog'

/**
 * Declared constant so that the keys keep their literal types, from which the type of the selected
 * tab is derived.
 */
const TABS = [
  { key: 'accounts', label: 'Hesaplar' },
  { key: 'banks', label: 'Bankalar' },
] as const

/**
 * Which dialog is open, together with the record it needs. Tying the two together makes it
 * impossible to ask for a deletion without a bank or an account, and the switch that draws the
 * dialogs gets the right record in each case.
 */
type Open =
  | { what: 'createBank' | 'createAccount' }
  | { what: 'editBank' | 'deleteBank'; bank: Bank }
  | { what: 'editAccount' | 'movements' | 'deleteAccount'; account: BankAccount }

export default function BankAccountsPage() {
  const [tab, setTab] = useState<(typeof TABS)[number]['key']>('accounts')
  // Null means that no dialog is open. As there is only one value, two dialogs can't be open at
  // the same time.
  const [open, setOpen] = useState<Open | null>(null)
  // Loads the accounts page by page. They count as stale at once, so an earlier result is shown at
  // most until a new one arrives, which matters for balances that others change too.
  const list = usePagedList<BankAccount, { withPassive: boolean; bankId: string }>({
    queryKey: ['bankAccounts'],
    shows: ['money'],
    // Translates the filters into the request. Without passive accounts, only active ones are
    // asked for; with them, the condition is left out so that both kinds come, since false would
    // ask for the passive ones alone. An empty bank likewise means no restriction.
    load: ({ pageNumber: page, pageSize, search: searchTerm, withPassive, bankId }) =>
      bankAccountsApi.getPage({
        page,
        pageSize,
        searchTerm,
        isActive: withPassive ? undefined : true,
        bankId: bankId || undefined,
      }),
    initialFilters: { withPassive: false, bankId: '' },
    searchDelayMs: 0,
    staleTime: 0,
  })
  // Follows the same choice about passive records as the account list, so switching it on the
  // banks tab also affects the accounts. Until the banks have arrived, the filter and the account
  // form work with an empty list.
  const banks = useQuery(banksQuery(list.filters.withPassive))
  // Decides whether buttons that change something are drawn at all; viewing the movements doesn't
  // depend on it.
  const mayWrite = useAuthStore(session => session.canWriteModule('bank_accounts'))
  return (
    <>
      <PageHeader title="Banka Hesapları">
        {mayWrite && (
          <>
            <Button look="secondary" icon={Plus} onClick={() => setOpen({ what: 'createBank' })}>
              Yeni Banka
            </Button>
            <Button icon={Plus} onClick={() => setOpen({ what: 'createAccount' })}>
              Yeni Hesap
            </Button>
          </>
        )}
      </PageHeader>
      <div className="mb-4">
        <TabBar ariaLabel="Banka hesapları" tabs={TABS} activeTab={tab} onSelect={setTab} />
      </div>
      {tab === 'accounts' ? (
        <>
          <ListSearch list={list} label="Hesap ara" placeholder="Ara (hesap adı, IBAN)">
            <FilterSelect
              label="Banka"
              hidesLabel
              all="Tüm Bankalar"
              options={(banks.data ?? []).map(({ id, name }) => ({ value: id, label: name }))}
              value={list.filters.bankId}
              onChange={bankId => list.setFilters({ bankId })}
              className="w-52"
            />
          </ListSearch>
          <AccountList list={list} mayWrite={mayWrite} onOpen={setOpen} />
        </>
      ) : (
        <div className="space-y-4">
          <div>
            <PassiveChoice list={list} />
          </div>
          <QueryView
            query={banks}
            loading={<LoadingState message="Yükleniyor..." />}
            errorText="Bankalar yüklenemedi"
            empty="Henüz banka tanımlanmamış."
          >
            {rows => (
              <DataTable
                label="Bankalar"
                rows={rows}
                columns={mayWrite ? [...BANK_COLUMNS, bankActions(setOpen)] : BANK_COLUMNS}
              />
            )}
          </QueryView>
        </div>
      )}
      {open && <OpenDialog open={open} banks={banks.data ?? []} onClose={() => setOpen(null)} />}
    </>
  )
}

interface AccountListProps {
  /**
   * Only the parts of the list that are used here, which leaves out the filters and so doesn't tie
   * this component to the page's particular ones.
   */
  list: Pick<ReturnType<typeof usePagedList<BankAccount>>, 'query' | 'pager' | 'search'>
  mayWrite: boolean
  onOpen: (open: Open) => void
}

/**
 * The remaining properties are passed on as a whole to the actions column. An empty result is
 * worded differently during a search, so that nobody concludes that there are no accounts when
 * only the search found none.
 */
function AccountList({ list, ...actions }: AccountListProps) {
  return (
    <>
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Banka hesapları yüklenemedi"
        empty={list.search ? 'Aramanıza uyan hesap yok' : 'Henüz banka hesabı tanımlanmamış.'}
      >
        {({ items }) => (
          <DataTable label="Banka Hesapları" rows={items} columns={[...ACCOUNT_COLUMNS, accountActions(actions)]} />
        )}
      </QueryView>
      <Pagination {...list.pager} />
    </>
  )
}

/**
 * Takes just the active mark, so it can serve directly as the cell of both tables, whose rows both
 * have that property.
 */
const StatusBadge = ({ isActive }: { isActive: boolean }) => (
  <ToneBadge tone={isActive ? 'green' : 'gray'}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>
)

const ACCOUNT_COLUMNS: Column<BankAccount>[] = [
  {
    header: 'Hesap',
    // The default mark stands beside the name and the account number below it, and the number's
    // line is left out when there is none.
    cell: ({ accountName, accountNo, isDefault }) => (
      <>
        <span className="font-medium">{accountName}</span> {isDefault && <ToneBadge tone="blue">Varsayılan</ToneBadge>}
        {accountNo && <span className="block text-faint text-sm">Hesap No: {accountNo}</span>}
      </>
    ),
  },
  { header: 'Banka', from: 'md', cell: ({ bankName }) => bankName },
  { header: 'IBAN', from: 'xl', cell: ({ iban }) => (iban ? <span className="font-mono text-sm">{iban}</span> : '-') },
  {
    header: 'Bakiye',
    className: 'money',
    // The currency goes along with the amount, as the accounts of one list can be kept in
    // different currencies.
    cell: ({ balance, currency }) => <Balance value={balance} currency={currency} />,
  },
  { header: 'Durum', from: 'md', cell: StatusBadge },
]

/**
 * Builds the actions column for the current permission. The default account can't be deleted here,
 * so another one has to be made the default first, and a passive account isn't offered as the
 * default. An active account that isn't the default shows all four buttons to a user who may
 * write; the default one shows movements and editing.
 */
const accountActions = ({ mayWrite, onOpen }: Omit<AccountListProps, 'list'>): Column<BankAccount> => ({
  header: 'İşlemler',
  isActions: true,
  cell(account) {
    const { id, isDefault, isActive } = account
    // Returns a click handler for the given dialog, already bound to the account of this row.
    const open = (what: 'editAccount' | 'movements' | 'deleteAccount') => () => onOpen({ what, account })
    return (
      <span className="flex">
        <IconButton icon={ArrowLeftRight} label="Hareketler" onClick={open('movements')} />
        {mayWrite && isActive && !isDefault && (
          <MakeDefaultButton
            id={id}
            send={bankAccountsApi.setDefault}
            done="Varsayılan hesap değiştirildi"
            failed="İşlem başarısız"
          />
        )}
        {mayWrite && <IconButton icon={Pencil} label="Düzenle" onClick={open('editAccount')} />}
        {mayWrite && !isDefault && <IconButton icon={Trash2} label="Sil" onClick={open('deleteAccount')} />}
      </span>
    )
  },
})

/**
 * Columns for every user; the actions are appended by the page only for those who may write. A
 * bank without a known number of accounts shows 0.
 */
const BANK_COLUMNS: Column<Bank>[] = [
  { header: 'Banka', cell: ({ name }) => <span className="font-medium">{name}</span> },
  { header: 'Kod', cell: ({ code }) => code },
  { header: 'Hesap Sayısı', className: 'money', cell: ({ accountCount }) => accountCount ?? 0 },
  { header: 'Durum', cell: StatusBadge },
]

/**
 * Doesn't check the permission itself, so it must be added only where writing is allowed, as the
 * page does.
 */
const bankActions = (onOpen: (open: Open) => void): Column<Bank> => ({
  header: 'İşlemler',
  isActions: true,
  cell: bank => (
    <EditAndDelete
      onEdit={() => onOpen({ what: 'editBank', bank })}
      onDelete={() => onOpen({ what: 'deleteBank', bank })}
    />
  ),
})

interface OpenDialogProps {
  open: Open
  banks: readonly Bank[]
  onClose: () => void
}

/**
 * Draws the one dialog that is open. Editing loads the record again by its id and fills the form
 * only with that answer, so changes made by others since the list was loaded aren't overwritten
 * with old values.
 */
function OpenDialog({ open, banks, onClose }: OpenDialogProps) {
  // What both deletions have in common. The constant assertion keeps 'money' a literal instead of
  // widening it to any string.
  const question = { confirmText: 'Evet, Sil', cancelText: 'İptal', changes: ['money'], onClose } as const
  switch (open.what) {
    case 'createBank':
      return <BankFormModal onClose={onClose} />
    // Inside, the name bank means the record just loaded, not the row that was clicked.
    case 'editBank':
      return (
        <EditedRecord
          query={bankQuery(open.bank.id)}
          title="Banka Düzenle"
          errorText="Banka yüklenemedi"
          onClose={onClose}
        >
          {bank => <BankFormModal bank={bank} onClose={onClose} />}
        </EditedRecord>
      )
    case 'createAccount':
      return <BankAccountFormModal banks={banks} onClose={onClose} />
    // As with a bank, the form gets the loaded account, while the banks to choose from still come
    // from the page.
    case 'editAccount':
      return (
        <EditedRecord
          query={bankAccountQuery(open.account.id)}
          title="Hesap Düzenle"
          errorText="Hesap yüklenemedi"
          onClose={onClose}
        >
          {account => <BankAccountFormModal account={account} banks={banks} onClose={onClose} />}
        </EditedRecord>
      )
    // Gets the account as the list showed it, so any newer figures have to be fetched by the
    // dialog itself.
    case 'movements':
      return <AccountMovementsDialog account={open.account} onClose={onClose} />
    // The question names the bank as the list showed it, while the deletion goes by the id and so
    // still hits the right record if it was renamed meanwhile.
    case 'deleteBank':
      return (
        <ConfirmWrite
          {...question}
          title="Bankayı Sil"
          message={`"${open.bank.name}" bankasını silmek istediğinize emin misiniz?`}
          send={() => banksApi.delete(open.bank.id)}
          done="Banka silindi"
          failed="Banka silinirken hata oluştu"
        />
      )
    case 'deleteAccount':
      return (
        <ConfirmWrite
          {...question}
          title="Hesabı Sil"
          message={`"${open.account.accountName}" hesabını silmek istediğinize emin misiniz?`}
          send={() => bankAccountsApi.delete(open.account.id)}
          done="Hesap silindi"
          failed="Hesap silinirken hata oluştu"
        />
      )
  }
}
