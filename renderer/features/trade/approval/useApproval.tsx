import { useQuery } from '@tanstack/react-query'
import { Settings } from 'lucide-react'
import { useState } from 'react'
import {
  type WorkflowEntitySetting,
  workflowIntegrationApi,
  workflowSettingsQuery,
} from '@/services/api/workflowIntegration'
import { Button } from '@/ui/Button'
import { EditedRecord } from '@/ui/EditedRecord'
import { useWrite } from '@/ui/useWrite'
import { type ErrorText, serverErrorText } from '@/utils/apiErrors'
import type { ApprovalFields } from './fields'
import { WorkflowSettingsDialog } from './WorkflowSettingsDialog'

interface ApprovalOptions {
  /** "SaleOrder", "PurchaseInvoice" … */
  entityType: string
  fields: ApprovalFields
  /** Added to the dialog's title in brackets. */
  titleSuffix?: string
  errorText?: ErrorText
}

/** Sends a page's documents to the business's own approval system, where that is switched on. */
export function useApproval({ entityType, fields, titleSuffix, errorText = serverErrorText }: ApprovalOptions) {
  const settings = useQuery(workflowSettingsQuery())
  const [isOpen, setOpen] = useState(false)
  const send = useWrite({
    send: (entityId: string, { idempotencyKey }) =>
      workflowIntegrationApi.sendForApproval({ entityType, entityId }, idempotencyKey),
    changes: ['documents'],
    done: 'Onay talebi gönderildi',
    failed: 'Onay talebi gönderilemedi',
    errorText,
  })
  const settingIn = (known: readonly WorkflowEntitySetting[] = []) =>
    known.find(setting => setting.entityType === entityType)
  const title = `Workflow Ayarlari${titleSuffix ? ` (${titleSuffix})` : ''}`
  const close = () => setOpen(false)
  return {
    isEnabled: settingIn(settings.data)?.isEnabled === true,
    send,
    /** For the head of the page. */
    settingsButton: (
      <>
        <Button
          look="quiet"
          icon={Settings}
          aria-label="Workflow Ayarları"
          title="Workflow Ayarları"
          onClick={() => setOpen(true)}
        />
        {isOpen && (
          <EditedRecord
            query={workflowSettingsQuery()}
            title={title}
            errorText="Workflow ayarları yüklenemedi"
            onClose={close}
          >
            {known => (
              <WorkflowSettingsDialog
                entityType={entityType}
                setting={settingIn(known)}
                fields={fields}
                title={title}
                errorText={errorText}
                onClose={close}
              />
            )}
          </EditedRecord>
        )}
      </>
    ),
  }
}
