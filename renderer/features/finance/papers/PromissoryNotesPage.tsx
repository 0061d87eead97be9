import { PapersScreen } from './PapersScreen'
import { PROMISSORY_NOTES } from './paperKind'

export default function PromissoryNotesPage() {
  return <PapersScreen kind={PROMISSORY_NOTES} />
}
