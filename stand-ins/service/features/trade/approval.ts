/*
 * Keeps, for each kind of document, whether approval is switched on, and moves a draft order to
 * pending when it is sent for approval.
 */
import { OrderStatus } from '@/services/enums/documents'
import { feature, get, post, put } from '../../feature'
import { conflict } from '../../refusal'
import { table } from '../../tables'
import { orders } from './orders'

/** By kind of document: "SaleOrder", "PurchaseInvoice" … */
const entitySettings = table({
  entityType: '',
  isEnabled: false,
  workflowDefinitionId: null as string | null,
  fieldMappings: null as string | null,
})

feature({
  module: ['orders', 'invoices', 'quotes'],
  routes: [
    get('/workflow-integration/entity-settings', ({ tenant }) => entitySettings(tenant).all),
    put('/workflow-integration/entity-settings', ({ tenant, body }) => {
      const id = body.text('entityType')
      // The kind is also the record's id, by which sending looks it up. It comes last, so an id in
      // the request can't replace it.
      entitySettings(tenant).add({ ...entitySettings(tenant).draft(body.raw), id })
    }),
    post('/workflow-integration/send-approval', ({ tenant, body }) => {
      // A kind without saved settings counts as switched off.
      if (!entitySettings(tenant).find(body.text('entityType'))?.isEnabled)
        throw conflict('Bu belge türü için onay süreci kapalı.')
      const order = orders(tenant).find(body.text('entityId'))
      // Only drafts move on; an order in another status keeps it.
      if (order?.status === OrderStatus.Draft) order.status = OrderStatus.Pending
    }),
  ],
})
