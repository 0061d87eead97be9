import { type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/ui/Button'
import { LoadingState } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { useFormInPlace } from '@/ui/useFormInPlace'
import { formatLocalTime } from '@/utils/localTimes'

interface StepListProps<Step> {
  query: UseQueryOptions<Step[], Error, Step[], string[]>
  addLabel: string
  empty: string
  errorText: string
  /** The form of a step. `step` is undefined for a new one. */
  editor: (step: Step | undefined, close: () => void) => ReactNode
  card: (step: Step, no: number, edit: () => void) => ReactNode
}

/** A list of records that belong to a work order. The form of a new or edited one stands above the others. */
export function StepList<Step extends { id: string }>({
  query,
  addLabel,
  empty,
  errorText,
  editor,
  card,
}: StepListProps<Step>) {
  const { isOpen, create, edit, openForm } = useFormInPlace({ query, errorText, form: editor })
  return (
    <div className="space-y-4">
      {openForm}
      {!isOpen && (
        <Button look="secondary" icon={Plus} onClick={create}>
          {addLabel}
        </Button>
      )}
      <QueryView
        query={useQuery(query)}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText={errorText}
        empty={!isOpen && <p className="py-6 text-center text-muted">{empty}</p>}
      >
        {steps => (
          <ol className="space-y-3">
            {steps.map((step, index) => (
              <li key={step.id} className="rounded-lg border border-line p-4">
                {card(step, index + 1, () => edit(step))}
              </li>
            ))}
          </ol>
        )}
      </QueryView>
    </div>
  )
}

interface StepTextProps {
  no?: number
  title: string
  badge: ReactNode
  text?: string | null
  /** Facts without a value are left out. */
  facts: readonly (readonly [label: string, value: string | null | undefined])[]
  /** The buttons. */
  children: ReactNode
}

export const StepText = ({ no, title, badge, text, facts, children }: StepTextProps) => (
  <>
    <p className="flex flex-wrap items-center gap-2">
      {no && (
        <span className="flex size-6 items-center justify-center rounded-full bg-accent-soft text-accent-ink text-sm">
          {no}
        </span>
      )}
      <strong className="mr-auto wrap-anywhere">{title}</strong>
      {badge}
    </p>
    {text && <p className="mt-1 whitespace-pre-line text-muted wrap-anywhere">{text}</p>}
    <p className="mt-1 flex flex-wrap gap-x-4 text-faint text-sm">
      {facts.map(
        ([label, value]) =>
          value && (
            <span key={label}>
              {label}: {value}
            </span>
          ),
      )}
    </p>
    <div className="mt-3 flex flex-wrap gap-2">{children}</div>
  </>
)

/** "" if there is no time. */
export const formatToSeconds = (time: string | null | undefined) => formatLocalTime(time, 'dd.MM.yyyy HH:mm:ss', '')
