import { AsyncLocalStorage } from 'node:async_hooks'
import type { User } from './people'

/** Who the service is working for right now: the sender of the request, or the demo's owner while it is filled. */
export const actor = new AsyncLocalStorage<User>()
