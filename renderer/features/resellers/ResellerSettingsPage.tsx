import { PageHeader } from '@/ui/PageHeader'
import { Panel } from '@/ui/Panel'
import { EmailSection } from './settings/EmailSection'
import { ProfileSection } from './settings/ProfileSection'

export default function ResellerSettingsPage() {
  return (
    <>
      <PageHeader title="Bayi Ayarları" />
      <div className="max-w-240 space-y-4">
        <ProfileSection />
        <Panel title="SMS Ayarları">
          <p>SMS gönderimi Korvanta SMS altyapısından yapılır.</p>
          <p className="mt-1 text-muted text-sm">
            Bayi SMS ayarları şu an kapalıdır; SMS sağlayıcı bilgisi girmeniz gerekmez. İşletmelerinizin tüm SMS'leri
            sistem tarafından belirlenen Korvanta SMS bilgileriyle gönderilir.
          </p>
        </Panel>
        <EmailSection />
      </div>
    </>
  )
}
