import { Button } from '@/ui/Button'

export const LoadFailure = ({ message, onRetry }: { message: string; onRetry: () => void }) => (
  <div role="alert" className="flex flex-col items-center gap-3 p-6 text-center text-muted">
    {message}
    <Button size="sm" look="secondary" onClick={() => onRetry()}>
      Tekrar dene
    </Button>
  </div>
)
