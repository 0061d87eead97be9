import { SaleScreen } from './SaleScreen'

export default function POSPage() {
  return <SaleScreen isRestaurant={false} />
}
