import { authApi } from '@/services/api/auth'
import { NewPassword, NO_PASSWORDS, refusePasswords } from '@/shell/auth/NewPassword'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

export function PasswordChangeDialog({ onClose }: { onClose: () => void }) {
  const change = useWrite({
    send: ({ currentPassword, newPassword }: typeof NO_PASSWORDS) =>
      authApi.changePassword(currentPassword, newPassword),
    changes: [],
    done: 'Şifreniz başarıyla değiştirildi.',
    failed: 'Şifre değiştirme başarısız.',
    onClose,
  })
  const form = useForm({ initialValues: NO_PASSWORDS, refuse: refusePasswords, onSubmit: change.run })
  return (
    <RecordDialog
      title="Şifre Değiştir"
      subtitle="Yeni şifrenizi belirleyin"
      dismissible={false}
      form={form}
      save={change}
      onClose={onClose}
    >
      <NewPassword form={form} />
    </RecordDialog>
  )
}
