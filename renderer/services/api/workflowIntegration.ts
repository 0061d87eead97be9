import { queryOptions } from '@tanstack/react-query'
import { getIfStored, getList, once, path, post, put, remove } from '../http/calls'

/** Settings for sending documents of one kind to the business's own approval system. */
export interface WorkflowEntitySetting {
  entityType: string
  isEnabled: boolean
  workflowDefinitionId: string | null
  /** A JSON list of `WorkflowFieldMapping`. Null if the server sends its default fields. */
  fieldMappings: string | null
}

/** The connection to the approval system. */
export interface WorkflowIntegrationSettings {
  /** Address of the approval system's panel, for users. */
  workflowEngineUrl: string
  /** Address to which documents are sent. */
  apiUrl: string
  apiKey: string
  apiSecret: string
  isActive: boolean
}

type StoredSettings = { [Field in keyof WorkflowIntegrationSettings]?: WorkflowIntegrationSettings[Field] | null }

export interface WorkflowDefinitionInput {
  name: string
  description: string
  isActive: boolean
  displayOrder: number
  /** The flow's name in the approval system. A new flow gets it from the server. */
  workflowApiKey: string
}

export interface WorkflowEndpointInput {
  httpMethod: string
  urlPattern: string
  description: string
  /** JSON, for the methods that have a body. */
  requestBodyTemplate: string
  displayOrder: number
}

/** A request that belongs to a flow. */
export interface WorkflowEndpoint {
  id: string
  httpMethod: string
  urlPattern: string
  description?: string | null
  requestBodyTemplate?: string | null
  displayOrder?: number | null
}

export interface WorkflowDefinition {
  id: string
  name: string
  isActive: boolean
  description?: string | null
  displayOrder?: number | null
  workflowApiKey?: string | null
  endpoints?: WorkflowEndpoint[] | null
}

export interface WorkflowUserInput {
  description: string
  canUpdateOrderStatus: boolean
  canUpdateInvoiceStatus: boolean
  canUpdateQuoteStatus: boolean
}

/** The user account with which the approval system calls this service. */
export interface WorkflowIntegrationUser extends WorkflowUserInput {
  id: string
  username: string
  apiKey: string
  isActive: boolean
}

/** Only this response and that of `regenerateSecret` contain a secret. */
export interface WorkflowCredentials {
  username: string
  apiKey: string
  apiSecret: string
}

const definitionPath = (id: string) => path`/workflow-integration/definitions/${id}`
const userPath = (id: string) => path`/workflow-integration/users/${id}`

export const workflowIntegrationApi = {
  getSettings: () => getIfStored<StoredSettings>('/workflow-integration/settings'),
  updateSettings: (data: WorkflowIntegrationSettings) => put('/workflow-integration/settings', data),
  testConnection: (data: { url: string; apiKey: string; apiSecret: string }) =>
    post<{ success: boolean }>('/workflow-integration/test-connection', data),

  getDefinitions: () => getList<WorkflowDefinition>('/workflow-integration/definitions'),
  createDefinition: (data: WorkflowDefinitionInput, idempotencyKey: string) =>
    post('/workflow-integration/definitions', data, once(idempotencyKey)),
  updateDefinition: (id: string, data: WorkflowDefinitionInput) => put(definitionPath(id), data),
  deleteDefinition: (id: string) => remove(definitionPath(id)),
  addEndpoint: (id: string, data: WorkflowEndpointInput, idempotencyKey: string) =>
    post(`${definitionPath(id)}/endpoints`, data, once(idempotencyKey)),
  updateEndpoint: (id: string, endpointId: string, data: WorkflowEndpointInput) =>
    put(definitionPath(id) + path`/endpoints/${endpointId}`, data),
  deleteEndpoint: (id: string, endpointId: string) => remove(definitionPath(id) + path`/endpoints/${endpointId}`),

  getUsers: () => getList<WorkflowIntegrationUser>('/workflow-integration/users'),
  createUser: (data: WorkflowUserInput, idempotencyKey: string) =>
    post<WorkflowCredentials>('/workflow-integration/users', data, once(idempotencyKey)),
  updateUser: (id: string, data: Partial<WorkflowIntegrationUser>) => put(userPath(id), data),
  deleteUser: (id: string) => remove(userPath(id)),
  regenerateSecret: (id: string, idempotencyKey: string) =>
    post<{ apiSecret: string }>(`${userPath(id)}/regenerate-secret`, undefined, once(idempotencyKey)),

  getEntitySettings: () => getList<WorkflowEntitySetting>('/workflow-integration/entity-settings'),
  updateEntitySetting: (setting: WorkflowEntitySetting) => put('/workflow-integration/entity-settings', setting),
  sendForApproval: (document: { entityType: string; entityId: string }, idempotencyKey: string) =>
    post('/workflow-integration/send-approval', document, once(idempotencyKey)),
}

const FRESH_MS = 5 * 60_000

/** Settings for all kinds of documents. */
export const workflowSettingsQuery = () =>
  queryOptions({
    queryKey: ['workflow-entity-settings'],
    queryFn: () => workflowIntegrationApi.getEntitySettings(),
    meta: { shows: ['settings'] },
    staleTime: FRESH_MS,
  })

export const workflowDefinitionsQuery = () =>
  queryOptions({
    queryKey: ['workflow-definitions'],
    queryFn: () => workflowIntegrationApi.getDefinitions(),
    meta: { shows: ['settings'] },
  })

export const workflowConnectionQuery = () =>
  queryOptions({
    queryKey: ['workflow-integration-settings'],
    queryFn: () => workflowIntegrationApi.getSettings(),
    meta: { shows: ['settings'] },
  })

export const workflowUsersQuery = () =>
  queryOptions({
    queryKey: ['workflow-integration-users'],
    queryFn: () => workflowIntegrationApi.getUsers(),
    meta: { shows: ['settings'] },
  })
