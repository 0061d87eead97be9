import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { CheckCheck } from 'lucide-react'
import { useState } from 'react'
import type { ReportPeriod } from '@/services/api/fleet'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { factsIn } from '@/ui/seenFacts'
import { formatIsoDateDotted } from '@/utils/days'

interface MarkingOptions<Row, Key extends QueryKey> {
  /** The period of the report. Other dates may already be typed above it. */
  period: ReportPeriod
  report: UseQueryOptions<Row[], Error, Row[], Key>
  idOf: (row: Row) => string
  send: (id: string, idempotencyKey: string) => Promise<{ affected?: number } | undefined>
  /** Text before the number of deliveries. */
  done: string
  /** Label of the button. */
  step: string
  questionAbout: (row: Row) => string
}

const periodText = ({ startDate, endDate }: ReportPeriod) =>
  startDate || endDate ? [startDate, endDate].map(day => formatIsoDateDotted(day, '…')).join(' - ') : 'tüm tarihler'

/** A row also counts deliveries that were closed before, so fewer may be marked than it shows. */
const markedText = (done: string, marked: number, counted: number) =>
  marked < counted
    ? `${counted} teslimattan ${marked} tanesi işaretlendi; kalanı önceden kapanmıştı.`
    : `${done} (${marked} teslimat)`

/**
 * Closes the account of one row, after a question. The server marks all deliveries up to that moment, even those that
 * the user hasn't seen yet.
 */
export function useMarking<Row extends { deliveries: number }, Key extends QueryKey>(
  options: MarkingOptions<Row, Key>,
) {
  const { period, report, idOf, send, done, step, questionAbout } = options
  const [askedId, setAskedId] = useState('')
  const rowIn = (rows: readonly Row[] = []) => rows.find(row => idOf(row) === askedId)
  const asked = rowIn(useQuery(report).data)
  const question = asked && (
    <ConfirmWrite
      type="info"
      icon={CheckCheck}
      title={`Dönem Kapatma: ${periodText(period)}`}
      message={questionAbout(asked)}
      confirmText={step}
      send={({ idempotencyKey }) => send(askedId, idempotencyKey)}
      seen={factsIn(report, rowIn)}
      changes={['deliveries']}
      done={answer => markedText(done, answer?.affected ?? 0, asked.deliveries)}
      failed="İşaretleme başarısız"
      onClose={() => setAskedId('')}
    />
  )
  return { ask: (row: Row) => setAskedId(idOf(row)), question }
}
