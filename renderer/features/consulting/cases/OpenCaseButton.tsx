import { FolderOpen } from 'lucide-react'
import { useNavigate } from 'react-router'
import { IconButton } from '@/ui/Button'

/** For the lists over all cases. */
export function OpenCaseButton({ caseId }: { caseId: string }) {
  const navigate = useNavigate()
  return <IconButton icon={FolderOpen} label="Dosyayı aç" onClick={() => navigate(`/consulting/cases/${caseId}`)} />
}
