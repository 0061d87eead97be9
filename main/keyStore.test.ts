/*
 * Runs the key store handlers against a fake store that marks its ciphertext with a `v10` prefix,
 * so the round trip needs no operating system.
 */
import { expect, test } from 'vitest'
import { keyStoreHandlers } from './keyStore'

const store = {
  isEncryptionAvailable: () => true,
  encryptString: (text: string) => Buffer.from(`v10${text}`),
  decryptString: (bytes: Buffer) => {
    if (!bytes.toString().startsWith('v10')) throw new Error('not a ciphertext')
    return bytes.toString().slice(3)
  },
}

test('a text comes back from its ciphertext, anything else as its text form', async () => {
  const { safeStorageEncrypt, safeStorageDecrypt } = keyStoreHandlers(store)
  expect(safeStorageDecrypt(await safeStorageEncrypt('anahtar ğüşıöç'))).toBe('anahtar ğüşıöç')
  expect(safeStorageDecrypt(await safeStorageEncrypt(undefined))).toBe('undefined')
  // As base64, `abc` gives two bytes without the prefix: the fake throws, and the handler turns
  // that into null.
  expect(safeStorageDecrypt('abc')).toBeNull()
})

const failing = () => {
  throw new Error('locked')
}

test.each([
  ['unavailable', () => false],
  ['failing', failing],
])('a %s key store answers null without trying', (_, isEncryptionAvailable) => {
  // Both conversions would succeed here, so a null can come only from the availability check.
  const handlers = keyStoreHandlers({
    isEncryptionAvailable,
    encryptString: store.encryptString,
    decryptString: String,
  })
  expect(handlers.safeStorageIsAvailable()).toBe(false)
  expect(handlers.safeStorageEncrypt('x')).toBeNull()
  expect(handlers.safeStorageDecrypt('x')).toBeNull()
})
