import { SaleScreen } from './SaleScreen'

export default function RestoPOSPage() {
  return <SaleScreen isRestaurant />
}
