/*
 * Shows the progress of a stock run and then its result, with a table of the products that failed.
 * `StockRunPanel` decides whether there is something to show and scrolls to it; `RunPanel` fills
 * it from the run's tally.
 */
import { GroupRunPanel } from '@/ui/GroupRunProgress'
import type { StockRun } from './useStockRun'

/** The panel is below a long table, and grows when the run ends. */
const bringIntoSight = (panel: HTMLElement | null) => panel?.scrollIntoView({ block: 'center' })

/**
 * The key changes when the run ends, so React mounts a new div and calls the ref again: the panel
 * scrolls into view at the start and at the end. The ref must stay one constant function, since an
 * inline one would be called on each render and pull the user back at every update.
 */
export const StockRunPanel = ({ run }: Pick<StockRun, 'run'>) =>
  run.hasRun && (
    <div key={run.endedAs} ref={bringIntoSight} className="mt-4">
      <RunPanel run={run} />
    </div>
  )

function RunPanel({ run }: Pick<StockRun, 'run'>) {
  // Without a tally the counts read 0 and the table of failures is left out.
  const { succeeded = 0, failed = 0, failures = [] } = run.tally ?? {}
  return (
    <GroupRunPanel
      run={run}
      running="Senkronize ediliyor…"
      done="Senkronizasyon tamamlandı"
      counts={
        <>
          Başarılı: {succeeded} · Hata: <span className={failed > 0 ? 'text-red-ink' : ''}>{failed}</span>
        </>
      }
      summary={`Özet: ${succeeded} başarılı, ${failed} başarısız (toplam ${run.total}).`}
    >
      {failures.length > 0 && (
        <section className="max-h-56 overflow-y-auto rounded-md border border-line bg-surface">
          <h3 className="px-3 py-2 font-medium text-red-ink">Başarısız kalemler ({failures.length})</h3>
          <table className="w-full text-left">
            <thead className="text-faint">
              <tr>
                <th className="px-3 py-2 font-normal">Ürün / SKU</th>
                <th className="px-3 py-2 font-normal">Pazaryeri hata sebebi</th>
              </tr>
            </thead>
            <tbody>
              {failures.map(({ productId, productName, sku, reason }) => (
                <tr key={productId} className="border-line border-t">
                  <td className="px-3 py-2">
                    {productName}
                    {sku && <span className="block text-faint text-xs">{sku}</span>}
                  </td>
                  <td className="px-3 py-2 wrap-anywhere">{reason}</td>
                </tr>
              ))}
            </tbody>
          </table>
        </section>
      )}
    </GroupRunPanel>
  )
}
