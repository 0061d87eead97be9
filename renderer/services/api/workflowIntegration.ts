import { queryOptions } from '@tanstack/react-query'
import { getList, post, put } from '../http/calls'

/** How documents of one kind go to the business's own approval system. */
export interface WorkflowEntitySetting {
  entityType: string
  isEnabled: boolean
  workflowDefinitionId: string | null
  /** A JSON list of `WorkflowFieldMapping`; without one the server sends its usual fields. */
  fieldMappings: string | null
}

export interface WorkflowDefinition {
  id: string
  name: string
  isActive: boolean
}

export const workflowIntegrationApi = {
  getDefinitions: () => getList<WorkflowDefinition>('/workflow-integration/definitions'),
  getEntitySettings: () => getList<WorkflowEntitySetting>('/workflow-integration/entity-settings'),
  updateEntitySetting: (setting: WorkflowEntitySetting) => put('/workflow-integration/entity-settings', setting),
  sendForApproval: (document: { entityType: string; entityId: string }) =>
    post('/workflow-integration/send-approval', document),
}

const FRESH_MS = 5 * 60_000

/** Of all kinds of documents. */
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
