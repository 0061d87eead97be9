/*
 * Opens the common papers screen with the promissory note settings.
 */
import { PapersScreen } from './PapersScreen'
import { PROMISSORY_NOTES } from './promissoryNotes'

export default function PromissoryNotesPage() {
  return <PapersScreen kind={PROMISSORY_NOTES} />
}
