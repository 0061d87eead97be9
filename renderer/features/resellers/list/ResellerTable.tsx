/*
 * Lists resellers in a table and opens the page of the one whose row is clicked. The rows are
 * shown as handed in; nothing is fetched or filtered here. The columns are a constant outside the
 * component, so `DataTable` gets the same array on each render. `memo` compares `resellers` by
 * identity, so it helps only while the parent passes the same array.
 */
import { memo } from 'react'
import { useNavigate } from 'react-router'
import type { Reseller } from '@/services/api/resellers'
import { type Column, DataTable } from '@/ui/DataTable'
import { formatTime } from '@/utils/dates'
import { formatInteger } from '@/utils/numbers'
import { ResellerStatusBadge } from '../resellerStatus'

const COLUMNS: Column<Reseller>[] = [
  {
    header: 'Bayi',
    cell: ({ name, brandName, slug }) => (
      <span className="wrap-anywhere">
        {name}
        <span className="block text-muted text-sm">
          {brandName} · {slug}
        </span>
      </span>
    ),
  },
  {
    header: 'İletişim',
    from: 'md',
    cell: ({ contactEmail, contactPhone }) => (
      <span className="wrap-anywhere">
        {contactEmail || '-'}
        <span className="block text-muted">{contactPhone || '-'}</span>
      </span>
    ),
    // The same contact data as plain text on one line. `||` turns an empty string into a dash as
    // well, so a reseller with only the phone "0216" gives "- · 0216".
    note: ({ contactEmail, contactPhone }) => `${contactEmail || '-'} · ${contactPhone || '-'}`,
  },
  { header: 'Durum', cell: reseller => <ResellerStatusBadge reseller={reseller} /> },
  {
    header: 'İşletme Sayısı',
    from: 'lg',
    className: 'tabular-nums',
    // The default applies to a missing count only, which is shown as 0.
    cell: ({ tenantCount = 0 }) => formatInteger(tenantCount),
  },
  {
    header: 'Kayıt Tarihi',
    from: 'lg',
    className: 'whitespace-nowrap',
    cell: ({ createdAt }) => formatTime(createdAt, 'd MMM yyyy'),
  },
]

/** `memo` saves the render for each letter typed into the search field. */
export const ResellerTable = memo(function ResellerTable({ resellers }: { resellers: readonly Reseller[] }) {
  // The id is encoded for the path below, so a slash or question mark in it stays within one path
  // segment.
  const navigate = useNavigate()
  return (
    <DataTable
      label="Bayiler"
      rows={resellers}
      columns={COLUMNS}
      onRowClick={({ id }) => navigate(`/admin/resellers/${encodeURIComponent(id)}`)}
    />
  )
})
