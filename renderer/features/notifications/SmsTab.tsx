import { Send } from 'lucide-react'
import { Button } from '@/ui/Button'
import { Panel } from '@/ui/Panel'
import { smsSegments } from '@/utils/smsLength'
import { SmsFields } from './SmsFields'
import type { Sms } from './useSms'

export const SmsTab = ({ sms: { form, save } }: { sms: Sms }) => (
  <Panel title="Hızlı SMS Gönder">
    <form onSubmit={form.handleSubmit}>
      <SmsFields form={form} rows={4} hint={`${smsSegments(form.values.message)} SMS olarak gönderilecek`} />
      <Button type="submit" icon={Send} className="mt-4" busy={save.isPending && 'Gönderiliyor...'}>
        SMS Gönder
      </Button>
    </form>
  </Panel>
)
