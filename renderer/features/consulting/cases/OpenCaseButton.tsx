import { FolderOpen } from 'lucide-react'
import { useNavigate } from 'react-router'
import { IconButton } from '@/ui/Button'
import { IfCanOpen } from '@/ui/pageAccess'

/** Opens the case that a lead, document or payment belongs to. */
export function OpenCaseButton({ caseId }: { caseId: string }) {
  const navigate = useNavigate()
  const page = `/consulting/cases/${caseId}`
  return (
    <IfCanOpen page={page}>
      <IconButton icon={FolderOpen} label="Dosyayı aç" onClick={() => navigate(page)} />
    </IfCanOpen>
  )
}
