import { authApi } from '@/services/api/auth'
import { NewPassword, NO_PASSWORDS, refusePasswords } from '@/shell/auth/NewPassword'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { PageHeader } from '@/ui/PageHeader'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'

/** The agents' only page about their own account. */
export default function ChangePasswordPage() {
  const change = useWrite({
    send: ({ currentPassword, newPassword }: typeof NO_PASSWORDS) =>
      authApi.changePassword(currentPassword, newPassword),
    changes: [],
    done: 'Şifreniz başarıyla değiştirildi.',
    failed: 'Şifre değiştirme başarısız.',
    onClose: () => form.reset(),
  })
  const form = useForm({ initialValues: NO_PASSWORDS, refuse: refusePasswords, onSubmit: change.run })
  return (
    <>
      <PageHeader title="Şifre Değiştir" />
      <form
        noValidate
        className="max-w-96 space-y-4 rounded-lg border border-line bg-surface p-4"
        onSubmit={form.handleSubmit}
      >
        <NewPassword canBeShown form={form} />
        {form.refusal && <ErrorState variant="inline" message={form.refusal} />}
        <Button type="submit" busy={change.isPending && 'Şifreyi değiştir'}>
          Şifreyi değiştir
        </Button>
      </form>
    </>
  )
}
