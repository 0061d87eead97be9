import { CircleAlert } from 'lucide-react'

export const SignInFailure = ({ text }: { text: string }) => (
  <div role="alert" className="mt-5 flex gap-3 rounded-md bg-red-soft p-3 text-red-ink">
    <CircleAlert className="size-5 shrink-0" aria-hidden />
    <div>
      <p className="font-medium">Giriş Başarısız</p>
      <p className="text-sm">{text}</p>
    </div>
  </div>
)
