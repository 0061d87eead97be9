/*
 * Loads the online reservation settings and passes them to `OnlineRulesForm` as its stored values.
 * The form sits inside QueryView's render function, so it is created from loaded settings and does
 * not have to handle their absence.
 */
import { useQuery } from '@tanstack/react-query'
import { rentalOnlineSettingsQuery } from '@/services/api/rentacar'
import { PageLoader } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { OnlineRulesForm } from './online/OnlineRulesForm'

export default function RentacarOnlineSettingsPage() {
  return (
    <>
      <PageHeader title="Online Rezervasyon Ayarları" subtitle="Müşterilerin online araç rezervasyonu koşulları" />
      <QueryView query={useQuery(rentalOnlineSettingsQuery())} loading={<PageLoader />} errorText="Ayarlar yüklenemedi">
        {settings => <OnlineRulesForm stored={settings} />}
      </QueryView>
    </>
  )
}
