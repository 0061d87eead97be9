/** Where a request to delete an account came from. */
export type DeletionRequestSource = 'in-app' | 'web-form' | 'email'

/**
 * Pending is 0, so compare with it explicitly to find open requests.
 */
export enum DeletionRequestStatus {
  Pending = 0,
  Processed = 1,
  Rejected = 2,
}

export const DELETION_REQUEST_STATUS_LABELS = {
  [DeletionRequestStatus.Pending]: 'Bekliyor',
  [DeletionRequestStatus.Processed]: 'İşlendi',
  [DeletionRequestStatus.Rejected]: 'Reddedildi',
} satisfies Record<DeletionRequestStatus, string>

/**
 * Keyed by the source's text, not by a number. A source added to the union needs a label here to
 * compile.
 */
export const DELETION_REQUEST_SOURCE_LABELS = {
  'in-app': 'Uygulama içi',
  'web-form': 'Web formu',
  email: 'E-posta',
} satisfies Record<DeletionRequestSource, string>
