import { type QueryKey, type UseQueryOptions, useQuery } from '@tanstack/react-query'
import { CheckCheck } from 'lucide-react'
import { useState } from 'react'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { factsIn } from '@/ui/seenFacts'

interface MarkingOptions<Row, Key extends QueryKey> {
  report: UseQueryOptions<Row[], Error, Row[], Key>
  idOf: (row: Row) => string
  send: (id: string, idempotencyKey: string) => Promise<{ affected?: number } | undefined>
  /** Before the number of deliveries. */
  done: string
  /** The button's name. */
  step: string
  questionAbout: (row: Row) => string
}

/** A row also counts what was closed before. */
const markedText = (done: string, marked: number, counted: number) =>
  marked < counted
    ? `${counted} teslimattan ${marked} tanesi işaretlendi; kalanı önceden kapanmıştı.`
    : `${done} (${marked} teslimat)`

/** Closes the account of one row, after a question. The server marks all that was delivered by then, seen or not. */
export function useMarking<Row extends { deliveries: number }, Key extends QueryKey>(
  options: MarkingOptions<Row, Key>,
) {
  const { report, idOf, send, done, step, questionAbout } = options
  const [askedId, setAskedId] = useState('')
  const rowIn = (rows: readonly Row[] = []) => rows.find(row => idOf(row) === askedId)
  const asked = rowIn(useQuery(report).data)
  const question = asked && (
    <ConfirmWrite
      type="info"
      icon={CheckCheck}
      title="Dönem Kapatma"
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
