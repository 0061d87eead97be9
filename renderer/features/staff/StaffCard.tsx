import { EllipsisVertical, Pencil, Phone, Power, ShieldCheck } from 'lucide-react'
import { useNavigate } from 'react-router'
import { type StaffMember, staffApi } from '@/services/api/staff'
import { staffName, staffPerson } from '@/services/staffName'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { buttonClass } from '@/ui/Button'
import { Initials } from '@/ui/Initials'
import { Link } from '@/ui/Link'
import { OverflowMenu } from '@/ui/OverflowMenu'
import { CardRow, RecordCard } from '@/ui/RecordCard'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { formatTl } from '@/utils/money'
import { formatPercent } from '@/utils/numbers'
import { staffPath } from './staffTabs'

const NAMED_SERVICES = 3

/** The link on the name covers the whole card. Other links and buttons are `relative`, and so lie above it. */
export function StaffCard({ staff }: { staff: StaffMember }) {
  const { id, title, isActive = false, commissionRate = 0, monthlySalary = 0, salaryPaymentDay = 1 } = staff
  const { firstName, lastName, email, phone } = staffPerson(staff)
  const services = (staff.services ?? []).map(service => (typeof service === 'string' ? service : service.name))
  return (
    <RecordCard isActive={isActive} className="gap-3 transition-shadow hover:shadow-raised">
      <div className="flex items-start gap-3">
        <Initials names={[firstName, lastName]} />
        <div className="min-w-0 flex-1">
          <Link
            to={staffPath(id)}
            className="font-semibold wrap-anywhere after:absolute after:inset-0 after:rounded-lg"
          >
            {staffName(staff, email)}
          </Link>
          {title && <p className="text-muted text-sm">{title}</p>}
          <p className="truncate text-faint text-sm">{email}</p>
        </div>
        <StaffMenu staff={staff} />
      </div>
      {phone && (
        <p className="flex items-center gap-2 text-muted">
          <Phone size={14} aria-hidden /> {phone}
        </p>
      )}
      <dl>
        <CardRow label="Komisyon:">{formatPercent(commissionRate)}</CardRow>
        <CardRow label="Durum:">
          <ActiveBadge isActive={isActive} />
        </CardRow>
        <CardRow label="Hizmetler:">{services.length}</CardRow>
        {monthlySalary > 0 && (
          <CardRow label="Maas:">
            {formatTl(monthlySalary)} ({salaryPaymentDay}. gun)
          </CardRow>
        )}
      </dl>
      {services.length > 0 && (
        <div>
          <p className="mb-1 text-faint text-sm">Verdigi Hizmetler</p>
          <p className="flex flex-wrap gap-1">
            {services.slice(0, NAMED_SERVICES).map(name => (
              <ToneBadge key={name} tone="gray">
                {name}
              </ToneBadge>
            ))}
            {services.length > NAMED_SERVICES && (
              <ToneBadge tone="purple">+{services.length - NAMED_SERVICES}</ToneBadge>
            )}
          </p>
        </div>
      )}
      <Link
        to={staffPath(id, 'salary')}
        className={`${buttonClass({ look: 'secondary', size: 'sm' })} relative mt-auto`}
      >
        Detay / Izin & Maas
      </Link>
    </RecordCard>
  )
}

function StaffMenu({ staff }: { staff: StaffMember }) {
  const navigate = useNavigate()
  const toggle = useWrite({
    send: (isActive: boolean) => staffApi.toggleStatus(staff.id, isActive),
    changes: ['staff'],
    done: 'Personel durumu guncellendi',
    failed: 'Durum guncellenirken hata olustu',
  })
  return (
    <OverflowMenu
      iconOnly
      icon={EllipsisVertical}
      label={`${staffName(staff)}: işlemler`}
      className="relative"
      items={[
        { key: 'info', label: 'Duzenle', icon: Pencil, onClick: () => navigate(staffPath(staff.id, 'info')) },
        {
          key: 'permissions',
          label: 'Modul Yetkileri',
          icon: ShieldCheck,
          onClick: () => navigate(staffPath(staff.id, 'permissions')),
        },
        {
          key: 'status',
          label: staff.isActive ? 'Pasif Yap' : 'Aktif Yap',
          icon: Power,
          disabled: toggle.isPending,
          onClick: () => toggle.run(!staff.isActive),
        },
      ]}
    />
  )
}
