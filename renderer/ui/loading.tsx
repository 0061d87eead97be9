import { Spinner } from './Spinner'

export const LoadingState = ({ message = 'Yukleniyor...' }: { message?: string }) => (
  <div role="status" className="flex flex-col items-center gap-4 py-12 text-faint">
    <Spinner size="lg" />
    {message}
  </div>
)

/** Fills a page while its first data load runs. */
export const PageLoader = () => (
  <div className="flex min-h-[400px] items-center justify-center">
    <LoadingState />
  </div>
)

/** A pulsing block in the shape of the content that is loading: `<Skeleton className="h-4 w-20" />`. */
export const Skeleton = ({ className = '' }: { className?: string }) => (
  <div className={`animate-pulse rounded-md bg-line ${className}`} />
)

export const ListSkeleton = ({ rows = 5 }: { rows?: number }) => (
  <div role="status" aria-label="Yükleniyor" className="divide-y divide-line">
    {Array.from({ length: rows }, (_, row) => (
      <div key={row} className="flex items-center gap-4 py-3">
        <Skeleton className="size-10 shrink-0 rounded-full!" />
        <Skeleton className="h-4 w-1/4" />
        <Skeleton className="h-4 w-1/6" />
        <Skeleton className="h-4 w-1/5" />
        <Skeleton className="ml-auto h-4 w-20" />
      </div>
    ))}
  </div>
)
