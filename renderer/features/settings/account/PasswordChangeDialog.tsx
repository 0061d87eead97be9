/*
 * Lets the user set a new password in a dialog: `usePasswordChange` supplies the form and the
 * saving, and gets `onClose` as well.
 */
import { NewPassword } from '@/shell/auth/NewPassword'
import { usePasswordChange } from '@/shell/auth/usePasswordChange'
import { RecordDialog } from '@/ui/RecordDialog'

export function PasswordChangeDialog({ onClose }: { onClose: () => void }) {
  const { form, save } = usePasswordChange(onClose)
  return (
    <RecordDialog title="Şifre Değiştir" subtitle="Yeni şifrenizi belirleyin" form={form} save={save} onClose={onClose}>
      <NewPassword form={form} />
    </RecordDialog>
  )
}
