/*
 * Keeps for each business the connection to its approval system, its approval flows with their
 * endpoints, and the accounts for that system. Nothing here sends a request to the saved address.
 * Flows and accounts pass through `addDefinition` and `addUser`, from the routes as well as from
 * the seed, so both get their generated keys in the same way. Endpoints live inside their flow's
 * row and change only through their own routes. Reading the flows is open to more modules than the
 * rest.
 */
import { randomBytes, randomUUID } from 'node:crypto'
import type { Call } from '../../call'
import { del, feature, get, post, put } from '../../feature'
import type { Tenant } from '../../people'
import { invalid, notFound } from '../../refusal'
import { settings } from '../../resources'
import { overlay, type RowOf, table } from '../../tables'

// The business's own approval system: its address, its flows, and the accounts with which it calls the server.

const connection = table({ workflowEngineUrl: '', apiUrl: '', apiKey: '', apiSecret: '', isActive: false })

/**
 * Serves both as the defaults of a new endpoint and as the list of fields read from a request; the
 * id is added separately.
 */
const ENDPOINT = { httpMethod: 'GET', urlPattern: '', description: '', requestBodyTemplate: '', displayOrder: 0 }

const definitions = table({
  name: '',
  description: '',
  isActive: true,
  displayOrder: 0,
  workflowApiKey: '',
  endpoints: [] as (typeof ENDPOINT & { id: string })[],
})

const users = table({
  username: '',
  description: '',
  apiKey: '',
  apiSecret: '',
  isActive: true,
  canUpdateOrderStatus: true,
  canUpdateInvoiceStatus: true,
  canUpdateQuoteStatus: true,
})

/** "Müdür Onayı" as "mudur-onayi-3f2a". */
function flowKey(name: string) {
  // Turkish lowercasing turns "I" into "ı", and NFD splits "ü" into "u" and a mark that is then
  // removed. "ı" has no such mark, so it is replaced by hand, and only after the lowercasing.
  const letters = name.toLocaleLowerCase('tr').normalize('NFD').replace(/\p{M}/gu, '').replaceAll('ı', 'i')
  // Runs of other characters become one hyphen, with none left at either end. Two random bytes
  // give four hex digits, which tell flows of the same name apart.
  return `${letters.replace(/[^a-z0-9]+/g, '-').replace(/^-|-$/g, '')}-${randomBytes(2).toString('hex')}`
}

function addDefinition(tenant: Tenant, incoming: object) {
  const draft = definitions(tenant).draft(incoming)
  if (!draft.name.trim()) throw invalid('Akış adı zorunludur.')
  // A new flow starts without endpoints, whatever the request contains. A key given in the request
  // is kept; only an empty one is generated.
  return definitions(tenant).add({
    ...draft,
    endpoints: [],
    workflowApiKey: draft.workflowApiKey || flowKey(draft.name),
  })
}

function changeDefinition({ tenant, body }: Call, id: string) {
  const before = definitions(tenant).get(id)
  // Works on a copy, so a refused name leaves the stored flow as it was. `endpoints` is set aside,
  // since saving a flow must not overwrite them.
  const { endpoints, ...changed } = overlay({ ...before }, definitions(tenant).blank, body.raw)
  if (!changed.name.trim()) throw invalid('Akış adı zorunludur.')
  // An emptied key falls back to the previous one, because endpoint addresses may contain it, as
  // in the seed.
  Object.assign(before, changed, { workflowApiKey: changed.workflowApiKey || before.workflowApiKey })
}

/**
 * A new endpoint gets a random id, a changed one passes its own. Either way the fields start from
 * `ENDPOINT`, not from the stored endpoint.
 */
function readEndpoint({ body }: Call, id = randomUUID() as string) {
  const endpoint = overlay({ ...ENDPOINT, id }, ENDPOINT, body.raw)
  if (!endpoint.urlPattern.trim()) throw invalid('URL pattern zorunludur.')
  return endpoint
}

/**
 * Replaces one endpoint with what `replace` returns: a list of one changes it in its place, an
 * empty list deletes it. The callback runs only after the endpoint is found, so an unknown id is
 * refused before the body is read.
 */
function changeEndpoint(
  call: Call,
  id: string,
  endpointId: string,
  replace: () => RowOf<typeof definitions>['endpoints'],
) {
  const definition = definitions(call.tenant).get(id)
  const index = definition.endpoints.findIndex(endpoint => endpoint.id === endpointId)
  if (index < 0) throw notFound()
  definition.endpoints = definition.endpoints.toSpliced(index, 1, ...replace())
}

/**
 * 24 random bytes make 32 characters that need no escaping in a URL.
 */
const newSecret = () => randomBytes(24).toString('base64url')

function addUser(tenant: Tenant, details: Partial<RowOf<typeof users>>) {
  // Numbers by count: after the two seeded accounts comes "workflow-3". The generated fields
  // follow the spread of `details`, so a request can't choose them.
  const number = users(tenant).all.length + 1
  return users(tenant).add({
    ...details,
    username: `workflow-${number}`,
    apiKey: `wf_${randomBytes(8).toString('hex')}`,
    apiSecret: newSecret(),
  })
}

/** The documents' pages list the approval flows, and staff use these pages, too. */
feature({
  module: ['orders', 'invoices', 'quotes', 'order_approval_workflow'],
  routes: get('/workflow-integration/definitions', ({ tenant }) => definitions(tenant).all),
})

feature({
  module: 'order_approval_workflow',
  routes: [
    settings('/workflow-integration/settings', connection),
    post('/workflow-integration/test-connection', ({ body }) => ({
      success: URL.canParse(body.text('url', '')) && Boolean(body.text('apiKey', '') && body.text('apiSecret', '')),
    })),
    post('/workflow-integration/definitions', ({ tenant, body }) => addDefinition(tenant, Object(body.raw))),
    put('/workflow-integration/definitions/:id', changeDefinition),
    del('/workflow-integration/definitions/:id', ({ tenant }, id) => definitions(tenant).remove(id)),
    post('/workflow-integration/definitions/:id/endpoints', (call, id) => {
      const endpoint = readEndpoint(call)
      definitions(call.tenant).get(id).endpoints.push(endpoint)
      return endpoint
    }),
    put('/workflow-integration/definitions/:id/endpoints/:endpoint', (call, id, endpointId) =>
      changeEndpoint(call, id, endpointId, () => [readEndpoint(call, endpointId)]),
    ),
    del('/workflow-integration/definitions/:id/endpoints/:endpoint', (call, id, endpointId) =>
      changeEndpoint(call, id, endpointId, () => []),
    ),
    get('/workflow-integration/users', ({ tenant }) => users(tenant).all.map(({ apiSecret, ...user }) => user)),
    post('/workflow-integration/users', ({ tenant, body }) => addUser(tenant, users(tenant).draft(body.raw))),
    del('/workflow-integration/users/:id', ({ tenant }, id) => users(tenant).remove(id)),
    post('/workflow-integration/users/:id/regenerate-secret', ({ tenant }, id) => {
      // The list of accounts leaves the secret out, so the caller has to keep it from this answer
      // or from the one that created the account.
      const apiSecret = newSecret()
      users(tenant).change(id, { apiSecret })
      return { apiSecret }
    }),
  ],
  seed({ restaurant }) {
    Object.assign(connection(restaurant).single, {
      workflowEngineUrl: 'https://onay.ihlamur.test',
      apiUrl: 'https://onay.ihlamur.test/api',
      apiKey: 'ihlamur',
      apiSecret: newSecret(),
      isActive: true,
    })
    const manager = addDefinition(restaurant, { name: 'Müdür Onayı', description: 'Satış belgeleri' })
    addDefinition(restaurant, { name: 'Satın Alma Kurulu', displayOrder: 1 })
    addDefinition(restaurant, { name: 'Eski Onay Akışı', isActive: false, displayOrder: 2 })
    // The flow's key is partly random, so the flow must exist before the addresses of its
    // endpoints can be built.
    const urlPattern = `/api/data/${manager.workflowApiKey}`
    manager.endpoints.push(
      { ...ENDPOINT, id: randomUUID(), urlPattern, description: 'Tum kayitlari getir' },
      { ...ENDPOINT, id: randomUUID(), httpMethod: 'POST', urlPattern, requestBodyTemplate: '{ "no": "{{OrderNo}}" }' },
    )
    addUser(restaurant, { description: 'Onay sistemi' })
    // `canUpdateOrderStatus` keeps its default, so this account may change orders but neither
    // invoices nor quotes.
    addUser(restaurant, { description: 'Deneme', canUpdateInvoiceStatus: false, canUpdateQuoteStatus: false })
  },
})
