/*
 * Creates a loyalty rule or edits a stored one. Submitting checks the typed values first; if they
 * pass, the form calls onSubmit with its merged values, which are checked again and then sent by
 * save. Both checks write to the same errors state, which marks the fields and moves the focus.
 * When the server refuses a changed trigger, onFailed puts the stored one back.
 */
import { type SyntheticEvent, useEffect, useRef, useState } from 'react'
import { type LoyaltyRule, type LoyaltyRuleRequest, loyaltyApi } from '@/services/api/loyalty'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { DialogActions } from '@/ui/Modal'
import { SentFields } from '@/ui/SentFields'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { readResponseErrorCode } from '@/utils/apiErrors'
import { finiteOrZero, readNumber } from '@/utils/numbers'
import { loyaltyErrorMessage } from './errors'
import { LoyaltyRuleFields } from './LoyaltyRuleFields'
import { isRuleTriggerLocked, type LoyaltyRuleErrors, loyaltyRuleToForm, validateLoyaltyRuleForm } from './ruleForm'
import { loyaltyRuleSummary } from './ruleTexts'

interface LoyaltyRuleEditorProps {
  /** Null for a new record. */
  rule: LoyaltyRule | null
  onClose: () => void
}

export function LoyaltyRuleEditor({ rule, onClose }: LoyaltyRuleEditorProps) {
  const [errors, setErrors] = useState<LoyaltyRuleErrors>({})
  // Worked out once, when the editor mounts. After that it can only turn true, through onFailed.
  const [isTriggerLocked, setTriggerLocked] = useState(() => isRuleTriggerLocked(rule))
  const save = useWrite({
    // A new rule has no id yet, so its request carries the idempotency key, by which a repeated
    // request can be told from a second rule.
    send: (request: LoyaltyRuleRequest, { idempotencyKey }) =>
      rule ? loyaltyApi.updateRule(rule.id, request) : loyaltyApi.createRule(request, idempotencyKey),
    changes: ['settings'],
    done: rule ? 'Kural güncellendi.' : 'Kural eklendi.',
    failed: 'Kural kaydedilemedi.',
    errorText: loyaltyErrorMessage,
    showsFailure: true,
    onClose,
    // A rule may earn its first points while it is open here, which locks its trigger. Only the
    // trigger and the calculation go back to the stored values; the other typed fields stay. The
    // form is declared further down, but this runs after a save, when it exists.
    onFailed(error) {
      if (!rule || readResponseErrorCode(error) !== 'RULE_TRIGGER_LOCKED') return
      setTriggerLocked(true)
      form.setValues({ triggerType: rule.triggerType, calculationMode: rule.calculationMode })
    },
  })
  const form = useForm({
    initialValues: loyaltyRuleToForm(rule),
    units: [
      'triggerType',
      'calculationMode',
      'amountStep',
      'streakCount',
      'serviceId',
      'productFilterKind',
      'productId',
      'productCategoryId',
    ],
    // The merged values can differ from those that submit checked, for example when the stored
    // rule has changed meanwhile, so they may fail here.
    onSubmit(merged) {
      const checked = validateLoyaltyRuleForm(merged)
      if (checked.kind === 'ready') save.run(checked.request)
      else setErrors(checked.errors)
    },
  })
  const { values } = form
  const submit = (event: SyntheticEvent) => {
    event.preventDefault()
    const checked = validateLoyaltyRuleForm(values)
    setErrors(checked.kind === 'refused' ? checked.errors : {})
    if (checked.kind === 'ready') form.handleSubmit()
  }

  // The focus moves in an effect because aria-invalid is on the page only after the errors have
  // rendered. Each failed check sets a new object, so a second failed attempt moves the focus
  // again.
  const element = useRef<HTMLFormElement>(null)
  useEffect(() => {
    // The first wrong field may lie far above the button.
    if (Object.keys(errors).length > 0) element.current?.querySelector<HTMLElement>('[aria-invalid]')?.focus()
  }, [errors])

  const points = finiteOrZero(values.points)
  // Covers the form's reading as well as the write, so the fields and the cancel button stay
  // blocked through both.
  const isSaving = save.isPending || form.isReading
  const problem = form.refusal ?? save.failure
  return (
    <form ref={element} noValidate className="space-y-5" onSubmit={submit}>
      <header className="flex flex-wrap items-center justify-between gap-3">
        <h3 className="font-semibold text-lg">{rule ? 'Kuralı Düzenle' : 'Yeni Kural'}</h3>
        {points > 0 && (
          <p className="rounded-full bg-accent-soft px-3 py-1 font-medium text-accent-ink">
            {loyaltyRuleSummary({ ...values, points, streakCount: readNumber(values.streakCount) ?? null })}
          </p>
        )}
      </header>
      <SentFields isSending={isSaving} className="min-w-0">
        <LoyaltyRuleFields
          rule={rule}
          values={values}
          errors={errors}
          isTriggerLocked={isTriggerLocked}
          onChange={form.setValues}
        />
      </SentFields>
      {problem && <ErrorState variant="inline" message={problem} />}
      <DialogActions>
        <Button look="secondary" disabled={isSaving} onClick={onClose}>
          Vazgeç
        </Button>
        <Button type="submit" busy={isSaving && 'Kaydediliyor...'}>
          {rule ? 'Kaydet' : 'Kuralı Ekle'}
        </Button>
      </DialogActions>
    </form>
  )
}
