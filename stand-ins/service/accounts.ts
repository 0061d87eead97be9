import { type User, users } from './people'
import { conflict, invalid } from './refusal'
import type { Service } from './service'

const asAddress = (email: string) => email.trim().toLowerCase()

export const findAccount = (service: Service, email: string) =>
  users(service).all.find(user => user.email === asAddress(email))

/**
 * An account without `expiresAt` doesn't expire.
 */
export const isBlocked = ({ isActive, expiresAt }: User) =>
  !isActive || (!!expiresAt && Date.parse(expiresAt) < Date.now())

export function setPassword(user: User, password: string) {
  if (password.length < 8) throw invalid('Şifre en az 8 karakter olmalıdır.')
  user.password = password
}

export function createAccount(service: Service, details: Partial<User> & { email: string; password: string }) {
  if (findAccount(service, details.email)) throw conflict('Bu e-posta adresi zaten kullanılıyor.')
  const user = users(service).draft({})
  // Throws for a short password before anything is added.
  setPassword(user, details.password)
  // `email` comes after the spread, so that the normalized address replaces the one in `details`.
  return users(service).add({ ...user, ...details, email: asAddress(details.email) })
}

/** Ends the user's sessions and refuses new ones. */
export function block(service: Service, user: User) {
  user.isActive = false
  service.sessions.endWhere(session => session.user === user)
}
