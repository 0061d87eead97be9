/*
 * Leads the user through the next step of a cheque or note: first a list of the actions its state
 * allows, then a form for the chosen one. `PaperActionsDialog` holds the chosen action and one set
 * of values for all actions, so both survive a change of view as needed. The paper starts as the
 * list showed it and is replaced once a fresh copy arrives. On confirming, `ActionForm` sends the
 * complete set of values to `kind.act`, together with the status seen.
 */
import { queryOptions, useQuery } from '@tanstack/react-query'
import { ArrowRight } from 'lucide-react'
import { useState } from 'react'
import { BankAccountChoice } from '@/features/payments/BankAccountChoice'
import { AttachedFilesList } from '@/ui/AttachedFilesList'
import { Button } from '@/ui/Button'
import { DateInput } from '@/ui/DateInput'
import { FormField } from '@/ui/FormField'
import { Modal } from '@/ui/Modal'
import { RecordDialog } from '@/ui/RecordDialog'
import { factsIn, type SeenFacts } from '@/ui/seenFacts'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useUnsavedSinceOpening } from '@/ui/unsavedChanges'
import { useWrite } from '@/ui/useWrite'
import { formatDay, toLocalIsoDate } from '@/utils/days'
import { formatLira } from '@/utils/money'
import { MoneySourceFields } from './MoneySourceFields'
import { PaperStatusBadge } from './PaperTable'
import { SupplierField } from './PartyChoice'
import type { ActionValues, Paper, PaperAction, PaperKind } from './paperKind'

/**
 * The paper as it is now. Once a colleague has dealt with it, a list filtered by status no longer has it. The server has
 * no request for a single paper, but its search finds the number.
 */
const paperQuery = (kind: PaperKind, listed: Paper) =>
  queryOptions({
    queryKey: [`${kind.key}-paper`, listed.id],
    // The search may match other papers too, as 12 could also find 112, so the right one is picked
    // by id. If it isn't among the first 100 hits, the listed paper is returned and the dialog
    // keeps showing what it had.
    queryFn: async () => {
      const { items } = await kind.load({ searchTerm: listed.number, page: 1, pageSize: 100 })
      return items.find(({ id }) => id === listed.id) ?? listed
    },
    meta: { shows: ['money'] },
    staleTime: 0,
    gcTime: 0,
  })

/**
 * `listed` seeds the query and serves as its fallback, so a paper is there to show from the first
 * render.
 */
interface PaperActionsDialogProps {
  kind: PaperKind
  /** The paper as the list showed it. */
  listed: Paper
  onClose: () => void
}

/**
 * Today fills all three dates, so a form opens with a likely date whichever action is chosen. Ids
 * and texts start empty, which stands for not chosen.
 */
const noValues = (today = toLocalIsoDate(new Date())): ActionValues => ({
  collectionDate: today,
  paymentDate: today,
  endorsementDate: today,
  cashRegisterId: '',
  bankAccountId: '',
  endorsedTo: '',
  supplierId: '',
  notes: '',
})

/** Carries out the next step of a cheque or note. Text that was typed for one action is kept for the next. */
export function PaperActionsDialog({ kind, listed, onClose }: PaperActionsDialogProps) {
  // The same options go to `useQuery` and to `factsIn`, so both refer to the same cache entry.
  const query = paperQuery(kind, listed)
  // `initialData` makes `paper` defined from the start. With a `staleTime` of 0 it counts as stale
  // at once, so the query still asks the server when the dialog opens.
  const { data: paper } = useQuery({ ...query, initialData: listed })
  // Null shows the list of actions; the form's back button returns to it by setting null again.
  const [action, setAction] = useState<PaperAction | null>(null)
  // Kept here and not in `ActionForm`, which is unmounted on going back and would lose what was
  // typed. The initializer is a function, so later renders don't build the values again.
  const [values, setValues] = useState(() => noValues())
  useUnsavedSinceOpening(values)
  // This early return has to stay below the hooks: React needs them to run in the same order on
  // every render, with or without an action.
  if (!action)
    return (
      <Modal title={kind.texts.actions} onClose={onClose}>
        <PaperSummary kind={kind} paper={paper} />
        <ActionList kind={kind} paper={paper} onChoose={setAction} />
      </Modal>
    )
  // A change holds just the fields that differ and is merged into the latest values. Choosing an
  // account, for example, passes `{ bankAccountId }` and leaves dates and notes as they were.
  return (
    <ActionForm
      kind={kind}
      paper={paper}
      seen={factsIn(query, ({ status }) => status)}
      action={action}
      values={values}
      onChange={change => setValues(before => ({ ...before, ...change }))}
      onBack={() => setAction(null)}
      onClose={onClose}
    />
  )
}

interface ShownPaper {
  kind: PaperKind
  paper: Paper
}

/**
 * Shown above both the action list and the form, so the user still sees amount and status when
 * confirming.
 */
const PaperSummary = ({ kind, paper }: ShownPaper) => (
  <div className="mb-4 space-y-3 rounded-md bg-sunken p-4">
    <div className="flex items-start justify-between gap-3">
      <p className="min-w-0">
        <strong>{paper.number}</strong>
        <span className="block text-muted text-sm">{kind.describe(paper)}</span>
        <span className="block text-muted text-sm">Vade: {formatDay(paper.dueDate, 'dd MMM yyyy')}</span>
      </p>
      <p className="text-right">
        <strong className="block text-lg tabular-nums">{formatLira(paper.amount)}</strong>
        <PaperStatusBadge kind={kind} status={paper.status} />
      </p>
    </div>
    <AttachedFilesList attachments={paper.attachments} />
  </div>
)

interface ActionListProps extends ShownPaper {
  onChoose: (action: PaperAction) => void
}

/**
 * Which actions are offered depends on the paper, so the list can change when the fresh copy
 * replaces the listed one.
 */
function ActionList({ kind, paper, onChoose }: ActionListProps) {
  const offered = kind.actionsFor(paper)
  // With no action left, `kind` decides whether to say so; if `tellsNoAction` is false, nothing is
  // rendered below the summary.
  if (offered.length === 0) return kind.tellsNoAction(paper) && <p className="text-muted">{kind.texts.noAction}</p>
  return (
    <>
      <p className="mb-2 font-medium">İşlem Seçin:</p>
      <div className="space-y-2">
        {offered.map(action => (
          <Button key={action} look="secondary" className="w-full justify-between!" onClick={() => onChoose(action)}>
            {kind.actions[action]?.[0]}
            <ArrowRight size={16} aria-hidden />
          </Button>
        ))}
      </div>
    </>
  )
}

/**
 * `onBack` returns to the action list and keeps the dialog open, while `onClose` ends it.
 */
interface ActionFormProps extends ShownPaper {
  /** The paper's status. */
  seen: SeenFacts<unknown>
  action: PaperAction
  values: ActionValues
  onChange: (change: Partial<ActionValues>) => void
  onBack: () => void
  onClose: () => void
}

/**
 * Each entry of `kind.actions` is a pair: the first text labels the button in the list, the second
 * heads this form.
 */
function ActionForm({ kind, paper, seen, action, values, onChange, onBack, onClose }: ActionFormProps) {
  const save = useWrite({
    // All values are sent, including those that the current form doesn't show. A field filled in
    // for an earlier action therefore goes along unless it is cleared.
    send: (sent: ActionValues, { idempotencyKey }) => kind.act(action, paper.id, sent, idempotencyKey),
    seen,
    changes: ['money'],
    failed: 'Bir hata oluştu',
    onClose,
  })
  return (
    <RecordDialog
      isFinal
      title={kind.texts.actions}
      save={save}
      submitLabel="Onayla"
      savingLabel="İşleniyor..."
      cancelLabel="Geri"
      // The server itself tells which fields are missing.
      noValidate
      onSubmit={() => save.run(values)}
      onCancel={onBack}
      onClose={onClose}
    >
      <PaperSummary kind={kind} paper={paper} />
      <h3 className="mb-3 font-semibold">{kind.actions[action]?.[1]}</h3>
      <div className="space-y-4">
        <ActionFields action={action} values={values} onChange={onChange} />
      </div>
    </RecordDialog>
  )
}

/**
 * Picks the inputs for an action. It keeps no state of its own: every input reads from `values`
 * and reports through `onChange`.
 */
function ActionFields({ action, values, onChange }: Pick<ActionFormProps, 'action' | 'values' | 'onChange'>) {
  // Called as a plain function, not used as a component. A component defined in here would be a
  // new type on each render, and React would remount the input and drop its focus.
  const dateField = (name: 'collectionDate' | 'paymentDate' | 'endorsementDate', label: string) => (
    <FormField label={label}>
      <DateInput value={values[name]} onValueChange={date => onChange({ [name]: date })} />
    </FormField>
  )
  switch (action) {
    // Collecting brings money in, so the form asks for the day and for the register or account
    // that receives it.
    case 'collect':
      return (
        <>
          {dateField('collectionDate', 'Tahsilat Tarihi')}
          <MoneySourceFields label="Kasa" value={values} onChange={onChange} />
        </>
      )
    // The same choice as for collecting, but here the register or account is where the payment
    // comes from.
    case 'markPaid':
      return (
        <>
          {dateField('paymentDate', 'Ödeme Tarihi')}
          <MoneySourceFields label="Kasa (Ödeme kaynağı)" value={values} onChange={onChange} />
        </>
      )
    // A deposit goes to a bank account, so there is no register to choose and the account is
    // marked as required.
    case 'deposit':
      return (
        <BankAccountChoice
          required
          texts={{ label: 'Banka Hesabı', none: 'Seçiniz...' }}
          showsBalance={false}
          value={values.bankAccountId}
          // As in `MoneySourceFields`: a register chosen there would otherwise be sent together with this account.
          onChange={bankAccountId => onChange({ bankAccountId, cashRegisterId: '' })}
        />
      )
    // The name of the new holder is free text, and the supplier is a separate, optional choice.
    // Picking a supplier doesn't fill in the name.
    case 'endorse':
      return (
        <>
          <FormField label="Kime Ciro Edildi" required>
            <TextInput
              placeholder="Ad Soyad veya Firma"
              value={values.endorsedTo}
              onChange={event => onChange({ endorsedTo: event.target.value })}
            />
          </FormField>
          {dateField('endorsementDate', 'Ciro Tarihi')}
          <SupplierField
            label="Tedarikçi (Opsiyonel)"
            value={values.supplierId}
            onValueChange={supplierId => onChange({ supplierId })}
          />
        </>
      )
    // Any other action asks for a note alone. A new action that needs more input must get its own
    // case, or it ends up here.
    default:
      return (
        <FormField label="Not">
          <TextArea rows={3} value={values.notes} onChange={event => onChange({ notes: event.target.value })} />
        </FormField>
      )
  }
}
