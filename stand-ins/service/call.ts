import type { Fields } from './fields'
import type { Tenant, User } from './people'
import { Refusal } from './refusal'
import type { Service } from './service'
import type { Session } from './sessions'

/** One request, as the routes see it. */
export class Call {
  readonly query: URLSearchParams

  constructor(
    readonly service: Service,
    readonly request: Request,
    readonly body: Fields,
    readonly maybeSession: Session | undefined,
    /** The business that the call works in: the session's, or the one that an administrator sets up. */
    readonly maybeTenant: Tenant | undefined,
  ) {
    this.query = new URL(request.url).searchParams
  }

  get session(): Session {
    if (!this.maybeSession) throw unauthorized()
    return this.maybeSession
  }

  get user(): User {
    return this.session.user
  }

  get tenant(): Tenant {
    if (!this.maybeTenant) throw new Refusal(403, 'Bu işlem için bir işletmede oturum açmalısınız.', 'TENANT_REQUIRED')
    return this.maybeTenant
  }
}

export const unauthorized = (message = 'Oturumunuz geçerli değil.', errorCode?: string) =>
  new Refusal(401, message, errorCode)
