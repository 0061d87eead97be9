/*
 * Serves a tenant's leads and turns a lead into a consulting case. Reads go through viewLead,
 * which adds display names to a copy of the stored row. A conversion loads the lead, checks the
 * case type, settles on a customer, opens the case and marks the lead last, so the mark is set
 * only once the case exists.
 */
import { LEAD_SOURCE_LABELS, LEAD_STATUS_LABELS, ConsultingLeadStatus as Status } from '@/services/enums/consulting'
import { normalizePhone } from '@/utils/phones'
import type { Call } from '../../call'
import { dayIn } from '../../days'
import { feature, get, post } from '../../feature'
import { pageOf, selectRows } from '../../lists'
import { resource } from '../../resources'
import type { RowOf } from '../../tables'
import { addCustomer, customers } from '../customers/customers'
import { openCase, readCase, typeWithFirstStage } from './cases'
import { caseTypes, leads, personName, refused, requireRecord } from './records'

type Lead = RowOf<typeof leads>

function viewLead({ service, tenant }: Pick<Call, 'service' | 'tenant'>, lead: Lead) {
  const type = caseTypes(tenant).find(lead.caseTypeId ?? '')
  // A won or lost lead needs no more follow-up, so its old date never shows as overdue. A date of
  // today isn't overdue yet.
  const isOpen = lead.status !== Status.Won && lead.status !== Status.Lost
  return {
    ...lead,
    sourceName: LEAD_SOURCE_LABELS[lead.source],
    statusName: LEAD_STATUS_LABELS[lead.status],
    caseTypeName: type?.name,
    currency: type?.currency,
    assignedStaffName: personName(service, tenant, lead.assignedStaffId),
    isFollowUpOverdue: isOpen && lead.nextFollowUpDate !== null && lead.nextFollowUpDate < dayIn(0),
  }
}

/** The customer with the lead's phone number, or a new one: a person must not get a second record. */
function customerFor({ tenant }: Call, { fullName, phone, email }: Lead) {
  const number = normalizePhone(phone)
  // The search is skipped when normalizePhone yields nothing, so a lead without a usable number
  // can't match a customer who also lacks one.
  const known = number && customers(tenant).all.find(customer => normalizePhone(customer.phone) === number)
  if (known) return { customerId: known.id, customerCreated: false }
  const names = fullName.trim().split(/\s+/)
  // The last word becomes the last name: "A B C" gives "A B" and "C". A single word stays the
  // first name.
  const lastName = names.length > 1 ? (names.pop() ?? '') : ''
  return {
    customerId: addCustomer(tenant, { firstName: names.join(' '), lastName, phone, email }).id,
    customerCreated: true,
  }
}

function convert(call: Call, id: string) {
  const { tenant, body } = call
  const lead = getLead(call, id)
  // The stored case id keeps a repeated request from opening a second case for the same lead.
  if (lead.convertedCaseId) throw refused('LEAD_ALREADY_CONVERTED')
  const caseTypeId = body.text('caseTypeId')
  // Checked first: a case that can't be opened must not leave a new customer behind.
  typeWithFirstStage(tenant, caseTypeId)
  const chosen = body.text('customerId', '')
  const { customerId, customerCreated } = chosen
    ? { customerId: chosen, customerCreated: false }
    : customerFor(call, lead)
  const opened = openCase(call, { ...readCase(body), caseTypeId, customerId })
  // Runs after openCase has returned: if that throws, the lead stays unconverted and can be tried
  // again.
  Object.assign(lead, { status: Status.Won, convertedCaseId: opened.id })
  return { caseId: opened.id, caseNo: opened.caseNo, customerCreated }
}

const getLead = ({ tenant }: Call, id: string) => requireRecord(leads(tenant).find(id), 'LEAD_NOT_FOUND')

feature({
  module: 'consulting_leads',
  routes: [
    get('/consulting/leads', call => {
      // toReversed copies the rows, so the list starts with the last one while the table keeps its
      // order.
      const found = selectRows(leads(call.tenant).all.toReversed(), call.query, {
        search: ['fullName', 'phone', 'email'],
      })
      const page = pageOf(found, call.query)
      return { ...page, items: page.items.map(lead => viewLead(call, lead)) }
    }),
    get('/consulting/leads/:id', (call, id) => viewLead(call, getLead(call, id))),
    post('/consulting/leads/:id/convert', convert),
    resource('/consulting/leads', leads, { only: ['create', 'update', 'remove'] }),
  ],
})
