/** A refused request. The client shows the message to its user as it stands, so it is Turkish. */
export class Refusal extends Error {
  constructor(
    readonly status: number,
    message: string,
    readonly errorCode?: string,
    /** Further fields of the answer. */
    readonly details: object = {},
  ) {
    super(message)
  }
}

export const notFound = (message = 'Kayıt bulunamadı.') => new Refusal(404, message, 'NOT_FOUND')
export const invalid = (message: string) => new Refusal(400, message)
export const conflict = (message: string, errorCode?: string, details?: object) =>
  new Refusal(409, message, errorCode, details)

/**
 * Refuses a request that the service doesn't support yet: an empty success would hide the gap. `what` goes to the log.
 */
export class NotBuilt extends Refusal {
  constructor(readonly what: string) {
    super(501, 'Demo sunucu bu işlemi henüz desteklemiyor.', 'NOT_IMPLEMENTED')
  }
}
