import { UserPlus } from 'lucide-react'
import { useState } from 'react'
import { CustomerFormModal } from '@/features/customers/CustomerFormModal'
import { allCustomersQuery, type Customer } from '@/services/api/customers'
import { useQuickCreatePermissions } from '@/shell/quickCreate'
import { IconButton } from '@/ui/Button'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { useChoices } from '@/ui/useChoices'
import { prependMissingById } from '@/utils/lists'
import { hasPackage } from './cart'
import { lacksCustomer, PACKAGE_NEEDS_CUSTOMER, type SaleTab } from './saleTabs'

interface SaleCustomerProps {
  tab: SaleTab
  onChange: (fields: Pick<SaleTab, 'customerId'>) => void
}

const toOption = ({ id, firstName, lastName, phone }: Pick<Customer, 'id' | 'firstName' | 'lastName' | 'phone'>) => ({
  id,
  value: id,
  label: `${firstName} ${lastName}`.trim(),
  subLabel: phone,
})

export function SaleCustomer({ tab, onChange }: SaleCustomerProps) {
  const { rows: customers, list } = useChoices(allCustomersQuery(), tab.customerId)
  const { canAddCustomer } = useQuickCreatePermissions()
  const [isAdding, setAdding] = useState(false)
  /** Customers that were entered here. The list may lack them for a moment. */
  const [added, setAdded] = useState<ReturnType<typeof toOption>[]>([])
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
          options={prependMissingById(customers.map(toOption), added)}
          {...list}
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
            setAdded([toOption(customer), ...added])
            onChange({ customerId: customer.id })
          }}
        />
      )}
    </div>
  )
}
