/*
 * Lays out the page for one pool of discount codes: header, notices, table, pager and the dialog
 * that is open. The caller owns the query and says through codesOf where the codes are in its
 * data, so pools with differently shaped answers can share this page. One state value, opened,
 * decides which dialog is shown; the table and the "new" buttons set it, and closing resets it to
 * null.
 */
import type { QueryKey, UseQueryResult } from '@tanstack/react-query'
import { Plus, TicketPercent } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import type { DiscountCode } from '@/services/api/discountCodes'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { EmptyState } from '@/ui/EmptyState'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { QueryView } from '@/ui/QueryView'
import { RefreshButton } from '@/ui/RefreshButton'
import { factsIn } from '@/ui/seenFacts'
import { CodeDialog } from './CodeDialog'
import { CodeTable } from './CodeTable'
import { CodeUsesDialog } from './CodeUsesDialog'
import { toCodeForm } from './codeForm'
import type { CodePool } from './pools'

interface DiscountCodesProps<Data> {
  pool: CodePool
  query: UseQueryResult<Data>
  /**
   * Must be the key under which the query stores its data: factsAbout looks there for the current
   * codes and reads them with the same codesOf.
   */
  queryKey: QueryKey
  codesOf: (data: Data) => readonly DiscountCode[]
  notice?: ReactNode
  /** Below the table. */
  pager?: ReactNode
}

/**
 * With "edit", a missing code means a new record. The other two dialogs need a code and stay
 * closed without one.
 */
interface Opened {
  code?: DiscountCode
  to: 'edit' | 'delete' | 'uses'
}

/** The codes of one pool. Only the owner changes them. */
export function DiscountCodes<Data>({ pool, query, queryKey, codesOf, notice, pager }: DiscountCodesProps<Data>) {
  const isOwner = useIsOwner()
  // A single value instead of one flag per dialog, so two dialogs can't be open together. Closing
  // removes the dialog from the page, and the next one starts with fresh state.
  const [opened, setOpened] = useState<Opened | null>(null)
  const close = () => setOpened(null)
  const create = () => setOpened({ to: 'edit' })
  const { code, to } = opened ?? {}
  /** A colleague may have changed the code's discount. That doesn't matter for switching it off. */
  const factsAbout = (chosen: DiscountCode) =>
    factsIn({ queryKey }, (data: Data, isActive?: unknown) => {
      // Switching off passes false, so the result is false whatever the row contains, and a
      // changed discount makes no difference. Switching on passes true and a deletion passes no
      // such value here; both then rest on all form values of the row as it is now, or on
      // undefined if the code has left the list.
      const now = codesOf(data).find(({ id }) => id === chosen.id)
      return isActive !== false && now && toCodeForm(now)
    })
  // The "new" button exists twice, in the header and in the empty state, and both are offered to
  // the owner alone. The edit dialog checks isOwner once more, so it also disappears if that
  // changes while it is open.
  return (
    <>
      <PageHeader title={pool.title} subtitle={pool.subtitle}>
        <RefreshButton query={query} />
        {isOwner && (
          <Button icon={Plus} onClick={create}>
            Yeni Kod
          </Button>
        )}
      </PageHeader>
      {notice}
      {!isOwner && (
        <Notice tone="gray" className="mb-4">
          İndirim kodlarını yalnızca işletme sahibi oluşturabilir ve değiştirebilir. Mevcut kodları ve kullanım
          geçmişini görüntülüyorsunuz.
        </Notice>
      )}
      <QueryView
        query={query}
        errorTitle="İndirim kodları yüklenemedi"
        errorText="Bağlantınızı kontrol edin; sorun sürerse bu sayfa için erişim yetkiniz olmayabilir."
        empty={
          <EmptyState
            icon={TicketPercent}
            title={pool.noCodes.title}
            description={isOwner ? pool.noCodes.text : 'İşletme sahibi bir indirim kodu oluşturduğunda burada görünür.'}
            action={isOwner ? { label: 'Yeni Kod', onClick: create } : undefined}
          />
        }
      >
        {data => (
          <CodeTable
            pool={pool}
            codes={codesOf(data)}
            isOwner={isOwner}
            factsAbout={factsAbout}
            onOpen={(chosen, next) => setOpened({ code: chosen, to: next })}
          />
        )}
      </QueryView>
      {pager}
      {to === 'edit' && isOwner && <CodeDialog pool={pool} code={code} onClose={close} />}
      {code && to === 'uses' && <CodeUsesDialog pool={pool} code={code} onClose={close} />}
      {code && to === 'delete' && (
        <ConfirmWrite
          title="İndirim kodunu sil"
          message={`"${code.code}" ${pool.afterDeletion}`}
          confirmText="Sil"
          send={() => pool.api.delete(code.id)}
          seen={factsAbout(code)}
          changes={['store']}
          done="İndirim kodu silindi."
          failed="İndirim kodu silinemedi."
          onClose={close}
        />
      )}
    </>
  )
}
