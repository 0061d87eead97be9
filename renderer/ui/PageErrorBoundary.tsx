import { Component, type ComponentType, type ErrorInfo, type ReactNode } from 'react'
import { Button } from './Button'

/** A short text for the log. Never throws. */
export function describeThrownValue(value: unknown): string {
  try {
    if (value instanceof Error) return value.message || value.name || 'Error'
    if (value === null) return 'Bilinmeyen hata (null fırlatıldı)'
    return String(value) || 'Bilinmeyen hata'
  } catch {
    return 'Bilinmeyen hata'
  }
}

interface PageErrorBoundaryProps {
  /** Names the place in the log. */
  label?: string
  /** Shows the error card in a corner, so that the rest of the page stays usable. */
  floats?: boolean
  children: ReactNode
}

/** Shows a card in place of its content if that throws while rendering. Without it, the window would be blank. */
export class PageErrorBoundary extends Component<PageErrorBoundaryProps, { hasError: boolean }> {
  override state = { hasError: false }

  static getDerivedStateFromError = () => ({ hasError: true })

  override componentDidCatch(error: unknown, { componentStack }: ErrorInfo) {
    logFailure(this.props.label || 'root', error, componentStack)
  }

  override render() {
    if (!this.state.hasError) return this.props.children
    return <FailureCard floats={this.props.floats} onRetry={() => this.setState({ hasError: false })} />
  }
}

function logFailure(label: string, error: unknown, componentStack: ErrorInfo['componentStack']) {
  try {
    const stack = error instanceof Error ? `\nStack: ${error.stack}` : ''
    console.error(
      `[ErrorBoundary:${label}] Yakalanmamış render hatası: ${describeThrownValue(error)}${stack}\nComponent stack: ${componentStack}`,
    )
  } catch {
    // If logging fails, the user still sees the card.
  }
}

const FailureCard = ({ floats, onRetry }: { floats?: boolean; onRetry: () => void }) => (
  <div
    className={floats ? 'absolute bottom-6 left-8 z-40 w-80' : 'flex h-full min-h-80 items-center justify-center p-6'}
  >
    <div role="alert" className="max-w-lg rounded-lg border border-line bg-surface p-8 text-center shadow-card">
      <h1 className="text-xl font-semibold">Beklenmeyen bir hata oluştu</h1>
      <p className="mt-2 text-muted">
        Bu ekran açılırken bir sorun çıktı. Verileriniz etkilenmedi. Tekrar deneyebilir veya uygulamayı
        yenileyebilirsiniz.
      </p>
      <div className="mt-6 flex flex-wrap justify-center gap-3">
        <Button onClick={onRetry}>Yeniden dene</Button>
        <Button look="secondary" onClick={() => window.location.reload()}>
          Uygulamayı yenile
        </Button>
      </div>
    </div>
  </div>
)

/** Wraps a page in a boundary of its own, so that the error card replaces only that page. */
export function withPageErrorBoundary<Props extends object>(Page: ComponentType<Props>, label: string) {
  const GuardedPage = (props: Props) => (
    <PageErrorBoundary label={label}>
      <Page {...props} />
    </PageErrorBoundary>
  )
  GuardedPage.displayName = `withPageErrorBoundary(${label})`
  return GuardedPage
}
