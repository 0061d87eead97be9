/*
 * Shows the dialog that turns a lead into a case, with the form prefilled from the lead. It reuses
 * the fields and value conversion of the ordinary case form, and adds the choice of a case type
 * and of an existing customer. After a successful conversion the dialog closes and the new case
 * opens, provided the user may open that page.
 */
import { useNavigate } from 'react-router'
import { type ConsultingLead, consultingLeadsApi, type LeadConversion } from '@/services/api/consulting'
import { canOpenPage } from '@/shell/app/access'
import { RecordDialog } from '@/ui/RecordDialog'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { toLocalIsoDate } from '@/utils/days'
import { CASE_FORM_GRID, CaseFormFields } from '../cases/CaseFormFields'
import { caseFormValues, toCaseInput } from '../cases/caseForm'
import { CaseTypeField, CustomerField } from '../choices'
import { consultingErrorText } from '../errorText'
import { useTypeCurrency } from '../typeCurrency'

/**
 * Taken from the API call itself, so `doneText` follows any change to the answer.
 */
type Converted = Awaited<ReturnType<typeof consultingLeadsApi.convert>>

/**
 * Either addition may be absent. With the number "A-7" and a new customer the text is "Dosya
 * açıldı (A-7) — yeni müşteri oluşturuldu"; with neither it is just "Dosya açıldı".
 */
const doneText = ({ caseNo, customerCreated }: Converted) =>
  `Dosya açıldı${caseNo ? ` (${caseNo})` : ''}${customerCreated ? ' — yeni müşteri oluşturuldu' : ''}`

/** Creates a case from a lead, and a customer if none is chosen. */
export function ConvertLeadModal({ lead, onClose }: { lead: ConsultingLead; onClose: () => void }) {
  const navigate = useNavigate()
  const convert = useWrite({
    send: (data: LeadConversion, { idempotencyKey }) => consultingLeadsApi.convert(lead.id, data, idempotencyKey),
    changes: ['cases', 'customers'],
    done: doneText,
    failed: 'Aday dönüştürülemedi',
    errorText: consultingErrorText,
    // Takes the server's answer, as the id of the new case is needed to go to its page.
    onClose({ caseId }) {
      // Comes before the checks below, so the dialog also closes when there is no page to go to.
      onClose()
      const page = caseId && `/consulting/cases/${caseId}`
      // Without an id, or without access to the case page, the user stays where they are and sees
      // only the success message.
      if (page && canOpenPage(page)) navigate(page)
    },
  })
  // The case starts today by the local calendar, with the lead's staff member and its estimate as
  // the agreed fee. The customer starts empty even though the lead has a name, so a new customer
  // is the default.
  const form = useForm({
    initialValues: {
      caseTypeId: lead.caseTypeId ?? '',
      customerId: '',
      ...caseFormValues({
        startDate: toLocalIsoDate(new Date()),
        assignedStaffId: lead.assignedStaffId,
        agreedFee: lead.estimatedValue ?? undefined,
      }),
    },
    refuse: ({ caseTypeId }) => (caseTypeId ? undefined : 'Dosya tipi seçimi zorunludur'),
    onSubmit({ caseTypeId, customerId, ...values }) {
      // `discountAmount` is dropped because this form shows no discount field. `title` is taken
      // out so that an empty one can be sent as null, for which the case type's name is used, as
      // the field's placeholder says.
      const { title, discountAmount: _, ...input } = toCaseInput(values)
      convert.run({ ...input, caseTypeId, customerId: customerId || null, title: title || null })
    },
  })
  // Here the agreed fee is the amount tied to the type's currency. As in the lead form, the type
  // field has to use `typeField`.
  const { currency, typeField } = useTypeCurrency(form, ['agreedFee'], lead)
  return (
    <RecordDialog
      isFinal
      title="Dosyaya Dönüştür"
      subtitle={`${lead.fullName} — mevcut müşteri seçilmezse aynı isimle yeni müşteri oluşturulur.`}
      size="2xl"
      showCloseButton={false}
      form={form}
      save={convert}
      submitLabel="Dosyaya Dönüştür"
      savingLabel="Dönüştürülüyor..."
      onClose={onClose}
    >
      <div className={CASE_FORM_GRID}>
        <CaseTypeField
          label="Dosya Tipi"
          placeholder="Tip seçin"
          required
          ownName={lead.caseTypeName}
          className="cw-xs:col-span-3"
          {...typeField}
        />
        <CustomerField
          label="Mevcut Müşteri"
          placeholder="Yeni müşteri oluştur"
          className="cw-xs:col-span-3"
          {...form.control('customerId')}
        />
        <CaseFormFields
          form={form}
          titleField={{ label: 'Dosya Başlığı', placeholder: 'Boş bırakılırsa dosya tipi adı kullanılır' }}
          currency={currency}
          feePlaceholder="Tip varsayılanı"
          hasDiscount={false}
          names={{ staff: lead.assignedStaffName }}
        />
      </div>
    </RecordDialog>
  )
}
