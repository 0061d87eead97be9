import { AsyncLocalStorage } from 'node:async_hooks'
import type { User } from './people'

/**
 * The user for whom the service is working: the sender of the request, or the demo's owner while demo data is created.
 */
export const actor = new AsyncLocalStorage<User>()
