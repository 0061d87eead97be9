import { useQuery } from '@tanstack/react-query'
import { useParams } from 'react-router'
import { folioQuery, type HotelFolio } from '@/services/api/hotel'
import { BackLink } from '@/ui/BackLink'
import { PageLoader } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { ChargeForm, Charges } from './folio/Charges'
import { ClosedAccount } from './folio/ClosedAccount'
import { RoomService } from './folio/RoomService'
import { StayActions } from './folio/StayActions'
import { GuestCard, PriceSummary } from './folio/StayCards'
import { isAccountClosed } from './folio/steps'
import { ORDER_IS_WAITING, useOrderSender } from './folio/unsent'

export default function HotelReservationDetailPage() {
  const { id = '' } = useParams()
  const folio = useQuery(folioQuery(id))
  return (
    <>
      <BackLink to="/hotel/reservations">Rezervasyonlar</BackLink>
      <QueryView query={folio} loading={<PageLoader />} errorText="Rezervasyon folyosu yüklenemedi.">
        {/* The key discards typed charges when another guest's folio opens: they must not get onto that account. */}
        {answer => <Folio key={id} {...answer} />}
      </QueryView>
    </>
  )
}

const Folio = ({ reservation: stay, charges }: HotelFolio) => (
  <>
    <PageHeader title={`Folyo · ${stay.guestName || 'Konuk'}`}>
      <StayActions stay={stay} />
    </PageHeader>
    <div className="grid items-start gap-4 cw-sm:grid-cols-[minmax(0,3fr)_minmax(0,2fr)]">
      <GuestCard stay={stay} />
      <PriceSummary stay={stay} />
    </div>
    <div className="mt-4 grid items-start gap-4 cw-lg:grid-cols-[minmax(0,3fr)_minmax(0,2fr)]">
      <div className="grid gap-4">
        <WaitingOrder stayId={stay.id} />
        <Charges stay={stay} charges={charges} />
        {!isAccountClosed(stay.status) && <ChargeForm stayId={stay.id} />}
      </div>
      {isAccountClosed(stay.status) ? <ClosedAccount stay={stay} /> : <RoomService stay={stay} />}
    </div>
  </>
)

const WaitingOrder = ({ stayId }: { stayId: string }) =>
  useOrderSender(stayId) && <Notice tone="amber">{ORDER_IS_WAITING}</Notice>
