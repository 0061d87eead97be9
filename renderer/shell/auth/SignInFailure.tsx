/*
 * Shows why signing in failed, in a red notice whose alert role lets screen readers announce it
 * immediately.
 */
import { CircleAlert } from 'lucide-react'
import { Notice } from '@/ui/Notice'

export const SignInFailure = ({ text }: { text: string }) => (
  <Notice tone="red" role="alert" className="mt-5 flex gap-3">
    <CircleAlert className="size-5 shrink-0" aria-hidden />
    <div>
      <p className="font-medium">Giriş Başarısız</p>
      <p className="text-sm">{text}</p>
    </div>
  </Notice>
)
