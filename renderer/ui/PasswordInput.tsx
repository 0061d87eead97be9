import { Eye, EyeOff } from 'lucide-react'
import { type ComponentProps, useState } from 'react'
import { TextInput } from './TextInput'

interface PasswordInputProps extends Omit<ComponentProps<typeof TextInput>, 'type'> {
  /** Begins the button's label: "Şifreyi göster". */
  subject?: string
  /** The caller's state, for several fields that are shown and hidden together. */
  shown?: readonly [isShown: boolean, setShown: (isShown: boolean) => void]
  /** Tab skips the button and goes to the next field. */
  skipsButton?: boolean
}

/** Masked until the user presses the button at its end. */
export function PasswordInput({ subject = 'Şifreyi', shown, skipsButton = false, ...rest }: PasswordInputProps) {
  const ownState = useState(false)
  const [isShown, setShown] = shown ?? ownState
  const Icon = isShown ? EyeOff : Eye
  return (
    <div className="relative">
      <TextInput
        type={isShown ? 'text' : 'password'}
        autoComplete="current-password"
        placeholder="******"
        className="pr-11"
        {...rest}
      />
      <button
        type="button"
        tabIndex={skipsButton ? -1 : undefined}
        className="absolute inset-y-0 right-0 flex w-11 items-center justify-center rounded-md text-faint hover:text-ink"
        aria-label={`${subject} ${isShown ? 'gizle' : 'göster'}`}
        onClick={() => setShown(!isShown)}
      >
        <Icon className="size-5" aria-hidden />
      </button>
    </div>
  )
}
