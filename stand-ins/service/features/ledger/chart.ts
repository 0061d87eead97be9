/*
 * Turns a chart of accounts written as text into rows, and serves them to the accounting pages.
 * The text is parsed once, when the module loads. Other modules use the parsed list directly for
 * names and posting accounts, while each tenant gets rows of its own once the chart is loaded for
 * it. The search runs on the tenant's rows and returns them flat or as a tree.
 */
import { AccountGroup, LedgerAccountType as Type } from '@/services/enums/finance'
import { feature, get, post } from '../../feature'
import { searchable } from '../../lists'
import type { Tenant } from '../../people'
import { type RowOf, table } from '../../tables'

/** An account's code is its id too. */
const accountCodes = table({
  code: '',
  name: '',
  accountType: Type.Asset,
  accountGroup: AccountGroup.Unknown,
  level: 1,
  parentAccountId: null as string | null,
  isSystemAccount: true,
})
type AccountCode = RowOf<typeof accountCodes>

/** The country's standard chart, as far as a small business needs it: each group with its accounts. */
const STANDARD_CHART = `
10 Hazır Değerler|100 Kasa|101 Alınan Çekler|102 Bankalar|103 Verilen Çekler ve Ödeme Emirleri|108 Diğer Hazır Değerler
12 Ticari Alacaklar|120 Alıcılar|121 Alacak Senetleri|128 Şüpheli Ticari Alacaklar
15 Stoklar|150 İlk Madde ve Malzeme|153 Ticari Mallar|159 Verilen Sipariş Avansları
18 Gelecek Aylara Ait Giderler|180 Gelecek Aylara Ait Giderler
19 Diğer Dönen Varlıklar|190 Devreden KDV|191 İndirilecek KDV
25 Maddi Duran Varlıklar|253 Tesis, Makine ve Cihazlar|254 Taşıtlar|255 Demirbaşlar|257 Birikmiş Amortismanlar
30 Mali Borçlar|300 Banka Kredileri|309 Diğer Mali Borçlar
32 Ticari Borçlar|320 Satıcılar|321 Borç Senetleri
33 Diğer Borçlar|335 Personele Borçlar|336 Diğer Çeşitli Borçlar
34 Alınan Avanslar|340 Alınan Sipariş Avansları
36 Ödenecek Vergi ve Yükümlülükler|360 Ödenecek Vergi ve Fonlar|361 Ödenecek Sosyal Güvenlik Kesintileri
39 Diğer Kısa Vadeli Yabancı Kaynaklar|391 Hesaplanan KDV
40 Uzun Vadeli Mali Borçlar|400 Banka Kredileri
50 Ödenmiş Sermaye|500 Sermaye
57 Geçmiş Yıllar Kârları|570 Geçmiş Yıllar Kârları
59 Dönem Net Kârı|590 Dönem Net Kârı
60 Brüt Satışlar|600 Yurt İçi Satışlar|602 Diğer Gelirler
61 Satış İndirimleri|610 Satıştan İadeler|611 Satış İskontoları
62 Satışların Maliyeti|621 Satılan Ticari Mallar Maliyeti
64 Diğer Faaliyet Gelirleri|642 Faiz Gelirleri|649 Diğer Olağan Gelirler
65 Diğer Faaliyet Giderleri|653 Komisyon Giderleri|659 Diğer Olağan Giderler
66 Finansman Giderleri|660 Kısa Vadeli Borçlanma Giderleri
76 Pazarlama Giderleri|760 Pazarlama, Satış ve Dağıtım Giderleri
77 Genel Yönetim Giderleri|770 Genel Yönetim Giderleri`

/**
 * The order follows the first digit of the codes: 1 is the first group and 7 the last. Moving an
 * item would put accounts in the wrong group.
 */
const GROUPS = [
  AccountGroup.CurrentAssets,
  AccountGroup.FixedAssets,
  AccountGroup.ShortTermLiabilities,
  AccountGroup.LongTermLiabilities,
  AccountGroup.Equity,
  AccountGroup.Income,
  AccountGroup.Costs,
]

/** Accounts whose normal balance is on the opposite side from the rest of their group. */
const CONTRA_CODES = ['103', '257', '610', '611']

/**
 * The contra codes have to be tested first, because the patterns below would catch them too: 103
 * would become an asset and 610 revenue. Of the codes starting with 6, those in 60, 61 and 64 are
 * revenue and the others, such as 621, are expenses.
 */
function typeOf(code: string): Type {
  if (CONTRA_CODES.includes(code)) return Type.Contra
  if (/^[12]/.test(code)) return Type.Asset
  if (/^[34]/.test(code)) return Type.Liability
  if (code.startsWith('5')) return Type.Equity
  return /^6[014]/.test(code) ? Type.Revenue : Type.Expense
}

/**
 * Each line gives one row for the group and one for each account after it. "10 Hazır Değerler|100
 * Kasa" becomes 10 on level 1 without a parent, and 100 on level 2 with parent 10.
 */
const STANDARD_ACCOUNTS = STANDARD_CHART.trim()
  .split('\n')
  .flatMap(line => {
    const [group = '', ...accounts] = line.split('|')
    return [group, ...accounts].map(text => {
      // The code ends at the first space, and the name is all that follows it.
      const [code = ''] = text.split(' ')
      // The comparison includes the code, so group 18 and account 180 are told apart although they
      // share a name. The parent is read from the first two characters, so group codes must have
      // exactly two digits.
      const isGroup = text === group
      return {
        id: code,
        code,
        name: text.slice(code.length + 1),
        accountType: typeOf(code),
        accountGroup: GROUPS[Number(code[0]) - 1] ?? AccountGroup.Unknown,
        level: isGroup ? 1 : 2,
        parentAccountId: isGroup ? null : group.slice(0, 2),
      }
    })
  })

/** The accounts that entries are written on, whether or not the business has loaded its chart yet. */
export const POSTING_ACCOUNTS = STANDARD_ACCOUNTS.filter(({ level }) => level === 2)
/**
 * Finds groups as well as accounts. An unknown code gives an empty name, which callers can use as
 * a test.
 */
export const accountName = (code: string) => STANDARD_ACCOUNTS.find(account => account.code === code)?.name ?? ''

function loadStandard(tenant: Tenant) {
  const known = accountCodes(tenant)
  // Only accounts that the tenant lacks are added, so loading again is harmless and keeps rows
  // already there. A second run creates 0 and reports the whole chart as updatedCount, which
  // counts the rows found in place.
  const missing = STANDARD_ACCOUNTS.filter(({ id }) => !known.find(id))
  for (const account of missing) known.add(account)
  return { createdCount: missing.length, updatedCount: STANDARD_ACCOUNTS.length - missing.length }
}

/** Groups that fit or contain an account that fits. Each comes with the fitting accounts, or with all if none fits. */
function treeOf(accounts: AccountCode[], isWanted: (account: AccountCode) => boolean) {
  return accounts.flatMap(group => {
    // Accounts with a parent are skipped at the top level, as they appear only inside their group.
    if (group.parentAccountId) return []
    // The children are taken from all accounts, not just the fitting ones, so that a group that
    // fits by itself can show its full content.
    const children = accounts.filter(({ parentAccountId }) => parentAccountId === group.id)
    const found = children.filter(isWanted)
    // A search that fits only account 108 returns group 10 with 108 alone. One that fits only the
    // group's own name returns it with all its accounts.
    if (!isWanted(group) && found.length === 0) return []
    return { ...group, childAccounts: found.length > 0 ? found : children }
  })
}

feature({
  module: 'accounting',
  routes: [
    get('/accounting/account-codes', ({ tenant, query }) => {
      const [type, wanted] = [query.get('accountType'), searchable(query.get('searchTerm') ?? '')]
      // The type arrives as text, so the stored value is turned into text to compare. Without a
      // type, accounts of every type pass. Code and name are searched together, so either can be
      // typed.
      const isWanted = ({ code, name, accountType }: AccountCode) =>
        (!type || String(accountType) === type) && searchable(`${code} ${name}`).includes(wanted)
      const accounts = accountCodes(tenant).all
      return {
        value: query.get('includeChildren') === 'true' ? treeOf(accounts, isWanted) : accounts.filter(isWanted),
      }
    }),
    post('/accounting/account-codes/initialize', ({ tenant }) => ({ value: loadStandard(tenant) })),
  ],
  // The example restaurant starts with its chart loaded. The counts are of no use here, so void
  // drops them.
  seed: ({ restaurant }) => void loadStandard(restaurant),
})
