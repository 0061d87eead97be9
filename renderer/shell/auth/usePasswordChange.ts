/*
 * Ties the password fields to the write that sends them: the form checks the input with
 * `refusePasswords` and submits through `save.run`.
 */
import { authApi } from '@/services/api/auth'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { NO_PASSWORDS, refusePasswords } from './NewPassword'

/** The form and the write behind the fields of `NewPassword`. */
export function usePasswordChange(onChanged?: () => void) {
  const save = useWrite({
    // The repeated password is not sent; it only serves the comparison.
    send: ({ currentPassword, newPassword }: typeof NO_PASSWORDS, { idempotencyKey }) =>
      authApi.changePassword(currentPassword, newPassword, idempotencyKey),
    changes: [],
    done: 'Şifreniz başarıyla değiştirildi.',
    failed: 'Şifre değiştirme başarısız.',
    // `form` is declared further down, which works because this runs after the hook has set it.
    onClose() {
      form.clearSent()
      onChanged?.()
    },
  })
  const form = useForm({ initialValues: NO_PASSWORDS, refuse: refusePasswords, onSubmit: save.run })
  return { form, save }
}
