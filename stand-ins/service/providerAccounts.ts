import { overlay, type Stored, type Table } from './tables'

/** Result of the last test of a provider's account; null before the first. */
export const NO_TEST_YET = {
  lastTestedAt: null as string | null,
  lastTestSuccess: null as boolean | null,
  lastTestError: null as string | null,
}
type LastTest = typeof NO_TEST_YET

export const PASSWORD_MASK = '*'.repeat(8)

/** The account as clients see it. `secret` names the field of its password. */
export function viewAccount<Account extends object>(account: Stored<Account>, secret: keyof Account & string) {
  const { id: _, ...settings } = account
  return { ...settings, [secret]: Reflect.get(account, secret) && PASSWORD_MASK }
}

/** Stores changed settings. The mask in place of a password keeps the stored one. */
export function storeAccount<Account extends LastTest>(accounts: Table<Account>, secret: keyof Account, sent: unknown) {
  const account = accounts.single
  const { [secret]: password, lastTestedAt, lastTestSuccess, lastTestError } = account
  overlay(account, accounts.blank, sent)
  Object.assign(account, { lastTestedAt, lastTestSuccess, lastTestError })
  if (account[secret] === PASSWORD_MASK) Object.assign(account, { [secret]: password })
}

/** Stores the result of a test in the account, and returns it. */
export function noteTest(account: LastTest, errorMessage: string | null) {
  const isSuccess = errorMessage === null
  Object.assign(account, {
    lastTestedAt: new Date().toISOString(),
    lastTestSuccess: isSuccess,
    lastTestError: errorMessage,
  })
  return { value: { isSuccess, errorMessage } }
}
