/*
 * Lets one business ask a linked business to cancel an invoice that both hold. A request is stored
 * once, under the service, with the id of each side's own invoice, and view shows it from the
 * caller's side. It starts as pending and can be answered once, by the approver. Approval
 * withdraws the invoice in both businesses.
 */
import { CANCELLATION_STATUS_LABELS, CancellationStatus } from '@/services/enums/documents'
import type { Call } from '../../call'
import { feature, get, post, put } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { type Tenant, tenants } from '../../people'
import { conflict, notFound } from '../../refusal'
import { type RowOf, table } from '../../tables'
import { invoices, viewInvoice, withdrawInvoice } from './invoices'

/** Stored with the platform, because each request concerns two linked businesses. */
const cancellationRequests = table({
  requesterId: '',
  approverId: '',
  /** For each of the two businesses, the id of its own invoice. */
  invoiceIds: {} as Record<string, string>,
  requesterNote: '',
  approverNote: '',
  status: CancellationStatus.Pending,
  requestDate: '',
})
type CancellationRequest = RowOf<typeof cancellationRequests>

/**
 * Also usable outside the route: details are spread last and may replace any field, such as the
 * date or the status.
 */
export function requestCancellation(
  service: object,
  tenant: Tenant,
  invoiceId: string,
  details: Partial<CancellationRequest> = {},
) {
  const { id, twin } = invoices(tenant).get(invoiceId)
  // Without a linked copy in another business there is nobody to ask.
  if (!twin) throw conflict('Bu fatura için iptal talebi gönderilemez.')
  // A request lists both sides' invoices, so a pending one blocks a second from either side. An
  // answered one doesn't, so a rejected request can be made again.
  const isAsked = cancellationRequests(service).all.some(
    request => request.invoiceIds[tenant.id] === id && request.status === CancellationStatus.Pending,
  )
  if (isAsked) throw conflict('Bu fatura için bekleyen bir talep var.')
  // The two computed keys let each business find its own invoice by its tenant id.
  return cancellationRequests(service).add({
    requesterId: tenant.id,
    approverId: twin.tenantId,
    invoiceIds: { [tenant.id]: id, [twin.tenantId]: twin.invoiceId },
    requestDate: new Date().toISOString(),
    ...details,
  })
}

/**
 * The approver's id is taken out here so that it doesn't reach the client with the remaining
 * fields.
 */
function view(
  { service, tenant }: Call,
  { invoiceIds, status, requesterId, approverId: _, ...request }: CancellationRequest,
) {
  // The same request shows a different invoice id and number to each side, because each has its
  // own copy.
  const invoice = viewInvoice(tenant, invoices(tenant).get(invoiceIds[tenant.id] ?? ''))
  // The direction depends on who looks: what is outgoing for the requester is incoming for the
  // approver.
  const isIncoming = requesterId !== tenant.id
  return {
    ...request,
    invoiceId: invoice.id,
    invoiceNo: invoice.invoiceNo,
    invoiceAmount: invoice.grandTotal,
    requestType: 'İptal Talebi',
    requestTypeValue: 1,
    requesterTenantName: tenants(service).get(requesterId).name,
    status: CANCELLATION_STATUS_LABELS[status],
    statusValue: status,
    isIncoming,
    direction: isIncoming ? 'incoming' : 'outgoing',
    hasRemote: true,
  }
}

/**
 * Being a key of invoiceIds makes a business a party to the request. The reversed copy lists later
 * requests first without turning the stored order round.
 */
const requestsOf = (call: Call) =>
  cancellationRequests(call.service)
    .all.filter(({ invoiceIds }) => call.tenant.id in invoiceIds)
    .toReversed()
    .map(request => view(call, request))

feature({
  module: ['cancellation_requests', 'invoices'],
  routes: [
    get('/invoices/cancellation-requests', call => {
      const rules = {
        filters: {
          // The rows are views whose status is already a label, so the filter uses the number
          // beside it. The wanted value comes from the query as text.
          status: ({ statusValue }: { statusValue: number }, wanted: string) => String(statusValue) === wanted,
        },
      }
      return { value: pageOf(selectRows(requestsOf(call), call.query, rules), call.query) }
    }),
    get('/invoices/:id/cancellation-request', (call, id) => ({
      value: { items: requestsOf(call).filter(({ invoiceId }) => invoiceId === id) },
    })),
    post('/invoices/:id/cancellation-request', ({ service, tenant }, id) => {
      requestCancellation(service, tenant, id)
    }),
    put('/invoices/cancellation-requests/:id/respond', ({ service, tenant, body }, id) => {
      const request = cancellationRequests(service).get(id)
      // The requester can't answer its own request and gets the same refusal as a stranger.
      if (request.approverId !== tenant.id) throw notFound()
      // Keeps a second answer from changing the first, or from withdrawing the invoices twice.
      if (request.status !== CancellationStatus.Pending) throw conflict('Bu talep yanıtlanmış.')
      const isApproved = body.flag('isApproved')
      Object.assign(request, {
        status: isApproved ? CancellationStatus.Approved : CancellationStatus.Rejected,
        approverNote: body.text('note', ''),
      })
      // Goes through both entries, since each invoice has to be withdrawn in the business that
      // holds it. A rejection leaves both untouched.
      if (isApproved)
        for (const [tenantId, invoiceId] of Object.entries(request.invoiceIds)) {
          const side = tenants(service).get(tenantId)
          withdrawInvoice(side, invoices(side).get(invoiceId))
        }
      return { value: { message: isApproved ? 'Talep onaylandı, faturalar iptal edildi.' : 'Talep reddedildi.' } }
    }),
  ],
})
