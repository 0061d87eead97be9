/*
 * Lays out menu items as a table that adapts to its width and to tenant setup. Details with a
 * column of their own in a wide table appear as chips or an icon inside the name and price cells
 * in a narrow one, so the two forms must be changed together. ItemTable builds the columns and
 * leaves rendering and row dragging to DataTable; edits, deletions and moves go to the parent
 * through callbacks.
 */
import { useQuery } from '@tanstack/react-query'
import { Check, EyeOff, GripVertical, Link } from 'lucide-react'
import { OnlineApprovalBadge, OnlineApprovalRejectionNote } from '@/features/products/ApprovalWidgets'
import { type MenuItem, menuCategoriesQuery } from '@/services/api/menu'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { ActiveBadge } from '@/ui/ActiveBadge'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatMoney } from '@/utils/money'
import { orderedComponents } from '../combo'
import { useGroupName } from './productGroups'

interface ItemTableProps {
  items: readonly MenuItem[]
  /** Undefined while the order can't be changed. */
  onMove?: (from: number, to: number) => void
  onEdit: (item: MenuItem) => void
  onDelete: (item: MenuItem) => void
}

/** Columns for wide tables only. In a narrow one, chips under the item's name say the same. */
const WIDE = { from: '2xl', hasNote: false } as const

export function ItemTable({ items, onMove, onEdit, onDelete }: ItemTableProps) {
  const isSetup = useTenantSetupContext() !== null
  const groupName = useGroupName()
  // Needed only as a fallback for the category name. Until it loads the list is empty, and the
  // table renders without waiting.
  const { data: categories = [] } = useQuery(menuCategoriesQuery())
  // The name on the item wins. Because of ||, an empty name also falls through to the lookup by
  // id; if that finds nothing either, the chip is left out and the column shows "-".
  const categoryName = (item: MenuItem) =>
    item.categoryName || categories.find(({ id }) => id === item.categoryId)?.name
  // Dropped as a pair in tenant setup, and the matching chips in the name cell test isSetup for
  // the same reason.
  const stockColumns: Column<MenuItem>[] = [
    { header: 'Ürün Bağlantısı', ...WIDE, cell: item => (item.productId ? <ProductLink item={item} /> : '-') },
    { header: 'Ürün Grubu', ...WIDE, cell: item => groupName(item) ?? '-' },
  ]
  const columns: Column<MenuItem>[] = [
    {
      header: 'Ad',
      className: 'relative pl-10!',
      // The grip is placed absolutely in the cell's left padding and is only a sign: it fades when
      // onMove is undefined, while the dragging itself is up to DataTable. The chips disappear at
      // the 2xl width, where the wide columns take over; otherwise the same facts would show
      // twice.
      cell: item => (
        <>
          <GripVertical
            size={18}
            aria-hidden
            className={`absolute top-3.5 left-3 text-faint ${onMove ? 'cursor-grab' : 'opacity-30'}`}
          />
          <NameCell item={item} isSetup={isSetup} />
          <p className="mt-1 flex flex-wrap gap-1 cw-2xl:hidden">
            {categoryName(item) && <ToneBadge tone="gray">{categoryName(item)}</ToneBadge>}
            {!isSetup && item.productId && <ProductLink item={item} />}
            {!isSetup && groupName(item) && <ToneBadge tone="blue">{groupName(item)}</ToneBadge>}
          </p>
        </>
      ),
    },
    { header: 'Kategori', ...WIDE, cell: item => categoryName(item) || '-' },
    { header: 'Fiyat', className: 'money', cell: item => <PriceCell item={item} /> },
    ...(isSetup ? [] : stockColumns),
    { header: 'Fiyat Göster', ...WIDE, cell: ({ showPrice }) => <ShownMark isShown={showPrice} /> },
    { header: 'Durum', from: 'xs', cell: ({ isActive }) => <ActiveBadge isActive={isActive} /> },
    {
      header: 'İşlemler',
      isActions: true,
      cell: item => <EditAndDelete onEdit={() => onEdit(item)} onDelete={() => onDelete(item)} />,
    },
  ]
  // The callback is passed on as it is, so an undefined onMove means that the rows have no move
  // handler.
  return <DataTable label="Menü Öğeleri" rows={items} columns={columns} onMoveRow={onMove} />
}

function NameCell({ item, isSetup }: { item: MenuItem; isSetup: boolean }) {
  const { id, name, subCategoryName, isCombo, description, onlineApprovalStatus, onlineApprovalReason } = item
  // Two colas become "Kola × 2", and the parts are joined by commas below. When orderedComponents
  // gives nothing, the line is left out.
  const components = orderedComponents(item)?.map(({ componentName, quantity }) => `${componentName} × ${quantity}`)
  return (
    <>
      <p className="flex flex-wrap items-center gap-2">
        <span className="font-medium">{name}</span>
        {subCategoryName && <ToneBadge tone="gray">{subCategoryName}</ToneBadge>}
        {isCombo && <ToneBadge tone="indigo">Menü</ToneBadge>}
        {!isSetup && <OnlineApprovalBadge kind="menu_item" status={onlineApprovalStatus} />}
      </p>
      {components && <p className="text-muted text-sm">{components.join(', ')}</p>}
      {description && <p className="line-clamp-1 text-faint text-sm">{description}</p>}
      {!isSetup && (
        <OnlineApprovalRejectionNote
          compact
          kind="menu_item"
          status={onlineApprovalStatus}
          name={name}
          reason={onlineApprovalReason}
          itemId={id}
        />
      )}
    </>
  )
}

/**
 * Only an explicit false counts as hidden, so an item without the flag is treated as showing its
 * price. The icon vanishes at 2xl, where the separate column says the same. A missing price prints
 * "-" rather than an amount.
 */
const PriceCell = ({ item: { price, showPrice } }: { item: MenuItem }) => (
  <span className="inline-flex items-center gap-1 whitespace-nowrap">
    {showPrice === false && (
      <span title="Fiyat menüde gösterilmiyor" className="cw-2xl:hidden">
        <EyeOff size={14} aria-label="Fiyat menüde gösterilmiyor" className="text-faint" />
      </span>
    )}
    {formatMoney(price, { missing: '-' })}
  </span>
)

/**
 * The default applies to undefined, which keeps this mark in agreement with the icon in PriceCell.
 */
const ShownMark = ({ isShown = true }: { isShown?: boolean }) =>
  isShown ? (
    <Check size={16} aria-label="Gösteriliyor" className="text-green-ink" />
  ) : (
    <EyeOff size={16} aria-label="Gösterilmiyor" className="text-faint" />
  )

/**
 * Doesn't check for a link itself: the callers render it only for an item with a productId. A
 * linked product whose name is missing or empty is shown as "Bağlı".
 */
function ProductLink({ item: { productName } }: { item: MenuItem }) {
  const name = productName || 'Bağlı'
  return (
    <ToneBadge tone="green" title={`Bağlı ürün: ${name}`}>
      <Link size={12} aria-hidden />
      {name}
    </ToneBadge>
  )
}
