/*
 * Serves registers, bank accounts and banks: anyone signed in to the forms can list them, while
 * changing them belongs to a module of its own. Registers and accounts share one set of routes,
 * built by holderRoutes from a table and a few options for checks and views. These routes keep two
 * rules together: the default record is active, and a record with movements can't be removed.
 * Balances are never stored on the records but read from the ledger whenever one is shown.
 */
import { turkeyDayOf } from '@/utils/days'
import type { Call } from '../../call'
import { feature, get, post, put } from '../../feature'
import { balanceOf, movementsOf } from '../../ledger'
import { pageOf, searchable } from '../../lists'
import type { Tenant } from '../../people'
import { conflict, invalid } from '../../refusal'
import { resource } from '../../resources'
import type { RowOf, Stored, Table } from '../../tables'
import { bankAccounts, bankNameOf, banks, cashRegisters, openWith } from './moneyHolders'

/** The newest first, filtered by day and by a word in the description. */
export function selectMovements({ tenant, query }: Call, accountId: string) {
  // Days are compared as text: an empty start sorts before every day and 9999 after every
  // present-day date. `||` makes an empty parameter count as an absent one.
  const [from, to] = [query.get('startDate') || '', query.get('endDate') || '9999']
  // An empty search term is contained in every description, so it filters nothing out.
  const wanted = searchable(query.get('searchTerm') ?? '').trim()
  return movementsOf(tenant, accountId)
    .filter(({ transactionDate, description }) => {
      // The day is taken in Turkish time: a movement at 22:30 UTC already belongs to the next day
      // there.
      const day = turkeyDayOf(transactionDate)
      return day >= from && day <= to && searchable(description).includes(wanted)
    })
    .reverse()
}

/** A code must be unique: users tell registers and accounts apart by it. */
function checkCode<Row extends { code: string; name: string }>(rows: Stored<Row>[], row: Stored<Row>) {
  if (!row.name.trim() || !row.code.trim()) throw invalid('Ad ve kod zorunludur.')
  // A record is not compared with itself, so it can be saved again under its own code.
  if (rows.some(other => other.id !== row.id && other.code === row.code))
    throw conflict(`"${row.code}" kodu başka bir kayıtta kullanılıyor.`)
}

interface Holder {
  isDefault: boolean
  isActive: boolean
}

function makeDefault(holders: readonly Holder[], chosen?: Holder) {
  // Without `chosen` every flag is cleared. The comparison is by identity, so `chosen` must be the
  // very object in the list; a copy would leave no default at all.
  for (const holder of holders) holder.isDefault = holder === chosen
}

interface HolderOptions<Row extends object> {
  optional: (keyof Row & string)[]
  /**
   * Runs after the check that registers and accounts share, and refuses by throwing.
   */
  check: (row: Stored<Row>, call: Call) => void
  view: (row: Stored<Row>, call: Call) => unknown
}

/** Routes for both registers and bank accounts: one record is the default, and each is an account of the ledger. */
function holderRoutes<Row extends Holder>(
  path: string,
  holders: (tenant: object) => Table<Row>,
  { optional, check, view }: HolderOptions<Row>,
) {
  const checkHolder = (row: Stored<Row>, call: Call) => {
    // Together with the test in set-default this keeps the default record active. Another record
    // has to become the default before this one can be deactivated.
    if (row.isDefault && !row.isActive) throw conflict('Varsayılan kayıt pasif yapılamaz.')
    check(row, call)
  }
  return [
    post(path, call => {
      const { tenant, body } = call
      // The draft is checked before anything is stored, so a refused record neither enters the
      // table nor takes the flag from the current default.
      const row = holders(tenant).draft(body.raw)
      checkHolder(row, call)
      // The new row isn't in the list yet, so clearing all flags leaves its own in place.
      if (row.isDefault) makeDefault(holders(tenant).all)
      const added = holders(tenant).add(row)
      // The opening balance is a movement on the new record's id, so it can only be booked after
      // the row is added. A balance of 0 books nothing, and the record stays removable.
      openWith(tenant, added.id, body.number('balance', 0))
      return view(added, call)
    }),
    resource(path, holders, {
      only: ['update', 'remove'],
      optional,
      check: checkHolder,
      view,
      beforeRemove({ id, isDefault }, { tenant }) {
        if (isDefault) throw conflict('Varsayılan kayıt silinemez.')
        // The number of movements decides, not the balance: a register that is back at 0 still has
        // a history to keep.
        if (movementsOf(tenant, id).length > 0) throw conflict('Hareketi olan kayıt silinemez; pasif yapabilirsiniz.')
      },
    }),
    put(`${path}/:id/set-default`, ({ tenant }, id) => {
      const chosen = holders(tenant).get(id)
      if (!chosen.isActive) throw conflict('Pasif kayıt varsayılan yapılamaz.')
      makeDefault(holders(tenant).all, chosen)
    }),
    get(`${path}/:id/transactions`, (call, id) =>
      pageOf(selectMovements(call, holders(call.tenant).get(id).id), call.query),
    ),
  ].flat()
}

/**
 * Works for both kinds because the record's id is also its account in the ledger.
 */
const withBalance = <Row extends { id: string }>(row: Row, { tenant }: { tenant: Tenant }) => ({
  ...row,
  balance: balanceOf(tenant, row.id),
})

const viewAccount = (row: RowOf<typeof bankAccounts>, { tenant }: { tenant: Tenant }) => ({
  ...withBalance(row, { tenant }),
  bankName: bankNameOf(tenant, row.bankId),
})

/**
 * Gives the count shown with each bank and also guards its removal.
 */
const accountsAt = (tenant: Tenant, { id }: { id: string }) =>
  bankAccounts(tenant).all.filter(({ bankId }) => bankId === id)

// Without a module: every form that moves money lists the registers and accounts.
feature({
  routes: [
    resource('/cash-registers', cashRegisters, { only: ['list', 'read'], search: ['name', 'code'], view: withBalance }),
    resource('/bank-accounts', bankAccounts, {
      only: ['list', 'read'],
      search: ['accountName', 'iban'],
      view: viewAccount,
    }),
    resource('/banks', banks, {
      only: ['list', 'read'],
      view: (bank, { tenant }) => ({ ...bank, accountCount: accountsAt(tenant, bank).length }),
    }),
  ],
})

// Listing and reading are registered above; this module covers changes and the list of movements.
feature({
  module: 'cash_registers',
  routes: holderRoutes('/cash-registers', cashRegisters, {
    optional: ['description'],
    check: (row, { tenant }) => checkCode(cashRegisters(tenant).all, row),
    view: withBalance,
  }),
})

feature({
  module: 'bank_accounts',
  routes: [
    holderRoutes('/bank-accounts', bankAccounts, {
      optional: ['accountNo', 'iban', 'branchCode', 'branchName', 'description'],
      // Accounts have no code to compare, so they need an existing bank and a name instead.
      check({ bankId, accountName }, { tenant }) {
        if (!banks(tenant).find(bankId)) throw invalid('Banka seçimi zorunludur.')
        if (!accountName.trim()) throw invalid('Hesap adı zorunludur.')
      },
      view: viewAccount,
    }),
    resource('/banks', banks, {
      only: ['create', 'update', 'remove'],
      check: (bank, { tenant }) => checkCode(banks(tenant).all, bank),
      beforeRemove(bank, { tenant }) {
        // Otherwise accounts would be left pointing at a bank that no longer exists.
        if (accountsAt(tenant, bank).length > 0) throw conflict('Hesabı olan banka silinemez.')
      },
    }),
  ],
})
