/*
 * Adds a debt to a seller by hand, after validation and a confirmation question. The typed amount
 * and reason live in a store kept outside the component, so unmounting the form does not lose
 * them. Pressing the button validates those texts together with the current tenant; the resulting
 * debt goes through `useDecision` to the server, and success empties the store.
 */
import { createStore, useStore } from 'zustand'
import { marketplaceAdminApi, sellerLedgerQuery } from '@/services/api/marketplaceAdmin'
import { keptForSession } from '@/services/keptForSession'
import { Button } from '@/ui/Button'
import { factsIn } from '@/ui/seenFacts'
import { TextInput } from '@/ui/TextInput'
import { forgetTriesWhen, type Tried } from '@/ui/tries'
import { useDecision } from '../useDecision'
import { REASON_MAX } from '../vocabulary'
import { manualDebtQuestion, validateManualDebt } from './ledgerEntries'

interface ManualDebtFormProps {
  tenantId: string
  tenantName: string
}

/**
 * What is confirmed and sent. The question and the request both use this object rather than the
 * text fields.
 */
interface Debt {
  tenantId: string
  amount: number
  reason: string
}

/**
 * Serves both as the store's first state and as the value that resets it.
 */
const NOTHING_TYPED = { amountText: '', reason: '' }
/**
 * Tests the raw texts, so a field holding just spaces still counts as typed.
 */
const isEmpty = ({ amountText, reason }: typeof NOTHING_TYPED) => !amountText && !reason

/** The typed debt is kept while the administrator looks up its payments on another tab or page. */
const typedDebt = keptForSession(
  () =>
    forgetTriesWhen(
      isEmpty,
      createStore<typeof NOTHING_TYPED & Tried>(() => NOTHING_TYPED),
    ),
  debt => !isEmpty(debt.getState()) && { title: 'Pazaryeri Ödemeleri', page: '/admin/marketplace-payments' },
)

export function ManualDebtForm({ tenantId, tenantName }: ManualDebtFormProps) {
  // The store has no tenant of its own: the same typed texts appear whichever business is shown,
  // and the debt takes its `tenantId` from the props when the button is pressed.
  const typed = typedDebt()
  const { amountText, reason } = useStore(typed)
  const add = useDecision({
    send: (debt: Debt, { idempotencyKey }) => marketplaceAdminApi.createAdjustment(debt, idempotencyKey),
    about: typed,
    // A colleague may have just added the same debt.
    seen: factsIn(sellerLedgerQuery(tenantId), ({ entries = [] }) => entries.map(({ id }) => id)),
    // The entries stand below the form: the decision begins with the question.
    isOpen: false,
    done: 'Elle borç eklendi',
    failed: 'Borç eklenemedi.',
    // Zustand merges this into the state, so it empties the two texts and leaves other fields to
    // the store's own handling. It runs on success only; after a failure the typed debt is still
    // there to send again.
    onDone: () => typed.setState(NOTHING_TYPED),
  })
  return (
    <section aria-label="Elle borç ekle" className="mb-4 rounded-md border border-line p-4">
      <h3 className="font-medium">Elle borç ekle</h3>
      <p className="mb-3 text-faint text-sm">
        Yalnız pozitif tutar girilir ve işletmeye borç EKLER (yeni kayıt "Borç kaydını iptal et" ile iptal edilebilir).
        Borç serbest elle krediyle azaltılmaz: talimat borcu ödeme detayında "Talimat borcunu iptal et", diğer borç
        kayıtları aşağıdaki defterde kaydın "Borç kaydını iptal et" eylemiyle azalır.
      </p>
      <div className="flex flex-wrap gap-3">
        <TextInput
          inputMode="decimal"
          aria-label="Eklenecek borç tutarı (TL)"
          placeholder="ör. 150,00"
          className="money w-36!"
          value={amountText}
          onChange={event => typed.setState({ amountText: event.target.value })}
        />
        <TextInput
          aria-label="Gerekçe"
          placeholder="Gerekçe (zorunlu)"
          maxLength={REASON_MAX}
          className="w-auto! min-w-40 flex-1"
          value={reason}
          onChange={event => typed.setState({ reason: event.target.value })}
        />
        <Button look="secondary" onClick={() => add.decide(validateManualDebt(tenantId, amountText, reason))}>
          Borç ekle
        </Button>
      </div>
      {add.question(debt => ({
        title: 'Elle borç ekle',
        message: manualDebtQuestion(tenantName, debt),
        confirmText: 'Borç ekle',
        type: 'warning',
      }))}
    </section>
  )
}
