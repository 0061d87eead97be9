import { Link } from '@/ui/Link'

export const folioPath = (stayId: string) => `/hotel/reservations/${stayId}`

export const FolioLink = ({ stayId }: { stayId: string }) => (
  <Link to={folioPath(stayId)} otherwise={null} className="-my-1 py-1 font-medium text-accent-ink hover:underline">
    Folyo
  </Link>
)
