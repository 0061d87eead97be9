/*
 * Lists unit conversions as a table, or shows an empty state with an offer to create the first
 * one. It holds no state: the rows come from the caller, and each button hands its conversion back
 * through a callback.
 */
import { ArrowRight, Ruler } from 'lucide-react'
import type { UnitConversion } from '@/services/api/unitConversions'
import { type Column, DataTable } from '@/ui/DataTable'
import { EditAndDelete } from '@/ui/EditAndDelete'
import { EmptyState } from '@/ui/EmptyState'
import { ToneBadge } from '@/ui/ToneBadge'
import { formatNumber } from '@/utils/numbers'

interface ConversionTableProps {
  conversions: readonly UnitConversion[]
  /**
   * Without it the empty state has no button.
   */
  onCreate?: () => void
  onEdit: (conversion: UnitConversion) => void
  onDelete: (conversion: UnitConversion) => void
}

export function ConversionTable({ conversions, onCreate, onEdit, onDelete }: ConversionTableProps) {
  if (conversions.length === 0) {
    return (
      <EmptyState
        icon={Ruler}
        title="Henüz birim çevirme tanımı yok"
        description="İlk birim çevirme tanımınızı oluşturun"
        action={onCreate && { label: 'Yeni Tanım Ekle', onClick: onCreate }}
      />
    )
  }
  return (
    <DataTable
      label="Birim çevirme tanımları"
      rows={conversions}
      columns={[
        ...COLUMNS,
        {
          header: 'İşlemler',
          isActions: true,
          // This column is built on each render because it needs the callbacks; the others depend
          // on the row alone and stay constant.
          cell: conversion => <EditAndDelete onEdit={() => onEdit(conversion)} onDelete={() => onDelete(conversion)} />,
        },
      ]}
    />
  )
}

/**
 * May stand below the component, since it is read only on rendering, when the module has already
 * been evaluated.
 */
const COLUMNS: Column<UnitConversion>[] = [
  {
    header: 'Çevirme',
    // Reads as an equation for one source unit: a rate of 3 from Kutu to m² shows "1 Kutu", an
    // arrow and "3 m²". The arrow's label gives screen readers the equals sign.
    cell: ({ fromUnitDisplayName, toUnitDisplayName, conversionRate }) => (
      <span className="inline-flex flex-wrap items-center gap-2">
        <ToneBadge tone="blue">1 {fromUnitDisplayName}</ToneBadge>
        <ArrowRight size={16} aria-label="eşittir" className="text-faint" />
        <ToneBadge tone="green">
          {formatNumber(conversionRate, [0, 6])} {toUnitDisplayName}
        </ToneBadge>
      </span>
    ),
  },
  { header: 'Açıklama', from: 'sm', cell: ({ name }) => name || '-' },
  {
    header: 'Durum',
    cell: ({ isActive }) => <ToneBadge tone={isActive ? 'green' : 'gray'}>{isActive ? 'Aktif' : 'Pasif'}</ToneBadge>,
  },
]
