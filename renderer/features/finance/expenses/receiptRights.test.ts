import { expect, test } from 'vitest'
import { ExpenseReceiptStatus as Status } from '@/services/enums/finance'
import { receiptRights } from './receiptRights'

const { Pending, Approved, Rejected } = Status
const [owner, creator, colleague] = [
  { isOwner: true, userId: 'owner' },
  { isOwner: false, userId: 'creator' },
  { isOwner: false, userId: 'colleague' },
]

test.each([
  ['the owner', Pending, owner, 'decide edit delete'],
  ['the owner', Approved, owner, 'delete'],
  ['the owner', undefined, owner, 'delete'],
  ['the owner', Rejected, owner, 'delete'],
  ['the creator', Pending, creator, 'edit delete'],
  ['the creator', Rejected, creator, 'delete'],
  ['the creator', Approved, creator, ''],
  ['a colleague', Pending, colleague, ''],
  ['an unknown user', Pending, { isOwner: false }, ''],
])('%s may do with a receipt of status %s', (_, status, viewer, allowed) => {
  const { canDecide, canEdit, canDelete } = receiptRights({ status, createdByUserId: 'creator' }, viewer)
  expect([canDecide && 'decide', canEdit && 'edit', canDelete && 'delete'].filter(Boolean).join(' ')).toBe(allowed)
})
