/*
 * Lets the user pick a connected business and records it as the one this supplier stands for. The
 * options come from the links query, the choice is kept in local state, and submitting passes it
 * to the write, which closes the dialog when done. A single value needs no form object, so
 * canSubmit is the only check.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { supplierCustomerLinksQuery } from '@/services/api/supplierLinks'
import { supplierQuery, suppliersApi } from '@/services/api/suppliers'
import { FormField } from '@/ui/FormField'
import { QueryView } from '@/ui/QueryView'
import { RecordDialog } from '@/ui/RecordDialog'
import { SelectInput } from '@/ui/SelectInput'
import { factsIn } from '@/ui/seenFacts'
import { useWrite } from '@/ui/useWrite'

/** Says which of the linked businesses a supplier's card stands for. */
export function LinkToTenantDialog({ supplierId, onClose }: { supplierId: string; onClose: () => void }) {
  // An empty string means that nothing is chosen yet. It blocks submitting and hides the note at
  // the bottom.
  const [tenantId, setTenantId] = useState('')
  // Only the links in which the user's business is the customer are offered, since the other side
  // is then a supplier. If there are none, a hint replaces the select, so tenantId stays empty and
  // the dialog can't be submitted.
  const links = useQuery(supplierCustomerLinksQuery())
  // The `seen` fact is the supplier's present linkedTenantId, the same one the removal in
  // GeneralTab uses, because both actions overwrite that value.
  const link = useWrite({
    // The business comes in as an argument of run, so the request carries the choice as it was at
    // the moment of submitting.
    send: (linkedTenantId: string) => suppliersApi.linkToTenant(supplierId, linkedTenantId),
    seen: factsIn(supplierQuery(supplierId), now => now.linkedTenantId),
    changes: ['suppliers'],
    done: 'Tedarikçi başarıyla linklendi',
    failed: 'Link oluşturulamadı',
    onClose,
  })
  return (
    <RecordDialog
      title="Tedarikçi Sistemine Linkle"
      submitLabel="Linkle"
      savingLabel="Linkleniyor..."
      canSubmit={tenantId !== ''}
      onSubmit={() => link.run(tenantId)}
      save={link}
      onClose={onClose}
    >
      <p className="mb-4 text-muted">
        Tedarikçi-müşteri sistemi üzerinden bağlı olduğunuz bir işletmeyi seçerek bu tedarikçi kaydını o işletmeye
        linkleyebilirsiniz.
      </p>
      <QueryView query={links} errorText="Bağlı işletmeler yüklenemedi">
        {({ asCustomer }) =>
          asCustomer.length === 0 ? (
            <p>
              Bağlı tedarikçi işletme bulunamadı.
              <span className="block text-muted text-sm">
                Önce Tedarikçi-Müşteri Sistemi sayfasından bir tedarikçi işletmeye bağlanmanız gerekmektedir.
              </span>
            </p>
          ) : (
            <FormField label="Bağlı İşletme Seçin">
              <SelectInput
                placeholder="Seçiniz..."
                options={asCustomer.map(({ tenantId: value, tenantName, tenantCity }) => ({
                  value,
                  label: tenantCity ? `${tenantName} (${tenantCity})` : tenantName,
                }))}
                value={tenantId}
                onChange={event => setTenantId(event.target.value)}
              />
            </FormField>
          )
        }
      </QueryView>
      {tenantId && (
        <p className="mt-4 rounded-md bg-sunken px-4 py-3 text-sm">
          <strong>Not:</strong> Bu işlem sadece bir referans oluşturur. Tedarikçi kayıtları birleştirmez veya silmez.
          Fatura ve stok işlemlerinde bu bağlantı bilgisi kullanılır.
        </p>
      )}
    </RecordDialog>
  )
}
