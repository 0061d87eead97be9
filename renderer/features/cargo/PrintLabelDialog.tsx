/*
 * Lets the user pick a template for one shipment's label and starts the printing. Both the
 * template query and the print action come from the caller; the dialog itself holds just the
 * chosen template id. The choice is mounted once the list has loaded.
 */
import type { UseQueryResult } from '@tanstack/react-query'
import { useState } from 'react'
import type { CargoShipment, LabelTemplate } from '@/services/api/cargo'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { DialogActions, Modal } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import type { PrintLabel } from './usePrintLabel'

interface PrintLabelDialogProps {
  shipment: CargoShipment
  /**
   * The whole query and not just its list, so that loading and failure can be shown inside the
   * dialog.
   */
  templates: UseQueryResult<LabelTemplate[]>
  /**
   * Belongs to the caller, so its pending state doesn't go away when this dialog is unmounted.
   */
  print: PrintLabel
  onClose: () => void
}

/** Can be closed while the label prints: printing goes on, and a toast shows its result. */
export function PrintLabelDialog({ shipment, templates, print, onClose }: PrintLabelDialogProps) {
  return (
    <Modal title="Etiket Yazdır" onClose={onClose}>
      <p className="mb-4">
        Takip No: <span className="font-mono">{shipment.trackingNumber}</span>
      </p>
      <QueryView
        query={templates}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Etiket şablonları yüklenemedi."
      >
        {list => <TemplateChoice shipment={shipment} templates={list} print={print} onClose={onClose} />}
      </QueryView>
    </Modal>
  )
}

/**
 * The same props, with the loaded list in place of the query.
 */
interface TemplateChoiceProps extends Omit<PrintLabelDialogProps, 'templates'> {
  templates: readonly LabelTemplate[]
}

/**
 * A component of its own, so that its state is created when the list is there. In the dialog
 * above, the initialiser would run during loading and find no default.
 */
function TemplateChoice({ shipment, templates, print, onClose }: TemplateChoiceProps) {
  // Starts with the default template's id, or with '' when there is none, which shows the
  // placeholder and is passed to `print.run` as it is. The initialiser runs on mount only, so a
  // later refetch of the list leaves the user's choice alone.
  const [templateId, setTemplateId] = useState(() => templates.find(({ isDefault }) => isDefault)?.id ?? '')
  return (
    <>
      <FormField
        label="Şablon"
        hint={templates.length === 0 && 'Henüz şablon yok; varsayılan sistem etiketi kullanılacaktır.'}
      >
        <SelectInput
          placeholder="Varsayılan Şablon"
          options={templates.map(({ id, name, isDefault }) => ({
            value: id,
            label: isDefault ? `${name} (Varsayılan)` : name,
          }))}
          value={templateId}
          onChange={event => setTemplateId(event.target.value)}
        />
      </FormField>
      <DialogActions>
        <Button look="secondary" onClick={onClose}>
          İptal
        </Button>
        <Button busy={print.isPending && 'Hazırlanıyor...'} onClick={() => print.run({ shipment, templateId })}>
          Yazdır
        </Button>
      </DialogActions>
    </>
  )
}
