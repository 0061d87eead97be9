import { PapersScreen } from './PapersScreen'
import { CHEQUES } from './paperKind'

export default function ChecksPage() {
  return <PapersScreen kind={CHEQUES} />
}
