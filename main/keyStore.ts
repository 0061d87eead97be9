import type { SafeStorage } from 'electron'
import type { Handlers } from './serveOperations'

type KeyStore = Pick<SafeStorage, 'isEncryptionAvailable' | 'encryptString' | 'decryptString'>
type KeyStoreOperation = 'safeStorageIsAvailable' | 'safeStorageEncrypt' | 'safeStorageDecrypt'

/** Encrypts the page's secrets with the operating system's key store. No error is logged: it could contain a secret. */
export function keyStoreHandlers(store: KeyStore): Handlers<KeyStoreOperation> {
  const isAvailable = () => {
    try {
      return store.isEncryptionAvailable()
    } catch {
      return false
    }
  }
  const convert = (conversion: (text: string) => string) => (argument: unknown) => {
    try {
      return isAvailable() ? conversion(String(argument)) : null
    } catch {
      return null
    }
  }
  return {
    safeStorageIsAvailable: isAvailable,
    safeStorageEncrypt: convert(text => store.encryptString(text).toString('base64')),
    safeStorageDecrypt: convert(text => store.decryptString(Buffer.from(text, 'base64'))),
  }
}
