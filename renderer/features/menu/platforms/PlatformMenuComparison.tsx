import { useQuery } from '@tanstack/react-query'
import { type MenuComparisonRow, type MenuMatchType, menuComparisonQuery } from '@/services/api/courierIntegrations'
import { type Column, DataTable } from '@/ui/DataTable'
import { LoadingState } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { QueryView } from '@/ui/QueryView'
import { statusPill, ToneBadge } from '@/ui/ToneBadge'
import { PlatformNotice } from './PlatformNotice'
import { comparisonCounts, formatPlatformPrice, isMatched, UNSUPPORTED_TEXT } from './platformTexts'

const MatchBadge = statusPill<MenuMatchType>({
  Exact: ['green', 'Eşit/Birebir'],
  Similar: ['amber', 'Benzer'],
  Missing: ['gray', 'Platformda yok'],
  PlatformOnly: ['blue', 'Sadece platformda'],
})

/** Compares the platform's menu with the business's own, dish by dish. */
export function PlatformMenuComparison({ connectionId }: { connectionId: string }) {
  const comparison = useQuery(menuComparisonQuery(connectionId))
  return (
    <QueryView
      query={comparison}
      loading={<LoadingState message="Menü karşılaştırması yükleniyor..." />}
      errorText="Karşılaştırma yüklenirken bir hata oluştu."
    >
      {({ supported, platform, diagnostic, rows }) => {
        if (!supported)
          return (
            <PlatformNotice
              title={`${platform} menü karşılaştırması yapılamadı`}
              text={diagnostic || UNSUPPORTED_TEXT}
            />
          )
        if (rows.length === 0) return <PlatformNotice title="Karşılaştırılacak ürün bulunamadı." text={diagnostic} />
        return (
          <div className="space-y-4">
            {!rows.some(({ platformName }) => platformName) && (
              <Notice tone="amber" role="status">
                {platform} tarafından ürün alınamadı{diagnostic ? `: ${diagnostic}` : '.'}
              </Notice>
            )}
            <Counts rows={rows} />
            <DataTable label="Menü karşılaştırması" rows={rows} rowKey={(_, index) => index} columns={COLUMNS} />
          </div>
        )
      }}
    </QueryView>
  )
}

function Counts({ rows }: { rows: readonly MenuComparisonRow[] }) {
  const { exact, similar, otherPrice, missing, platformOnly } = comparisonCounts(rows)
  return (
    <div className="flex flex-wrap gap-2">
      <ToneBadge tone="green">{exact} eşit</ToneBadge>
      <ToneBadge tone="amber">{similar} benzer</ToneBadge>
      <ToneBadge tone="pink">{otherPrice} farklı fiyat</ToneBadge>
      <ToneBadge tone="gray">{missing} platformda yok</ToneBadge>
      <ToneBadge tone="blue">{platformOnly} sadece platformda</ToneBadge>
    </div>
  )
}

const COLUMNS: Column<MenuComparisonRow>[] = [
  {
    header: 'Bizim Ürün',
    cell: ({ ourName, category }) => (
      <>
        {ourName || '-'}
        {category && <span className="block text-faint text-sm">{category}</span>}
      </>
    ),
  },
  { header: 'Bizim Fiyat', className: 'money', cell: ({ ourPrice }) => formatPlatformPrice(ourPrice) },
  { header: 'Platform Ürünü', cell: ({ platformName }) => platformName || '-' },
  { header: 'Platform Fiyat', className: 'money', cell: row => formatPlatformPrice(row.platformPrice) },
  { header: 'Fark', className: 'money', cell: row => <PriceDifference row={row} /> },
  { header: 'Durum', cell: ({ matchType }) => <MatchBadge value={matchType} /> },
]

function PriceDifference({ row }: { row: MenuComparisonRow }) {
  const { priceDiff, priceEqual } = row
  if (isMatched(row) && priceEqual) return <span className="text-green-ink">—</span>
  if (!isMatched(row) || priceDiff == null) return <span className="text-faint">—</span>
  const isDearer = priceDiff > 0
  return (
    <span className={isDearer ? 'text-red-ink' : 'text-green-ink'}>
      {isDearer && '+'}
      {formatPlatformPrice(priceDiff)}
    </span>
  )
}
