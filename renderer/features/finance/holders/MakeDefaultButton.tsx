/*
 * Button that makes one register or account the default, with the request and its messages
 * supplied by the caller.
 */
import { Star } from 'lucide-react'
import { IconButton } from '@/ui/Button'
import { useWrite } from '@/ui/useWrite'

interface MakeDefaultButtonProps {
  id: string
  send: (id: string) => Promise<unknown>
  done: string
  failed: string
  disabled?: boolean
}

/** The default register or account is used wherever none is chosen. */
export function MakeDefaultButton({ id, disabled = false, ...write }: MakeDefaultButtonProps) {
  // While the write is pending the button is disabled, so a second click can't send the request
  // again.
  const makeDefault = useWrite({ ...write, changes: ['money'] })
  return (
    <IconButton
      icon={Star}
      label="Varsayılan Yap"
      disabled={disabled || makeDefault.isPending}
      onClick={() => makeDefault.run(id)}
    />
  )
}
