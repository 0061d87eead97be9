import type { CampaignChannel } from '@/services/api/notifications'
import { FormField } from '@/ui/FormField'
import { TextArea, TextInput } from '@/ui/TextInput'
import { SMS_MAX_LENGTH, smsSegments } from '@/utils/smsLength'
import type { CampaignTexts } from './campaignMessage'

interface CampaignTextFieldsProps {
  channel: CampaignChannel
  texts: CampaignTexts
  onChange: (change: Partial<CampaignTexts>) => void
}

const COMPOSED = 'Kampanya secildiginde otomatik doldurulur...'

export function CampaignTextFields({ channel, texts, onChange }: CampaignTextFieldsProps) {
  const field = (name: keyof CampaignTexts) => ({
    value: texts[name],
    onChange: (event: { target: { value: string } }) => onChange({ [name]: event.target.value }),
  })
  return (
    <div className="space-y-4">
      {channel !== 'email' && (
        <FormField
          label={`SMS Mesaji (${texts.message.length}/${SMS_MAX_LENGTH})`}
          hint={`${smsSegments(texts.message)} SMS olarak gonderilecek`}
        >
          <TextArea rows={5} maxLength={SMS_MAX_LENGTH} placeholder={COMPOSED} {...field('message')} />
        </FormField>
      )}
      {channel !== 'sms' && (
        <>
          <FormField label="Email Konusu">
            <TextInput placeholder="Email konusu..." {...field('emailSubject')} />
          </FormField>
          <FormField label="Email Icerigi">
            <TextArea rows={5} placeholder={COMPOSED} {...field('emailBody')} />
          </FormField>
        </>
      )}
    </div>
  )
}
