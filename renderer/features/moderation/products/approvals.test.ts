/*
 * Tests the parts of the approval screen that work without a browser: reading server answers, risk
 * labels, request bodies, selection, result texts and the shortening of ages, descriptions and
 * picture lists. Nothing is rendered and no request is sent. Most cases put several edge cases
 * into one input, so a single expected value often covers more than one rule.
 */
import { expect, test } from 'vitest'
import type { ApprovalItem } from '@/services/api/productApprovals'
import { OnlineApprovalStatus as Status } from '@/services/enums/approval'
import {
  approvalImageUrls,
  approvalItemKey,
  buildApprovalDecisions,
  formatAgeShort,
  needsDecisionConfirm,
  summarizeApproveAllResult,
  summarizeDecisionResult,
  togglePageSelection,
  truncateApprovalText,
} from './decisions'
import { PROHIBITED_PRODUCT_CHECKLIST, riskFlagLabels } from './riskFlags'
import { parseApprovalChecklist, parseApprovalItemPage, parseApprovalStorePage } from './serverLists'

/**
 * Builds a pending product without risk flags. `details` is spread last, so a test names only the
 * fields that matter to it.
 */
const item = (itemId: string, details: Partial<ApprovalItem> = {}): ApprovalItem => ({
  itemType: 'product',
  itemId,
  name: itemId,
  description: null,
  categoryName: null,
  brand: null,
  detailText: null,
  imageUrls: [],
  price: null,
  status: Status.Pending,
  submittedAt: '2026-05-01T10:00:00Z',
  reviewedAt: null,
  reason: null,
  riskFlags: [],
  isNew: false,
  ...details,
})

// Unusable entries are dropped and unusable fields get a neutral value, so one bad entry doesn't
// spoil the whole page.
test('lists are read in the formats of older and newer servers', () => {
  const { items, totalCount } = parseApprovalItemPage({
    totalCount: 9,
    items: [
      { itemType: 'Menu Item', itemId: 'a', status: 'APPROVED ', price: '12', riskFlags: [' ', 'alkol'] },
      { itemType: 'service', itemId: 'b' },
      { itemType: 'product' },
      null,
    ],
  })
  // Stays 9 although only one entry survives: the total comes from the server and isn't recounted.
  expect(totalCount).toBe(9)
  // The unknown type, the product without an id and the null are gone. In the remaining entry the
  // spelling of type and status is normalized, the price sent as a string becomes null, and the
  // blank flag disappears.
  expect(items).toEqual([
    expect.objectContaining({ itemType: 'menu_item', status: Status.Approved, price: null, riskFlags: ['alkol'] }),
  ])
  // A count sent as a string is not converted but becomes 0, and a store without a tenant id is
  // dropped.
  const stores = parseApprovalStorePage({ items: [{ tenantId: 't', pendingProductCount: '3' }, { tenantName: 'x' }] })
  expect(stores.items).toEqual([expect.objectContaining({ tenantId: 't', pendingProductCount: 0, tenantName: '' })])
  expect(parseApprovalStorePage(undefined).items).toEqual([])
  // `toBe` compares identity: for an empty or unreadable answer the built-in checklist itself is
  // returned, not a copy.
  for (const answer of [[], { items: [] }, [{ key: 'x' }], 'x'])
    expect(parseApprovalChecklist(answer)).toBe(PROHIBITED_PRODUCT_CHECKLIST)
  // An entry that is a bare string gets its key from its position and an empty description.
  expect(parseApprovalChecklist([' Alkol '])).toEqual([{ key: 'item-0', title: 'Alkol', description: '' }])
})

// Different spellings of one flag give one label. An unknown flag is shown trimmed but otherwise
// unchanged, and an empty one gives no label.
test.each([
  [['E-Cigarette', 'e cigarette'], ['Tütün / nargile / e-sigara']],
  [
    ['Canli Hayvan', 'medicalClaim'],
    ['Canlı hayvan', 'İlaç / takviye iddiası'],
  ],
  [[' xyz ', ''], ['xyz']],
])('%o is shown as %o', (riskFlags, labels) => expect(riskFlagLabels({ riskFlags })).toEqual(labels))

test('a decision is sent with the state that the administrator saw, and with each item once', () => {
  // The repeated `a` is sent once, the reason is trimmed, and `b`, which has no submission time,
  // goes without an expected one.
  expect(buildApprovalDecisions([item('a'), item('a'), item('b', { submittedAt: null })], 'reject', ' Alkol ')).toEqual(
    {
      decisions: [
        {
          itemType: 'product',
          itemId: 'a',
          decision: 'reject',
          reason: 'Alkol',
          expectedSubmittedAt: item('a').submittedAt,
        },
        { itemType: 'product', itemId: 'b', decision: 'reject', reason: 'Alkol' },
      ],
    },
  )
  // All 201 entries are the same item, yet the request is refused: the limit is checked before
  // duplicates are merged.
  expect(buildApprovalDecisions(Array(201).fill(item('a')), 'approve')).toMatch(/en fazla 200/)
  expect(buildApprovalDecisions([item('a')], 'reject', ' ')).toMatch(/^Gerekçe zorunludur/)
  expect([needsDecisionConfirm([item('a')]), needsDecisionConfirm([item('a', { riskFlags: ['x'] })])]).toEqual([
    false,
    true,
  ])
})

test('the whole page is selected, but never more items than one request takes', () => {
  const page = [item('a'), item('b')]
  const [a = '', b = ''] = page.map(approvalItemKey)
  // `other` isn't on this page and must survive both clicks. The first click adds only the missing
  // `a`, at the end; the second removes `a` and `b`.
  const chosen = togglePageSelection([b, 'other'], page)
  expect(chosen).toEqual([b, 'other', a])
  expect(togglePageSelection(chosen, page)).toEqual(['other'])
  // With 199 already chosen there is room for one more, so only one of the page's two items is
  // added.
  const full = Array.from({ length: 199 }, (_, index) => `product:${index}`)
  expect(togglePageSelection(full, page)).toHaveLength(200)
})

test('skipped items are reported as a warning', () => {
  // An answer without any counts is reported as no change, and not as a warning.
  expect(summarizeDecisionResult({})).toEqual({ text: 'Değişiklik yapılmadı.', isWarning: false })
  expect(summarizeDecisionResult({ approved: 1, skippedChanged: 2 })).toEqual({
    text: expect.stringMatching(/^1 kalem onaylandı\. 2 kalem siz incelerken DEĞİŞTİĞİ/),
    isWarning: true,
  })
  // 10 approved of 12 shown leaves 2 open, which is a warning. With 12 of 12 nothing is left.
  expect(summarizeApproveAllResult({ approved: 10 }, 12)).toMatchObject({ isWarning: true })
  expect(summarizeApproveAllResult({ approved: 12 }, 12)).toMatchObject({ isWarning: false })
})

test('ages and long texts are shortened, and only web pictures are shown', () => {
  const now = new Date('2026-05-01T12:00:00Z')
  // In order: 20 seconds, which still count as one minute; 3 hours; 49 hours, rounded down to 2
  // days; a moment in the future; and no moment at all. The first has no time zone and must be
  // read as UTC to give this result.
  const ages = [
    '2026-05-01T11:59:40',
    '2026-05-01T09:00:00+00:00',
    '2026-04-29T11:00:00Z',
    '2026-05-02T00:00:00Z',
    null,
  ]
  expect(ages.map(moment => formatAgeShort(moment, now))).toEqual(['1 dk', '3 saat', '2 gün', undefined, undefined])
  // Exactly 280 characters still fit. The next text has 301, and its only space, at index 200,
  // lies late enough to be the place of the cut.
  expect(truncateApprovalText('x'.repeat(280)).truncated).toBe(false)
  expect(truncateApprovalText(`${'x'.repeat(200)} ${'y'.repeat(100)}`).text).toBe(`${'x'.repeat(200)}…`)
  // The `ftp` address is dropped, the upper-case scheme is accepted, and the two spellings of `c`
  // become one after trimming. That leaves seven, of which six are kept.
  const imageUrls = [
    'ftp://a',
    'HTTPS://b',
    ' https://c ',
    'https://c',
    ...'defgh'.split('').map(name => `http://${name}`),
  ]
  expect(approvalImageUrls({ imageUrls })).toHaveLength(6)
})
