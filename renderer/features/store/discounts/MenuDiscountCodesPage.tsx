import { useQuery } from '@tanstack/react-query'
import { menuDiscountCodesQuery } from '@/services/api/discountCodes'
import { DiscountCodes } from './DiscountCodes'
import { MENU_POOL } from './pools'

export default function MenuDiscountCodesPage() {
  const codes = menuDiscountCodesQuery()
  return <DiscountCodes pool={MENU_POOL} query={useQuery(codes)} queryKey={codes.queryKey} codesOf={all => all} />
}
