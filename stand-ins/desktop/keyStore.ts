/*
 * Encrypts and decrypts strings with AES-256-GCM under one random key, kept as a file in the user
 * data folder. Both directions read that file on each call, so a later start can decrypt what an
 * earlier one encrypted.
 */
import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { join } from 'node:path'
import { options, userDataFolder } from './options'
import { strict } from './strict'

const CIPHER = 'aes-256-gcm'
const NONCE_BYTES = 12
const TAG_BYTES = 16

function readKey() {
  const file = join(userDataFolder, 'key-store')
  try {
    return readFileSync(file)
  } catch {
    const key = randomBytes(32)
    mkdirSync(userDataFolder, { recursive: true })
    // `wx` fails if the file exists. So when the read failed for another reason, the old key,
    // which earlier texts need, isn't overwritten.
    writeFileSync(file, key, { mode: 0o600, flag: 'wx' })
    return key
  }
}

export const safeStorage = strict('safeStorage', {
  isEncryptionAvailable: () => options.keyStore !== false,
  encryptString(plaintext) {
    if (!this.isEncryptionAvailable()) throw new Error('Encryption is not available.')
    const nonce = randomBytes(NONCE_BYTES)
    const cipher = createCipheriv(CIPHER, readKey(), nonce)
    // Nonce first, tag last: a text of 5 bytes gives 12 + 5 + 16 = 33 bytes.
    return Buffer.concat([nonce, cipher.update(plaintext, 'utf8'), cipher.final(), cipher.getAuthTag()])
  },
  decryptString(encrypted) {
    if (!this.isEncryptionAvailable()) throw new Error('Decryption is not available.')
    const decipher = createDecipheriv(CIPHER, readKey(), encrypted.subarray(0, NONCE_BYTES))
    decipher.setAuthTag(encrypted.subarray(-TAG_BYTES))
    // `final` throws if the tag doesn't match, so altered text isn't returned.
    return decipher.update(encrypted.subarray(NONCE_BYTES, -TAG_BYTES), undefined, 'utf8') + decipher.final('utf8')
  },
} satisfies Pick<Electron.SafeStorage, 'isEncryptionAvailable' | 'encryptString' | 'decryptString'>)
