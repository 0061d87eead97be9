import { useQuery } from '@tanstack/react-query'
import { Settings } from 'lucide-react'
import { useState } from 'react'
import { workflowIntegrationApi, workflowSettingsQuery } from '@/services/api/workflowIntegration'
import { Button } from '@/ui/Button'
import { useWrite } from '@/ui/useWrite'
import { type ErrorText, serverErrorText } from '@/utils/apiErrors'
import type { ApprovalFields } from './fields'
import { WorkflowDialog } from './WorkflowDialog'

interface ApprovalOptions {
  /** "SaleOrder", "PurchaseInvoice" … */
  entityType: string
  fields: ApprovalFields
  /** Behind the dialog's title. */
  titleSuffix?: string
  errorText?: ErrorText
}

/** Sends a page's documents to the business's own approval system, where that is switched on. */
export function useApproval({ entityType, fields, titleSuffix, errorText = serverErrorText }: ApprovalOptions) {
  const settings = useQuery(workflowSettingsQuery())
  const [isOpen, setOpen] = useState(false)
  const send = useWrite({
    send: (entityId: string) => workflowIntegrationApi.sendForApproval({ entityType, entityId }),
    changes: ['documents'],
    done: 'Onay talebi gönderildi',
    failed: 'Onay talebi gönderilemedi',
    errorText,
  })
  const setting = settings.data?.find(known => known.entityType === entityType)
  return {
    isEnabled: setting?.isEnabled === true,
    send,
    /** For the head of the page. Without the settings as they are, a save would wipe them. */
    settingsButton: (
      <>
        <Button
          look="quiet"
          icon={Settings}
          aria-label="Workflow Ayarları"
          title="Workflow Ayarları"
          disabled={!settings.data}
          onClick={() => setOpen(true)}
        />
        {isOpen && (
          <WorkflowDialog
            entityType={entityType}
            setting={setting}
            fields={fields}
            title={`Workflow Ayarlari${titleSuffix ? ` (${titleSuffix})` : ''}`}
            errorText={errorText}
            onClose={() => setOpen(false)}
          />
        )}
      </>
    ),
  }
}
