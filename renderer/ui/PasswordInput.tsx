import { Eye, EyeOff } from 'lucide-react'
import { type ComponentProps, useState } from 'react'
import { TextInput } from './TextInput'

interface PasswordInputProps extends Omit<ComponentProps<typeof TextInput>, 'type'> {
  /** What the eye does: show the text, and hide it again. */
  eyeLabels?: readonly [show: string, hide: string]
}

/** Whoever isn't sure what they typed can look. */
export function PasswordInput({
  eyeLabels: [show, hide] = ['Şifreyi göster', 'Şifreyi gizle'],
  ...field
}: PasswordInputProps) {
  const [isShown, setShown] = useState(false)
  const Icon = isShown ? EyeOff : Eye
  return (
    <div className="relative">
      <TextInput type={isShown ? 'text' : 'password'} className="pr-11" {...field} />
      <button
        type="button"
        className="absolute inset-y-0 right-0 flex w-11 items-center justify-center rounded-md text-faint hover:text-ink"
        aria-label={isShown ? hide : show}
        onClick={() => setShown(!isShown)}
      >
        <Icon className="size-5" aria-hidden />
      </button>
    </div>
  )
}
