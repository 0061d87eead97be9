/*
 * Lays out a supplier's details as cards and manages its link to a business in the
 * supplier-customer system. Whether linkedTenantId is set decides if the link card offers removal
 * or creation. Neither action changes the card directly: both writes declare 'suppliers' as
 * changed, and the card switches when the supplier prop arrives with the new value.
 */
import { Link2, Unlink } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { type Supplier, supplierQuery, suppliersApi } from '@/services/api/suppliers'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { KeyValueRow } from '@/ui/KeyValueRow'
import { Notice } from '@/ui/Notice'
import { factsIn } from '@/ui/seenFacts'
import { LinkToTenantDialog } from './LinkToTenantDialog'

export function GeneralTab({ supplier }: { supplier: Supplier }) {
  // Empty values are handled in two ways. Contact rows and the whole notes card are left out,
  // while the tax rows stay and show '-'. A supplier without phone, email and address still gets
  // the contact card, with just its title.
  const { phone, email, address, taxNumber, taxOffice, notes } = supplier
  return (
    <div className="grid gap-4 cw-md:grid-cols-2">
      <Card title="Tedarikçi-Müşteri Sistem Bağlantısı" isWide>
        {supplier.linkedTenantId ? <Linked supplier={supplier} /> : <NotLinked supplierId={supplier.id} />}
      </Card>
      <Card title="İletişim Bilgileri">
        {phone && <KeyValueRow label="Telefon" value={phone} />}
        {email && <KeyValueRow label="E-posta" value={email} />}
        {address && <KeyValueRow label="Adres" value={<span className="whitespace-pre-line">{address}</span>} />}
      </Card>
      <Card title="Vergi Bilgileri">
        <KeyValueRow label="Vergi Numarası" value={taxNumber || '-'} />
        <KeyValueRow label="Vergi Dairesi" value={taxOffice || '-'} />
      </Card>
      {notes && (
        <Card title="Notlar" isWide>
          <p className="whitespace-pre-line wrap-anywhere">{notes}</p>
        </Card>
      )}
    </div>
  )
}

/**
 * A wide card spans both columns from the cw-md breakpoint on, the same one at which the grid in
 * GeneralTab gets its second column. The two must change together.
 */
const Card = ({ title, isWide, children }: { title: string; isWide?: boolean; children: ReactNode }) => (
  <section className={`rounded-lg border border-line bg-surface p-4 ${isWide ? 'cw-md:col-span-2' : ''}`}>
    <h3 className="mb-2 font-semibold">{title}</h3>
    {children}
  </section>
)

/**
 * The name is for display only and may be missing although the link exists, in which case a fixed
 * text takes its place. Removal needs just the supplier's id.
 */
function Linked({ supplier: { id, linkedTenantName } }: { supplier: Supplier }) {
  // The removal request doesn't say which business is meant, as it carries only the supplier's id.
  // That is why the confirmation also gets linkedTenantId from the supplier query as its `seen`
  // fact: it is the value the user's decision rests on.
  const [isAsking, setAsking] = useState(false)
  return (
    <Notice tone="green" className="flex flex-wrap items-center gap-3">
      <p className="min-w-0 flex-1">
        Linklenmiş Tedarikçi İşletme <strong className="block">{linkedTenantName || 'Bilinmeyen İşletme'}</strong>
        <span className="text-sm">
          Bu tedarikçi, tedarikçi-müşteri sistemi üzerindeki işletmeye bağlanmış durumda. Fatura ve stok işlemlerinde bu
          bağlantı kullanılır.
        </span>
      </p>
      <Button look="secondary" icon={Unlink} onClick={() => setAsking(true)}>
        Linki Kaldır
      </Button>
      {isAsking && (
        <ConfirmWrite
          title="Linki Kaldır"
          message="Bu tedarikçinin linkini kaldırmak istediğinize emin misiniz?"
          confirmText="Kaldır"
          send={() => suppliersApi.unlinkFromTenant(id)}
          seen={factsIn(supplierQuery(id), now => now.linkedTenantId)}
          changes={['suppliers']}
          done="Tedarikçi linki kaldırıldı"
          failed="Link kaldırılamadı"
          onClose={() => setAsking(false)}
        />
      )}
    </Notice>
  )
}

function NotLinked({ supplierId }: { supplierId: string }) {
  // The dialog is mounted only while this is true, so a business that was picked and then
  // abandoned is forgotten, and the next opening starts with no choice.
  const [isLinking, setLinking] = useState(false)
  return (
    <div className="flex flex-wrap items-center gap-3 rounded-md bg-sunken px-4 py-3">
      <p className="min-w-0 flex-1">
        Bu tedarikçi henüz sisteme bağlanmamış
        <span className="block text-muted text-sm">
          Tedarikçi-müşteri sistemi üzerindeki bir işletme ile linkleyerek otomatik sipariş, fatura ve stok işlemleri
          yapabilirsiniz.
        </span>
      </p>
      <Button look="secondary" icon={Link2} onClick={() => setLinking(true)}>
        Tedarikçi Sistemine Linkle
      </Button>
      {isLinking && <LinkToTenantDialog supplierId={supplierId} onClose={() => setLinking(false)} />}
    </div>
  )
}
