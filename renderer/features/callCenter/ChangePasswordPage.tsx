/*
 * Lets the signed-in user choose a new password. The hook owns the form's values and the write,
 * while this page lays out the field, the refusal and the button.
 */
import { NewPassword } from '@/shell/auth/NewPassword'
import { usePasswordChange } from '@/shell/auth/usePasswordChange'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { PageHeader } from '@/ui/PageHeader'

/** The agents' only page about their own account. */
export default function ChangePasswordPage() {
  // `form.refusal` is rendered inline above the button when there is one, and `save.isPending`
  // makes the button busy.
  const { form, save } = usePasswordChange()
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
        <Button type="submit" busy={save.isPending && 'Şifreyi değiştir'}>
          Şifreyi değiştir
        </Button>
      </form>
    </>
  )
}
