/*
 * Lets the cashier choose the customer of one sale tab, or create a new one on the spot. The
 * choice isn't kept here: it comes in with the tab and goes out through onChange, and the only
 * local state is whether the form is open. The check that marks the field as wrong also brings up
 * the message below it.
 */
import { UserPlus } from 'lucide-react'
import { useState } from 'react'
import { CustomerFormModal } from '@/features/customers/CustomerFormModal'
import { customerOption, customerSource } from '@/services/api/customers'
import { useQuickCreatePermissions } from '@/shell/quickCreate'
import { IconButton } from '@/ui/Button'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useRecordSearch } from '@/ui/useRecordSearch'
import { hasPackage } from './cart'
import { lacksCustomer, PACKAGE_NEEDS_CUSTOMER, type SaleTab } from './saleTabs'

interface SaleCustomerProps {
  tab: SaleTab
  /**
   * Takes the one field that may change here, so the caller can merge it into the tab and leave
   * the cart alone.
   */
  onChange: (fields: Pick<SaleTab, 'customerId'>) => void
}

export function SaleCustomer({ tab, onChange }: SaleCustomerProps) {
  const customers = useRecordSearch(customerSource, tab.customerId, customerOption)
  const { canAddCustomer } = useQuickCreatePermissions()
  const [isAdding, setAdding] = useState(false)
  const isMissing = lacksCustomer(tab)
  return (
    <div>
      <div className="flex items-center gap-2">
        <SearchableSelect
          className="min-w-0 flex-1"
          aria-label="Müşteri"
          placeholder={hasPackage(tab.cart) ? 'Müşteri (zorunlu)' : 'Müşteri (opsiyonel)'}
          emptyMessage="Müşteri bulunamadı"
          error={isMissing}
          options={customers.options}
          {...customers.list}
          onChange={customerId => onChange({ customerId })}
        />
        {canAddCustomer && (
          <IconButton
            icon={UserPlus}
            label="Yeni müşteri ekle"
            className="size-11 border border-line-strong"
            onClick={() => setAdding(true)}
          />
        )}
      </div>
      {isMissing && <p className="mt-1 text-red-ink text-xs">{PACKAGE_NEEDS_CUSTOMER}</p>}
      {isAdding && (
        <CustomerFormModal
          onClose={() => setAdding(false)}
          onCreated={customer => {
            // The record joins the list before its id is chosen, so the choice doesn't point to a
            // customer that the list hasn't been given yet.
            customers.add(customer)
            onChange({ customerId: customer.id })
          }}
        />
      )}
    </div>
  )
}
