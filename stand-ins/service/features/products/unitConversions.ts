/*
 * Serves a fixed list of units, and a table of conversion rates between them for each tenant. The
 * shared resource helper provides the table's routes; the functions passed to it add the units'
 * names and refuse unusable definitions.
 */
import { feature, get } from '../../feature'
import { invalid } from '../../refusal'
import { resource } from '../../resources'
import { table } from '../../tables'

const UNITS = [
  { value: 0, name: 'Piece', displayName: 'Adet' },
  { value: 1, name: 'Box', displayName: 'Kutu' },
  { value: 2, name: 'Kilogram', displayName: 'Kilogram' },
  { value: 3, name: 'Liter', displayName: 'Litre' },
  { value: 4, name: 'Meter', displayName: 'Metre' },
  { value: 5, name: 'SquareMeter', displayName: 'Metre Kare' },
  { value: 6, name: 'Package', displayName: 'Paket' },
]

/**
 * Empty text marks an unknown unit, and the check below relies on that. Testing the number itself
 * would refuse unit 0, which is valid.
 */
const nameOf = (unit: number) => UNITS.find(({ value }) => value === unit)?.displayName ?? ''

export const conversions = table({ fromUnit: 0, toUnit: 0, conversionRate: 1, name: '', isActive: true })

feature({
  module: 'unit_conversions',
  routes: [
    get('/unit-conversions/units', () => UNITS),
    resource('/unit-conversions', conversions, {
      shape: 'array',
      optional: ['name'],
      view: row => ({ ...row, fromUnitDisplayName: nameOf(row.fromUnit), toUnitDisplayName: nameOf(row.toUnit) }),
      check({ id, fromUnit, toUnit, conversionRate }, { tenant }) {
        if (!nameOf(fromUnit) || !nameOf(toUnit) || fromUnit === toUnit) throw invalid('Birimler geçersiz.')
        if (conversionRate <= 0) throw invalid("Çevirme oranı 0'dan büyük olmalıdır.")
        // Only the same direction is a duplicate: box to square meter leaves square meter to box
        // free. Inactive definitions count too.
        const isKnown = conversions(tenant).all.some(
          other => other.id !== id && other.fromUnit === fromUnit && other.toUnit === toUnit,
        )
        if (isKnown) throw invalid('Bu birimler için zaten bir tanım var.')
      },
    }),
  ],
  seed({ restaurant }) {
    // Reads as one box (1) for 3 square meters (5); the next one as one package (6) for 12 pieces
    // (0).
    conversions(restaurant).add({ fromUnit: 1, toUnit: 5, conversionRate: 3, name: 'Seramik kutusu' })
    conversions(restaurant).add({ fromUnit: 6, toUnit: 0, conversionRate: 12, isActive: false })
  },
})
