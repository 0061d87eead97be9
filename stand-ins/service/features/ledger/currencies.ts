/*
 * Keeps each tenant's currencies and dated exchange rates, and converts foreign amounts to lira
 * for other code. Rates come in two ways: by hand through a checked route, or from publish, which
 * computes a day's rates and serves both the fetch route and the demo seed. Both kinds land in one
 * table, and inLira reads it through ratesOf, so a newly added rate can change later conversions
 * at once.
 */
import { roundMoney } from '@/utils/money'
import { roundTo } from '@/utils/numbers'
import { dayIn } from '../../days'
import { feature, get, post } from '../../feature'
import { selectRows } from '../../lists'
import type { Tenant } from '../../people'
import { invalid } from '../../refusal'
import { table } from '../../tables'

const currencies = table({ code: '', name: '', symbol: '', isBaseCurrency: false })

const exchangeRates = table({
  fromCurrency: '',
  toCurrency: 'TRY',
  rateDate: '',
  buyRate: 0,
  sellRate: 0,
  source: 'Manuel',
})

/** The newest first: by the rate's day, then by the time of entry. */
const ratesOf = (tenant: Tenant) =>
  exchangeRates(tenant)
    .all.reverse()
    .sort((a, b) => b.rateDate.localeCompare(a.rateDate))

/** At the newest rate. */
export function inLira(tenant: Tenant, currency: string, amount: number) {
  // Lira needs no rate row. Without this exit the lookup below would normally find nothing and
  // turn the amount into 0.
  if (currency === 'TRY') return amount
  const rate = ratesOf(tenant).find(({ fromCurrency }) => fromCurrency === currency)
  // A currency without a rate converts to 0 rather than failing. With a buying rate of 42.3256, an
  // amount of 100 becomes 4232.56.
  return roundMoney(amount * (rate?.buyRate ?? 0))
}

/**
 * Lira for one unit. The keys also decide which currencies publish writes.
 */
const FIRST_RATES = { USD: 42.115, EUR: 49.2348, GBP: 56.0702 }

/** Creates the central bank's rates of a day, which differ a little from day to day. */
function publish(tenant: Tenant, rateDate: string) {
  const published = Object.entries(FIRST_RATES)
  // A date without a time parses as midnight UTC, so this is a whole number of days and the same
  // date gives the same rates again.
  const day = Math.round(Date.parse(rateDate) / (24 * 60 * 60_000))
  for (const [fromCurrency, rate] of published) {
    // The remainder runs from 0 to 10 for dates since 1970, which raises the base by 0 to 1
    // percent. For USD and remainder 5: 42.115 * 1.005 gives 42.3256, and the selling rate below
    // becomes 42.4018.
    const buyRate = roundTo(rate * (1 + (day % 11) / 1000), 4)
    // The source is part of the match, so publishing a day twice updates its rows instead of
    // doubling them, and a rate entered by hand for that day stays as it is.
    const known = exchangeRates(tenant).all.find(
      row => row.fromCurrency === fromCurrency && row.rateDate === rateDate && row.source === 'TCMB',
    )
    const rates = { buyRate, sellRate: roundTo(buyRate * 1.0018, 4) }
    if (known) Object.assign(known, rates)
    else exchangeRates(tenant).add({ fromCurrency, rateDate, source: 'TCMB', ...rates })
  }
  return { currenciesUpdated: published.length, rateDate }
}

feature({
  module: 'accounting',
  routes: [
    get('/accounting/currencies', ({ tenant }) => ({ value: currencies(tenant).all })),
    get('/accounting/exchange-rates', ({ tenant, query }) => ({ value: selectRows(ratesOf(tenant), query) })),
    post('/accounting/exchange-rates', ({ tenant, body }) => {
      const rate = exchangeRates(tenant).draft(body.raw)
      // The currency must be in the tenant's own list, which open fills with four entries.
      if (!currencies(tenant).all.some(({ code }) => code === rate.fromCurrency)) throw invalid('Para birimi geçersiz.')
      if (!rate.rateDate || rate.buyRate <= 0 || rate.sellRate <= 0) throw invalid('Tarih ve kurlar zorunludur.')
      exchangeRates(tenant).add(rate)
    }),
    post('/accounting/exchange-rates/fetch-tcmb', ({ tenant, query }) => ({
      value: publish(tenant, query.get('date') || dayIn(0)),
    })),
  ],
  open(tenant) {
    for (const [code, name, symbol] of [
      ['TRY', 'Türk Lirası', '₺'],
      ['USD', 'ABD Doları', '$'],
      ['EUR', 'Euro', '€'],
      ['GBP', 'İngiliz Sterlini', '£'],
    ])
      currencies(tenant).add({ code, name, symbol, isBaseCurrency: code === 'TRY' })
  },
  seed({ restaurant }) {
    // Runs from seven days back to one day back, oldest first, and leaves out today, which the
    // fetch route adds when it is called without a date.
    for (let daysBack = 7; daysBack > 0; daysBack--) publish(restaurant, dayIn(-daysBack))
  },
})
