import { KeyValueRow } from '@/ui/KeyValueRow'
import { Panel } from '@/ui/Panel'
import { toTrDateTimeString } from '@/utils/dates'
import { joined } from '@/utils/text'
import { type SettingsTabProps, TextField } from './fields'

export const CompanyTab = (form: SettingsTabProps) => {
  const { lastSuccessfulConnection, lastErrorDate, lastErrorMessage } = form.values
  return (
    <div className="grid gap-4 cw-md:grid-cols-2">
      <Panel title="Ticari Bilgiler">
        <div className="space-y-4">
          <TextField
            {...form}
            isIdNumber
            name="mersisNumber"
            label="MERSİS Numarası"
            maxLength={16}
            placeholder="0000000000000000"
          />
          <TextField
            {...form}
            name="tradeRegistryOffice"
            label="Ticaret Sicil Müdürlüğü"
            placeholder="İstanbul Ticaret Sicil Müdürlüğü"
          />
          <TextField {...form} name="tradeRegistryNumber" label="Ticaret Sicil Numarası" placeholder="123456" />
          <TextField {...form} name="webSite" label="Web Sitesi" placeholder="https://www.firma.test" />
        </div>
      </Panel>
      <Panel title="Adres Bilgileri">
        <div className="space-y-4">
          <TextField {...form} name="city" label="İl" placeholder="İstanbul" />
          <TextField {...form} name="district" label="İlçe" placeholder="Kadıköy" />
          <TextField {...form} name="postalCode" label="Posta Kodu" maxLength={10} placeholder="34000" />
          <TextField {...form} name="countryCode" label="Ülke Kodu" maxLength={2} />
        </div>
      </Panel>
      {lastSuccessfulConnection && (
        <Panel title="Bağlantı Durumu" className="cw-md:col-span-2">
          <KeyValueRow label="Son Başarılı Bağlantı:" value={toTrDateTimeString(lastSuccessfulConnection)} />
          {lastErrorDate && (
            <KeyValueRow label="Son Hata:" value={joined(' - ', toTrDateTimeString(lastErrorDate), lastErrorMessage)} />
          )}
        </Panel>
      )}
    </div>
  )
}
