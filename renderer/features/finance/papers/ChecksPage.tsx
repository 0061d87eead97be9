/*
 * Shows the shared papers screen, set up for cheques by `CHEQUES`.
 */
import { CHEQUES } from './cheques'
import { PapersScreen } from './PapersScreen'

export default function ChecksPage() {
  return <PapersScreen kind={CHEQUES} />
}
