/*
 * Resets a password in two steps on one route: the first asks for an address and requests a code,
 * the second takes the code and a new password. The page itself holds only the address, and its
 * presence decides which step is shown. Both steps request codes through the same hook, check
 * their input before sending anything and keep their own field and error state.
 */
import { type FormEvent, useState } from 'react'
import { useNavigate } from 'react-router'
import { authApi } from '@/services/api/auth'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { Link } from '@/ui/Link'
import { TextInput } from '@/ui/TextInput'
import { useWrite } from '@/ui/useWrite'
import { AuthFrame, linkStyle } from './AuthFrame'
import { checkEmail, checkReset, codeDigits, type ResetErrors, type ResetFields } from './passwordReset'

const POINTS = ['Email adresinizi girin', '6 haneli doğrulama kodunu alın', 'Yeni şifrenizi belirleyin']

/**
 * Counts keys, not values, so a valid field must be absent from the object: a key set to undefined
 * would still block the submit.
 */
const hasErrors = (errors: ResetErrors) => Object.keys(errors).length > 0

export default function ForgotPasswordPage() {
  /** The address that the code was sent to. */
  const [email, setEmail] = useState<string>()
  // Setting the address replaces the first step with the second. Nothing here sets it back to
  // undefined, so using another address means opening the page afresh.
  return (
    <AuthFrame tagline="Şifrenizi güvenle sıfırlayın" points={POINTS}>
      {email === undefined ? <EmailStep onSent={setEmail} /> : <ResetStep email={email} />}
      <p className="mt-6 text-center">
        <Link to="/login" className={linkStyle}>
          Giriş sayfasına dön
        </Link>
      </p>
    </AuthFrame>
  )
}

/**
 * The address travels as the argument of `run` and comes back as the second argument of `onClose`.
 * Without a callback, as in the second step, a repeated request leaves the step and its typed
 * fields alone.
 */
const useCodeRequest = (onClose?: (answer: unknown, email: string) => void) =>
  useWrite({
    send: (email: string) => authApi.forgotPassword(email),
    changes: [],
    done: 'Doğrulama kodu email adresinize gönderildi.',
    failed: 'Bir hata oluştu. Lütfen tekrar deneyin.',
    onClose,
  })

function EmailStep({ onSent }: { onSent: (email: string) => void }) {
  const [email, setEmail] = useState('')
  const [errors, setErrors] = useState<ResetErrors>({})
  // Passes on the address that was sent, not the field's current text, which the user may have
  // edited while the request ran.
  const code = useCodeRequest((_, sentTo) => onSent(sentTo))
  const submit = (event: FormEvent) => {
    // Stops the browser's own form submission, which would reload the page and lose its state.
    event.preventDefault()
    const found = checkEmail(email)
    // Set even when nothing is wrong: the empty result clears the messages of the previous
    // attempt.
    setErrors(found)
    if (!hasErrors(found)) code.run(email)
  }
  return (
    <form className="space-y-4" noValidate onSubmit={submit}>
      <h2 className="font-semibold text-2xl">Şifremi Unuttum</h2>
      <p className="text-muted">Email adresinize 6 haneli doğrulama kodu göndereceğiz</p>
      <FormField label="Email Adresi" required error={errors.email}>
        <TextInput
          type="email"
          autoComplete="email"
          placeholder="ornek@isletme.com"
          value={email}
          onChange={event => setEmail(event.target.value)}
        />
      </FormField>
      <Button type="submit" size="lg" className="w-full" busy={code.isPending && 'Gönderiliyor...'}>
        Kod Gönder
      </Button>
    </form>
  )
}

function ResetStep({ email }: { email: string }) {
  const navigate = useNavigate()
  const code = useCodeRequest()
  // The address isn't among the fields: it comes from the first step and can't be edited here, so
  // the code is checked against the address it was requested for.
  const [fields, setFields] = useState<ResetFields>({ code: '', newPassword: '', confirmPassword: '' })
  const [errors, setErrors] = useState<ResetErrors>({})
  // `run` takes no argument here; `send` reads the address and the fields from the render's
  // closure.
  const reset = useWrite<void, unknown>({
    send: () => authApi.resetPassword(email, fields.code, fields.newPassword),
    changes: [],
    done: 'Şifreniz başarıyla değiştirildi! Giriş yapabilirsiniz.',
    failed: 'Şifre sıfırlama başarısız.',
    // No session is opened here, so the user goes on to sign in with the new password.
    onClose: () => navigate('/login'),
  })
  const submit = (event: FormEvent) => {
    event.preventDefault()
    const found = checkReset(fields)
    setErrors(found)
    if (!hasErrors(found)) reset.run()
  }
  // Builds the value and change handler that are spread into an input. `clean` runs on each change
  // before the text is stored: the code goes through `codeDigits`, while passwords use the default
  // and stay exactly as typed.
  const field = (name: keyof ResetFields, clean = (text: string) => text) => ({
    value: fields[name],
    onChange: (event: { target: HTMLInputElement }) => setFields({ ...fields, [name]: clean(event.target.value) }),
  })
  return (
    <form className="space-y-4" noValidate onSubmit={submit}>
      <h2 className="font-semibold text-2xl">Yeni Şifre Belirle</h2>
      <p className="text-muted">
        <strong className="text-ink">{email}</strong> adresine gönderilen kodu girin
      </p>
      <FormField label="Doğrulama Kodu" required error={errors.code}>
        <TextInput autoFocus inputMode="numeric" placeholder="6 haneli kod" {...field('code', codeDigits)} />
      </FormField>
      <FormField label="Yeni Şifre" required error={errors.newPassword}>
        <TextInput
          type="password"
          autoComplete="new-password"
          placeholder="En az 8 karakter"
          {...field('newPassword')}
        />
      </FormField>
      <FormField label="Yeni Şifre (Tekrar)" required error={errors.confirmPassword}>
        <TextInput
          type="password"
          autoComplete="new-password"
          placeholder="Şifreyi tekrar girin"
          {...field('confirmPassword')}
        />
      </FormField>
      <Button type="submit" size="lg" className="w-full" busy={reset.isPending && 'Sıfırlanıyor...'}>
        Şifreyi Sıfırla
      </Button>
      <Button look="quiet" className="w-full" disabled={code.isPending} onClick={() => code.run(email)}>
        Kodu tekrar gönder
      </Button>
    </form>
  )
}
