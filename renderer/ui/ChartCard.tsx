/*
 * Frames a chart with a title, an optional subtitle and a footer. The card itself renders these
 * texts and hands the rest to `ChartOrState`, which shows the chart or a placeholder for loading,
 * failed or empty data.
 */
import { cloneElement, type ReactElement, type ReactNode } from 'react'
import { ResponsiveContainer } from 'recharts'

interface ChartCardProps {
  title: string
  subtitle?: string
  /** Of the chart, in pixels. */
  height?: number
  isLoading?: boolean
  isError?: boolean
  isEmpty?: boolean
  emptyText?: string
  errorText?: string
  footer?: ReactNode
  /** One chart, without a size of its own. */
  children: ReactElement<{ 'aria-label'?: string }>
}

/**
 * The chart is cloned to make the card's title its accessible name. This replaces an `aria-label`
 * that the chart already has.
 */
export const ChartCard = ({ title, subtitle, footer, children, ...chart }: ChartCardProps) => (
  <section className="min-w-0 rounded-lg border border-line bg-tile p-4">
    <h3 className="text-sm font-semibold">{title}</h3>
    {subtitle && <p className="text-xs text-faint">{subtitle}</p>}
    <div className="mt-3">
      <ChartOrState {...chart}>{cloneElement(children, { 'aria-label': title })}</ChartOrState>
    </div>
    {footer && <div className="mt-2 text-xs text-faint">{footer}</div>}
  </section>
)

function ChartOrState({
  height = 240,
  isLoading,
  isError,
  isEmpty,
  emptyText = 'Bu aralıkta gösterilecek veri yok.',
  errorText = 'Grafik verisi yüklenemedi.',
  children,
}: Omit<ChartCardProps, 'title' | 'subtitle' | 'footer'>) {
  // The placeholders get the same height as the chart, so that the page doesn't jump when the data
  // arrives.
  const box = 'flex items-center justify-center rounded-md p-4 text-center'
  // Loading wins over the other states, so a chart that is also marked as empty isn't called empty
  // too early.
  if (isLoading) {
    return (
      <div
        role="status"
        aria-label="Grafik yükleniyor"
        className="animate-pulse rounded-md bg-line"
        style={{ height }}
      />
    )
  }
  if (isError) {
    return (
      <div role="alert" className={`${box} bg-red-soft text-red-ink`} style={{ height }}>
        {errorText}
      </div>
    )
  }
  if (isEmpty) {
    return (
      <div className={`${box} border border-dashed border-line-strong text-faint`} style={{ height }}>
        {emptyText}
      </div>
    )
  }
  return (
    <ResponsiveContainer width="100%" height={height}>
      {children}
    </ResponsiveContainer>
  )
}
