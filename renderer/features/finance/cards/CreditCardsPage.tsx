/*
 * Lists the credit cards page by page with a search, and opens the dialogs that act on them. A
 * tile reports an action, the page stores it together with the card, and CardDialog turns the pair
 * into a dialog. Closing a dialog clears that state and so unmounts it, which means that the next
 * one starts afresh. The list and the writes share the 'money' tag through shows and changes.
 */
import { Plus } from 'lucide-react'
import { useState } from 'react'
import { type CreditCard, creditCardQuery, creditCardsApi } from '@/services/api/creditCards'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EditedRecord } from '@/ui/EditedRecord'
import { ListSearch } from '@/ui/ListSearch'
import { LoadingState } from '@/ui/loading'
import { PageHeader } from '@/ui/PageHeader'
import { Pagination } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { usePagedList } from '@/ui/usePagedList'
import { type CardAction, CardTile } from './CardTile'
import { CreditCardFormModal } from './CreditCardFormModal'
import { CreditCardTransactionsModal } from './CreditCardTransactionsModal'
import { PayCardDebtModal } from './PayCardDebtModal'
import { RecordCardExpenseModal } from './RecordCardExpenseModal'

/** The business's credit cards and the debts on them. */
export default function CreditCardsPage() {
  // Kept apart from open, which always needs a card, while a new record has none yet.
  const [isCreating, setCreating] = useState(false)
  // One value holds both the action and its card, so there can't be an action without a card or
  // two card dialogs at once.
  const [open, setOpen] = useState<{ action: CardAction; card: CreditCard } | null>(null)
  const list = usePagedList<CreditCard, { withPassive: boolean }>({
    queryKey: ['creditCards'],
    shows: ['money'],
    // Without passive cards the request asks for isActive true. With them it passes undefined, not
    // false, because false would ask for the inactive cards alone.
    load: ({ pageNumber: page, pageSize, search: searchTerm, withPassive }) =>
      creditCardsApi.getAll({ page, pageSize, searchTerm, isActive: withPassive ? undefined : true }),
    initialFilters: { withPassive: false },
    searchDelayMs: 0,
    staleTime: 0,
  })
  return (
    <>
      <PageHeader title="Kredi Kartları">
        <Button icon={Plus} onClick={() => setCreating(true)}>
          Yeni Kart
        </Button>
      </PageHeader>
      <ListSearch list={list} label="Kart ara" placeholder="Ara (kart adı, son 4 hane)" />
      <QueryView
        query={list.query}
        loading={<LoadingState message="Yükleniyor..." />}
        errorText="Kredi kartları yüklenemedi"
        empty={list.search ? 'Aramanıza uyan kart yok' : 'Henüz kredi kartı tanımlanmamış.'}
      >
        {({ items }) => (
          <ul className="card-grid">
            {items.map(card => (
              <CardTile key={card.id} card={card} onAct={action => setOpen({ action, card })} />
            ))}
          </ul>
        )}
      </QueryView>
      <Pagination {...list.pager} />
      {isCreating && <CreditCardFormModal onClose={() => setCreating(false)} />}
      {open && <CardDialog {...open} onClose={() => setOpen(null)} />}
    </>
  )
}

interface CardDialogProps {
  action: CardAction
  card: CreditCard
  onClose: () => void
}

/**
 * Picks the dialog for an action. Expense, payment and edit go through EditedRecord, which gets
 * the query for the single card and hands the result on as current, so their forms are built from
 * that record instead of the list's row. The movements dialog runs that query itself, and deleting
 * needs only the id and the name.
 */
function CardDialog({ action, card, onClose }: CardDialogProps) {
  const opening = { query: creditCardQuery(card.id), errorText: 'Kart yüklenemedi', onClose }
  // There is no default case, so a new CardAction needs its own branch here.
  switch (action) {
    case 'movements':
      return <CreditCardTransactionsModal card={card} onClose={onClose} />
    case 'expense':
      return (
        <EditedRecord {...opening} title="Harcama Kaydet">
          {current => <RecordCardExpenseModal card={current} onClose={onClose} />}
        </EditedRecord>
      )
    // Names the debt as the figure seen by the user, since the payment form both starts from it
    // and uses it as its upper limit.
    case 'payment':
      return (
        <EditedRecord {...opening} seen={({ currentDebt }) => currentDebt} title="Borç Öde">
          {current => <PayCardDebtModal card={current} onClose={onClose} />}
        </EditedRecord>
      )
    case 'edit':
      return (
        <EditedRecord {...opening} title="Kart Düzenle">
          {current => <CreditCardFormModal card={current} onClose={onClose} />}
        </EditedRecord>
      )
    case 'delete':
      return (
        <ConfirmWrite
          title="Kredi Kartını Sil"
          message={`"${card.name}" kartını silmek istediğinize emin misiniz?`}
          confirmText="Evet, Sil"
          cancelText="İptal"
          send={() => creditCardsApi.delete(card.id)}
          changes={['money']}
          done="Kredi kartı silindi"
          failed="Kart silinirken hata oluştu"
          onClose={onClose}
        />
      )
  }
}
