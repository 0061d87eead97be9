import { Link } from 'react-router'

export const FolioLink = ({ stayId }: { stayId: string }) => (
  <Link to={`/hotel/reservations/${stayId}`} className="-my-1 py-1 font-medium text-accent-ink hover:underline">
    Folyo
  </Link>
)
