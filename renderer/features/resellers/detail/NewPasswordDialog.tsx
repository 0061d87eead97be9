import { useState } from 'react'
import { type ResellerAdminUser, resellersApi } from '@/services/api/resellers'
import { FormField } from '@/ui/FormField'
import { PasswordInput } from '@/ui/PasswordInput'
import { RecordDialog } from '@/ui/RecordDialog'
import { useWrite } from '@/ui/useWrite'

interface NewPasswordDialogProps {
  resellerId: string
  admin: ResellerAdminUser
  onClose: () => void
}

export function NewPasswordDialog({ resellerId, admin, onClose }: NewPasswordDialogProps) {
  const [password, setPassword] = useState('')
  const save = useWrite({
    send: (newPassword: string) => resellersApi.resetAdminPassword(resellerId, admin.id, newPassword),
    changes: [],
    done: 'Şifre sıfırlandı, açık oturumlar sonlandırıldı',
    failed: 'Şifre sıfırlanırken hata oluştu',
    onClose,
  })
  return (
    <RecordDialog
      title="Bayi Admin Şifresini Sıfırla"
      size="sm"
      save={save}
      canSubmit={password.length >= 8}
      submitLabel="Şifreyi Sıfırla"
      cancelLabel="Vazgeç"
      onSubmit={() => save.run(password)}
      onClose={onClose}
    >
      <p className="mb-4 wrap-anywhere">
        <strong>{admin.email}</strong> için yeni şifre belirleyin. Kullanıcının açık oturumları sonlandırılır.
      </p>
      <FormField label="Yeni Şifre" required>
        <PasswordInput
          autoComplete="new-password"
          placeholder="En az 8 karakter"
          value={password}
          onChange={event => setPassword(event.target.value)}
        />
      </FormField>
    </RecordDialog>
  )
}
