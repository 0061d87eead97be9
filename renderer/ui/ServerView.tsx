import { Info } from 'lucide-react'
import { type ErrorText, isEndpointMissing, serverErrorText } from '@/utils/apiErrors'
import { EmptyState } from './EmptyState'
import { QueryView, type QueryViewProps } from './QueryView'

interface ServerViewProps<T> extends Omit<QueryViewProps<T>, 'query' | 'errorText'> {
  query: QueryViewProps<T>['query'] & { error: unknown }
  /** Turns the query's error into a text for the user. */
  errorText?: ErrorText
  /** Shown if the server is too old for this screen. */
  missing: { title: string; text: string }
  isMissing?: (error: unknown) => boolean
}

/** A `QueryView` for screens that may be newer than their server. An endpoint that is still missing isn't an error. */
export function ServerView<T>({
  errorText = serverErrorText,
  missing,
  isMissing = isEndpointMissing,
  ...view
}: ServerViewProps<T>) {
  const { data, isError, error, refetch } = view.query
  if (data === undefined && isError && isMissing(error))
    return (
      <EmptyState
        icon={Info}
        title={missing.title}
        description={missing.text}
        action={{ label: 'Tekrar Dene', onClick: () => refetch() }}
      />
    )
  return <QueryView {...view} errorText={errorText(error, 'Bağlantınızı kontrol edip tekrar deneyin.')} />
}
