/*
 * Signs the user in and sends them to the home page of their role. The form checks the fields
 * first; then the credentials go to `signIn`, its answer to `openSession`, and the user that this
 * returns supplies the greeting and the route. A failure at any point of that chain ends as one
 * text above the form. White-label builds leave out the links to the mobile site, support and
 * registration.
 */
import { MessageCircle, Smartphone } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { useNavigate } from 'react-router'
import { homePathForRole } from '@/services/roles'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { Link } from '@/ui/Link'
import { PasswordInput } from '@/ui/PasswordInput'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { validators } from '@/ui/validators'
import {
  LOGIN_FOOTER_TEXT,
  MOBILE_SITE_URL,
  REGISTER_URL,
  SUPPORT_PHONE_DISPLAY,
  SUPPORT_WHATSAPP_URL,
  WHITE_LABEL_BUILD,
} from '@/utils/build'
import { errorSummary } from '@/utils/errorSummary'
import { AuthFrame, linkStyle } from './AuthFrame'
import { OwnServer } from './OwnServer'
import { SignInFailure } from './SignInFailure'
import { openSession, signIn, signInFailure } from './signIn'

const POINTS = ['Randevu yönetimi', 'Personel takibi', 'Gelir/gider raporları', 'Kampanya oluşturma']

/**
 * The minimum is 6 characters here, though the reset page's hint asks for 8. Raising it to 8 would
 * stop anyone with a password of 6 or 7 characters from signing in.
 */
const RULES = {
  email: [validators.required('Email adresi zorunludur'), validators.email()],
  password: [validators.required('Sifre zorunludur'), validators.minLength(6, 'Sifre en az 6 karakter olmalidir')],
}

export default function LoginPage() {
  const navigate = useNavigate()
  // Undefined hides the message. It is kept apart from `form.errors`, which belong to single
  // fields.
  const [failure, setFailure] = useState<string>()
  const form = useForm({
    initialValues: { email: '', password: '' },
    validationRules: RULES,
    onSubmit: async ({ email, password }) => {
      // Clears the last failure first, so that an old message doesn't stand beside a running
      // attempt.
      setFailure(undefined)
      try {
        // The session must be opened before navigating, since the role that picks the route comes
        // from the user it returns.
        const user = openSession(await signIn(email, password))
        toast.success(`Hos geldiniz, ${user.firstName}!`)
        navigate(homePathForRole(user.role))
      } catch (error) {
        // Logs a summary instead of the raw error object.
        console.error('Login error:', errorSummary(error))
        // The online state is read at the moment of failure, so the text can depend on whether the
        // machine had a connection then.
        setFailure(signInFailure(error, navigator.onLine))
      }
    },
  })
  return (
    <AuthFrame tagline="İşletmenizi profesyonelce yönetin" points={POINTS} footer={<BelowCard />}>
      <h2 className="font-semibold text-2xl">Giris Yap</h2>
      <p className="mt-1 text-muted">Hesabınıza giriş yapın</p>
      <OwnServer />
      {failure && <SignInFailure text={failure} />}
      <form className="mt-6 space-y-4" noValidate onSubmit={form.handleSubmit}>
        <FormField label="Email Adresi" required error={form.errors.email}>
          <TextInput type="email" autoComplete="email" placeholder="ornek@isletme.com" {...form.field('email')} />
        </FormField>
        <FormField label="Şifre" required error={form.errors.password}>
          <PasswordInput {...form.field('password')} />
        </FormField>
        <p className="text-right">
          <Link to="/forgot-password" className={linkStyle}>
            Şifremi Unuttum
          </Link>
        </p>
        <Button type="submit" size="lg" className="w-full" busy={form.isSubmitting && 'Giriş yapılıyor...'}>
          Giriş Yap
        </Button>
      </form>
      {!WHITE_LABEL_BUILD && <OutsideLinks />}
    </AuthFrame>
  )
}

/**
 * Opens links in a new window; `noreferrer` withholds the referrer and also denies that window
 * access to this one through `opener`.
 */
const outside = { target: '_blank', rel: 'noreferrer' } as const

/**
 * Plain anchors rather than the router's Link, because the targets lie outside the app's routes.
 */
function OutsideLinks() {
  return (
    <div className="mt-6 space-y-3 border-line border-t pt-5 text-center text-sm">
      <p>
        <a href={MOBILE_SITE_URL} {...outside} className={`inline-flex items-center gap-2 ${linkStyle}`}>
          <Smartphone className="size-4" aria-hidden />
          Mobil Sürüme Geç
        </a>
        <span className="block text-faint text-xs">Telefonunuzdan daha iyi bir deneyim için</span>
      </p>
      <a
        href={SUPPORT_WHATSAPP_URL}
        {...outside}
        title={`WhatsApp destek hattı: ${SUPPORT_PHONE_DISPLAY}`}
        className={`inline-flex items-center gap-2 ${linkStyle}`}
      >
        <MessageCircle className="size-4" aria-hidden />
        WhatsApp ile destek alın
      </a>
    </div>
  )
}

/**
 * Only the registration link depends on the build; the footer text shows in each one.
 */
function BelowCard() {
  return (
    <div className="space-y-2 text-center">
      {!WHITE_LABEL_BUILD && (
        <p>
          İşletmeniz yok mu?{' '}
          <a href={REGISTER_URL} {...outside} className={linkStyle}>
            Hemen Kayıt Olun
          </a>
        </p>
      )}
      <p className="text-faint text-xs">{LOGIN_FOOTER_TEXT}</p>
    </div>
  )
}
