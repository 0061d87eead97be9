import { RecordDialog } from '@/ui/RecordDialog'
import { SmsFields } from './SmsFields'
import type { Sms } from './useSms'

export const SmsDialog = ({ sms: { form, save }, onClose }: { sms: Sms; onClose: () => void }) => (
  <RecordDialog
    isFinal
    title="SMS Gönder"
    submitLabel="Gönder"
    savingLabel="Gönderiliyor..."
    form={form}
    save={save}
    onClose={onClose}
  >
    <SmsFields form={form} />
  </RecordDialog>
)
