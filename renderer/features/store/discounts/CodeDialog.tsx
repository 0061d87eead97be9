/*
 * Shows the dialog that creates a discount code or edits an existing one. CodeDialog picks the
 * path: a given code is first loaded again by its id and then handed to CodeForm, while a new one
 * goes to CodeForm at once. The form's values start from toCodeForm, are checked against
 * CODE_RULES and leave through toCodeRequest, so the dialog itself never builds a request. The
 * pool supplies the API and the texts that differ between kinds of codes.
 */
import { queryOptions } from '@tanstack/react-query'
import type { DiscountCode } from '@/services/api/discountCodes'
import { DiscountType } from '@/services/enums/store'
import { Checkbox } from '@/ui/Checkbox'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { MoneyInput } from '@/ui/MoneyInput'
import { RecordDialog, reasonOf } from '@/ui/RecordDialog'
import { rewriteTyped } from '@/ui/rewriteTyped'
import { TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { createErrorText, readResponseErrorCode } from '@/utils/apiErrors'
import { CODE_RULES, type CodeForm as CodeValues, DESCRIPTION_LENGTH, toCodeForm, toCodeRequest } from './codeForm'
import { CODE_LENGTH, normalizeDiscountCode } from './codeRules'
import { MomentInput } from './MomentInput'
import type { CodePool } from './pools'

/**
 * Used twice below, for the message of the failed save and for marking the field, so both react to
 * the same server code.
 */
const CODE_EXISTS = 'DISCOUNT_CODE_EXISTS'

const TYPES = [
  { value: DiscountType.Percentage, label: 'Yüzde (%)' },
  { value: DiscountType.Fixed, label: 'Sabit tutar (₺)' },
]

interface CodeDialogProps {
  pool: CodePool
  /** Undefined for a new record. */
  code?: DiscountCode
  onClose: () => void
}

/**
 * The row passed in serves only for its id here. The form is filled from the stored record that
 * getById returns, because a save sends the whole form and older values from the list would
 * overwrite newer ones.
 */
export const CodeDialog = ({ pool, code, onClose }: CodeDialogProps) =>
  code ? (
    <EditedRecord
      query={queryOptions({
        queryKey: [pool.queryKey, code.id],
        // The key starts with the pool's own key, so records of two pools with different keys stay
        // apart in the cache even if their ids were equal.
        queryFn: () => pool.api.getById(code.id),
        meta: { shows: ['store'] },
      })}
      title={pool.editedCode}
      errorText="İndirim kodu yüklenemedi."
      onClose={onClose}
    >
      {stored => <CodeForm pool={pool} code={stored} onClose={onClose} />}
    </EditedRecord>
  ) : (
    <CodeForm pool={pool} onClose={onClose} />
  )

/**
 * Whether a code is given decides everything that differs between the two uses: title, button,
 * request, success message and the hint with the usage count. In an edit, the code is the freshly
 * loaded record, not the row of the table.
 */
function CodeForm({ pool, code, onClose }: CodeDialogProps) {
  // Must come before useForm, which takes save.run as its submit handler during the same render.
  const save = useWrite({
    // An update names its record by id. A creation has no id yet, so it passes on the idempotency
    // key from useWrite, by which a repeated request can be recognised as the same one.
    send: (form: CodeValues, { idempotencyKey }) =>
      code ? pool.api.update(code.id, toCodeRequest(form)) : pool.api.create(toCodeRequest(form), idempotencyKey),
    changes: ['store'],
    done: code ? 'İndirim kodu güncellendi.' : 'İndirim kodu oluşturuldu.',
    failed: 'İndirim kodu kaydedilemedi.',
    errorText: createErrorText({ [CODE_EXISTS]: pool.isTaken }),
    // The form is declared further down, but this callback runs only after a request has failed,
    // when the constant has long been set. A taken code thus marks its own field, and the user
    // sees which input to change; other errors leave the fields unmarked.
    onFailed(error) {
      if (readResponseErrorCode(error) === CODE_EXISTS) form.setFieldError('code', pool.isTaken)
    },
    onClose,
  })
  // Hands the values to save.run on submit. Without a code, toCodeForm receives undefined and has
  // to supply the starting values of a new record.
  const form = useForm({
    initialValues: toCodeForm(code),
    units: ['discountValue', 'validFrom'],
    validationRules: CODE_RULES,
    onSubmit: save.run,
  })
  // Marked fields take precedence in the dialog's error line: if at least one entry of errors is
  // filled, the line asks to correct them, and the refusal or the failure of the save is shown
  // only otherwise. After a taken code, the line is therefore the general one and the exact reason
  // stands at the field.
  const { errors, values } = form
  // Follows the choice in the form, not the stored record, so label, hint and placeholder change
  // as soon as the type does. The field for the maximum discount is drawn only for percentages;
  // toCodeRequest still receives the whole form and decides what is sent.
  const isPercentage = values.discountType === DiscountType.Percentage
  // Taken apart instead of spread into the input, because each change must pass through
  // normalizeDiscountCode before it reaches the form. The "uppercase" class alters only the look
  // of the text; the value kept is the one that rewriteTyped returns.
  const codeField = form.control('code')
  return (
    <RecordDialog
      title={code ? pool.editedCode : pool.newCode}
      size="2xl"
      noValidate
      cancelLabel="Vazgeç"
      submitLabel={code ? 'Güncelle' : 'Oluştur'}
      form={form}
      save={save}
      error={Object.values(errors).some(Boolean) ? 'İşaretli alanları düzeltin.' : reasonOf(form.refusal, save.failure)}
      onClose={onClose}
    >
      <div className="grid gap-4 cw-sm:grid-cols-2">
        <FormField
          label="Kod"
          required
          className="cw-sm:col-span-2"
          error={errors.code}
          hint="3–40 karakter; yalnızca A-Z, 0-9, “-” ve “_”. Otomatik büyük harfe çevrilir."
        >
          <TextInput
            className="font-mono uppercase"
            placeholder="HOSGELDIN"
            autoComplete="off"
            spellCheck={false}
            maxLength={CODE_LENGTH.max}
            value={codeField.value}
            onChange={event => codeField.onValueChange(rewriteTyped(event.target, normalizeDiscountCode))}
          />
        </FormField>
        <FormField
          label="Açıklama"
          className="cw-sm:col-span-2"
          hint="Müşteriye kod uygulandığında gösterilir (ör. “Hoş geldin indirimi”)."
        >
          <TextInput maxLength={DESCRIPTION_LENGTH} {...form.field('description')} />
        </FormField>
        <div className="cw-sm:col-span-2">
          <ChoiceButtons
            label="İndirim türü"
            options={TYPES}
            value={values.discountType}
            onChange={form.control('discountType').onValueChange}
          />
        </div>
        <FormField
          label={isPercentage ? 'İndirim oranı (%)' : 'İndirim tutarı (₺)'}
          required
          error={errors.discountValue}
          hint={
            isPercentage
              ? pool.percentageHint
              : 'Sepet tutarından düşülür; sepetten büyükse sepet tutarı kadar uygulanır.'
          }
        >
          <MoneyInput placeholder={isPercentage ? '10' : '50'} {...form.control('discountValue')} />
        </FormField>
        {isPercentage && (
          <FormField
            label="En fazla indirim (₺)"
            error={errors.maxDiscountAmount}
            hint="Boş = tavan yok. Büyük sepetlerde indirimi sınırlar."
          >
            <MoneyInput placeholder="Tavan yok" {...form.control('maxDiscountAmount')} />
          </FormField>
        )}
        <FormField
          label="Minimum sepet tutarı (₺)"
          hint="Boş = alt sınır yok. İndirim ÖNCESİ ara toplam ile kıyaslanır."
        >
          <MoneyInput placeholder="Sınır yok" {...form.control('minOrderAmount')} />
        </FormField>
        <FormField
          label="Başlangıç"
          className="cw-sm:col-start-1"
          error={errors.validFrom}
          hint="Boş = hemen geçerli. Saat boşsa gün başı (00:00)."
        >
          <MomentInput name="Başlangıç" error={Boolean(errors.validFrom)} {...form.control('validFrom')} />
        </FormField>
        <FormField label="Bitiş" error={errors.validTo} hint="Boş = süresiz. Saat boşsa gün sonu (23:59).">
          <MomentInput
            name="Bitiş"
            earliest={values.validFrom.date}
            error={Boolean(errors.validTo)}
            {...form.control('validTo')}
          />
        </FormField>
        <FormField
          label="Toplam kullanım limiti"
          error={errors.maxUsageCount}
          hint={
            code
              ? `0 (veya boş) = sınırsız. Bu kod şimdiye kadar ${code.usedCount ?? 0} kez kullanıldı.`
              : '0 (veya boş) = sınırsız. Limit dolunca kod kendiliğinden geçersiz olur.'
          }
        >
          <MoneyInput placeholder="Sınırsız" decimals={0} {...form.control('maxUsageCount')} />
        </FormField>
        <FormField
          label="Kişi başı kullanım limiti"
          error={errors.perUserLimit}
          hint="0 (veya boş) = sınırsız. Önerilen: 1 (her müşteri bir kez)."
        >
          <MoneyInput placeholder="Sınırsız" decimals={0} {...form.control('perUserLimit')} />
        </FormField>
        <Checkbox
          checked={values.firstOrderOnly}
          hint={pool.firstOrderHint}
          onChange={form.handleChange('firstOrderOnly')}
        >
          Yalnızca ilk siparişte geçerli
        </Checkbox>
        <Checkbox
          checked={values.isActive}
          hint="Pasif kod müşteriye “geçersiz kod” olarak görünür; silmeden durdurmak için kullanın."
          onChange={form.handleChange('isActive')}
        >
          Kod aktif
        </Checkbox>
      </div>
    </RecordDialog>
  )
}
