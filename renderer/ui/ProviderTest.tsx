import { CircleCheck, CircleX, Send } from 'lucide-react'
import { type ComponentProps, useState } from 'react'
import toast from 'react-hot-toast'
import type { LastProviderTest } from '@/services/api/providers'
import { toTrDateTimeString } from '@/utils/dates'
import { Button } from './Button'
import { FormField } from './FormField'
import { TextInput } from './TextInput'

interface ProviderTestProps {
  title: string
  /**
   * The field for the recipient of the test message. Undefined if only the connection is tested. With `missing`, the
   * button can also be pressed without a recipient, and then shows that text.
   */
  recipient?: { label: string; missing?: string } & Pick<ComponentProps<'input'>, 'type' | 'placeholder'>
  buttonLabel: string
  isTesting: boolean
  /** The server tests the stored settings, not those in the form. */
  onTest: (recipient: string) => void
  hint?: string
  last: LastProviderTest
  describeLast?: LastTestProps['describe']
}

/** Tests the account with a provider of messages or calls, and shows the result of the last test. */
export function ProviderTest({
  title,
  recipient,
  buttonLabel,
  isTesting,
  onTest,
  hint,
  last,
  describeLast,
}: ProviderTestProps) {
  const [address, setAddress] = useState('')
  const test = () => {
    if (address || !recipient) onTest(address)
    else if (recipient.missing) toast.error(recipient.missing)
  }
  return (
    <section className="space-y-3 border-line border-t pt-4">
      <h3 className="font-medium">{title}</h3>
      <div className="flex flex-wrap items-end gap-3">
        {recipient && (
          <FormField label={recipient.label} hidesLabel className="w-full max-w-64">
            <TextInput
              type={recipient.type}
              placeholder={recipient.placeholder}
              value={address}
              onChange={event => setAddress(event.target.value)}
              onKeyDown={event => {
                if (event.key !== 'Enter') return
                // Otherwise Enter would save the form around this field.
                event.preventDefault()
                if (!isTesting) test()
              }}
            />
          </FormField>
        )}
        <Button
          look="secondary"
          icon={Send}
          disabled={recipient && !address && !recipient.missing}
          busy={isTesting && buttonLabel}
          onClick={test}
        >
          {buttonLabel}
        </Button>
      </div>
      {hint && <p className="text-faint text-sm">{hint}</p>}
      <LastTest last={last} describe={describeLast} />
    </section>
  )
}

interface LastTestProps {
  last: LastProviderTest
  describe?: (isSuccess: boolean, time: string) => string
}

/** The result of the last test. Renders nothing before the first one. */
export function LastTest({
  last: { lastTestedAt, lastTestSuccess, lastTestError },
  describe = (_, time) => `Son test: ${time}`,
}: LastTestProps) {
  if (!lastTestedAt) return null
  const isSuccess = lastTestSuccess === true
  const Icon = isSuccess ? CircleCheck : CircleX
  return (
    <div
      className={`flex gap-2 rounded-md px-4 py-3 ${isSuccess ? 'bg-green-soft text-green-ink' : 'bg-red-soft text-red-ink'}`}
    >
      <Icon size={18} aria-hidden className="mt-0.5 shrink-0" />
      <div className="min-w-0 wrap-anywhere">
        <p className="font-medium">{describe(isSuccess, toTrDateTimeString(lastTestedAt))}</p>
        {lastTestError && <p className="whitespace-pre-line">{lastTestError}</p>}
      </div>
    </div>
  )
}
