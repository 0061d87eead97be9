import { expect, test } from 'vitest'
import type { BomInput, ProductionOrder } from '@/services/api/production'
import {
  ProductionPlanStatus as PlanStatus,
  ProductionProcessStatus as ProcessStatus,
  ProductionOrderStatus as Status,
} from '@/services/enums/production'
import { OUTCOME_UNKNOWN_TEXT } from '@/utils/apiErrors'
import { machineErrorText, planErrorText, productionErrorText } from './errorText'
import { canComplete, canDelete, canEdit, isOverdue, orderSteps, processSteps } from './orders/orderRules'
import { canActivate, canConvert, isDraft, isPending } from './plans/planRules'
import { newLine, recipeRefusal } from './recipes/lines'
import { reportFigures } from './reports/figures'

const { Draft, Planned, InProgress, Paused, Completed, Cancelled } = Status

test.each([
  [Draft, 'Planla İptal düzenle sil'],
  [Planned, 'Başlat İptal düzenle'],
  [InProgress, 'Duraklat Tamamla düzenle'],
  [Paused, 'Devam düzenle'],
  [Completed, ''],
  [Cancelled, ''],
  [9, ''],
])('an order in state %i offers "%s"', (status, offered) => {
  const actions = [
    ...orderSteps(status).map(({ label }) => label),
    canComplete(status) && 'Tamamla',
    canEdit(status) && 'düzenle',
    canDelete(status) && 'sil',
  ]
  expect(actions.filter(Boolean).join(' ')).toBe(offered)
})

test.each([
  [ProcessStatus.Pending, ['Başlat', 'Atla']],
  [ProcessStatus.InProgress, ['Tamamla', 'Atla']],
  [ProcessStatus.Completed, []],
  [ProcessStatus.Skipped, []],
])('a process in state %i offers %j', (status, labels) => {
  expect(processSteps(status).map(({ label }) => label)).toEqual(labels)
})

test.each([
  [PlanStatus.Draft, 'change delete activate'],
  [PlanStatus.Active, 'delete convert'],
  [PlanStatus.Completed, ''],
  [PlanStatus.Cancelled, ''],
])('a plan in state %i allows "%s", but one without items can’t be activated or converted', (status, allowed) => {
  const rules = { change: isDraft, delete: isPending, activate: canActivate, convert: canConvert }
  const namesOf = (itemCount: number) =>
    Object.entries(rules).flatMap(([name, rule]) => (rule(status, itemCount) ? name : []))
  expect(namesOf(1).join(' ')).toBe(allowed)
  expect(namesOf(0)).toEqual(namesOf(1).filter(name => name === 'change' || name === 'delete'))
})

test.each([
  [Planned, '2026-03-01T08:29', true],
  [InProgress, '2026-03-01T08:29', true],
  [InProgress, '2026-03-01T08:30', false],
  [InProgress, '2026-03-01T05:29:00Z', true],
  [InProgress, null, false],
  [Draft, '2026-01-01T08:00', false],
  [Paused, '2026-01-01T08:00', false],
  [Completed, '2026-01-01T08:00', false],
])('at half past eight, an order in state %i that had to end at %s is overdue: %s', (status, plannedEndDate, late) => {
  expect(isOverdue({ status, plannedEndDate }, new Date('2026-03-01T08:30'))).toBe(late)
})

test('the faults of a recipe are shown one by one, in the order of its form', () => {
  const line = { ...newLine(), productId: 'seker' }
  const faults: [Partial<BomInput>, string][] = [
    [{ code: '  ' }, 'Reçete kodu zorunludur'],
    [{ name: ' ' }, 'Reçete adı zorunludur'],
    [{ productId: '' }, 'Ürün seçimi zorunludur'],
    [{ outputUnit: ' ' }, 'Çıktı birimi zorunludur'],
    [{ outputQuantity: 0 }, "Çıktı miktarı 0'dan büyük olmalıdır"],
    [{ lines: [] }, 'En az bir malzeme eklemelisiniz'],
  ]
  const whole: BomInput = {
    code: 'R',
    name: 'Reçel',
    productId: 'recel',
    outputQuantity: 10,
    outputUnit: 'Adet',
    version: 'v1',
    status: 0,
    estimatedTime: 0,
    laborCost: 0,
    overheadCost: 0,
    notes: '',
    lines: [line],
  }
  expect(recipeRefusal(whole)).toBeUndefined()
  for (const [index, [, text]] of faults.entries()) {
    const remaining = Object.assign({}, ...faults.slice(index).map(([fault]) => fault))
    expect(recipeRefusal({ ...whole, ...remaining })).toBe(text)
  }
  for (const fault of [{ productId: '' }, { quantity: 0 }, { unit: ' ' }])
    expect(recipeRefusal({ ...whole, lines: [line, { ...line, ...fault }] })).toMatch(/^Tüm malzeme satırlarında/)
})

const refused = (data: unknown) => ({ message: 'Request failed with status code 400', response: { status: 400, data } })

test.each([
  [
    'the server’s own text',
    productionErrorText,
    { error: 'Kod kullanımda', errors: { code: ['x'] } },
    'Kod kullanımda',
  ],
  [
    'a field in Turkish letters',
    planErrorText,
    { errors: { '$.plannedQuantity': ['The JSON value could not be converted to Decimal.'] } },
    'Planlanan Miktar alanı geçersiz format',
  ],
  [
    'a field in plain letters',
    productionErrorText,
    { errors: { '$.plannedQuantity': ['The JSON value could not be converted to Decimal.'] } },
    'Planlanan Miktar alani gecersiz format',
  ],
  [
    'several fields',
    machineErrorText,
    { errors: { productId: ['The ProductId field is required.'], notes: 'Çok uzun', Name: ['x'] } },
    'Ürün alanı zorunludur. Notlar: Çok uzun. Name: x',
  ],
  [
    'a field without a label',
    productionErrorText,
    { errors: { '$.machineId': ['machineId is required'] } },
    'machineId alani zorunludur',
  ],
  [
    'empty lists',
    machineErrorText,
    { errors: { name: [] }, title: 'One or more validation errors occurred.' },
    'Doğrulama hatası oluştu. Lütfen zorunlu alanları kontrol edin.',
  ],
  ['another title', machineErrorText, { title: 'Bad Request' }, 'Bad Request'],
  ['a bare text', machineErrorText, 'Bad Gateway', 'Kaydedilemedi'],
])('a refusal with %s', (_, errorText, body, text) => {
  expect(errorText(refused(body), 'Kaydedilemedi')).toBe(text)
})

test('without an answer, the English message of the HTTP client is not shown', () => {
  expect(productionErrorText(new Error('Network Error'), 'Kaydedilemedi')).toBe('Kaydedilemedi')
})

test('a write without an answer may have been carried out', () => {
  const lost = Object.assign(new Error('Network Error'), { config: { method: 'delete' } })
  expect(productionErrorText(lost, 'Kaydedilemedi')).toBe(OUTCOME_UNKNOWN_TEXT)
})

const order = (details: Partial<ProductionOrder>): ProductionOrder => ({
  id: '',
  orderNo: '',
  productId: '',
  bomId: '',
  status: Completed,
  ...details,
})

test('all figures of a period without orders are 0', () => {
  expect(
    Object.values(reportFigures([])).flatMap(value => (typeof value === 'number' && value !== 0 ? value : [])),
  ).toEqual([])
  expect(reportFigures([])).toMatchObject({ isOnTarget: false, machines: [], material: { cost: 0, percent: 0 } })
})

test.each([
  [899, 90, false],
  [900, 90, true],
  [1200, 120, true],
])('%i made of 1000 is a yield of %i percent, on target: %s', (producedQuantity, yieldPercent, isOnTarget) => {
  const figures = reportFigures([order({ plannedQuantity: 1000, producedQuantity })])
  expect(figures).toMatchObject({ yieldPercent, isOnTarget })
})

test('the report adds up the figures of the orders', () => {
  const kettle = { machineId: 'kazan', startDate: '2026-03-01T08:00' }
  const figures = reportFigures([
    order({
      ...kettle,
      machineName: 'Kazan',
      endDate: '2026-03-01T09:30',
      producedQuantity: 0.1,
      qualityPassed: false,
    }),
    order({ ...kettle, machineName: 'Eski ad', producedQuantity: 0.2, wasteQuantity: 0.1, qualityPassed: true }),
    order({ actualCost: 2644, materialCost: 1784, laborCost: 700, overheadCost: 160, producedQuantity: 38 }),
    order({ status: Cancelled, estimatedCost: 100, qualityPassed: false }),
  ])
  expect(figures).toMatchObject({
    total: 4,
    completed: 3,
    cancelled: 1,
    passed: 2,
    failed: 1,
    qualityPercent: 67,
    produced: 38.3,
    estimatedCost: 100,
    actualCost: 2644,
    material: { cost: 1784, percent: 67 },
    labor: { cost: 700, percent: 26 },
    overhead: { cost: 160, percent: 6 },
    machines: [{ name: 'Kazan', count: 2, produced: 0.3, hours: 1.5 }],
  })
})
