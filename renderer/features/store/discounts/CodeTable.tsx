/*
 * Lists discount codes with their value, validity, usage and state, and lets the owner switch a
 * code on or off in place. Editing, deleting and the usage history are only reported through
 * onOpen, and the parent shows the dialogs. The switch writes by itself: it loads the code again,
 * changes its activity and sends it back, with the facts from factsAbout as the basis of the
 * decision.
 */
import { Check, Copy, History, Pencil, Trash2 } from 'lucide-react'
import { toast } from 'react-hot-toast'
import type { DiscountCode } from '@/services/api/discountCodes'
import { DiscountType } from '@/services/enums/store'
import { IconButton } from '@/ui/Button'
import { copyToClipboard } from '@/ui/clipboard'
import { type Column, DataTable } from '@/ui/DataTable'
import type { SeenFacts } from '@/ui/seenFacts'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { useFlash } from '@/ui/useFlash'
import { useWrite } from '@/ui/useWrite'
import { withActivity } from './codeForm'
import {
  CodeStateBadge,
  codeConditionsText,
  codeState,
  codeUsageText,
  codeValidityText,
  codeValueText,
} from './codeRules'
import type { CodePool } from './pools'

interface CodeTableProps {
  pool: CodePool
  codes: readonly DiscountCode[]
  isOwner: boolean
  /** What the decision to switch a code on rests on. */
  factsAbout: (code: DiscountCode) => SeenFacts<boolean>
  /**
   * The parent chooses the dialog by the second argument. Everyone can ask for "uses"; the buttons
   * for "edit" and "delete" are drawn for the owner alone.
   */
  onOpen: (code: DiscountCode, to: 'edit' | 'delete' | 'uses') => void
}

export function CodeTable({ pool, codes, isOwner, factsAbout, onOpen }: CodeTableProps) {
  // Built on each render, since the cells depend on the pool, on isOwner and on the two callbacks.
  const columns: Column<DiscountCode>[] = [
    { header: 'Kod', cell: code => <CodeCell code={code} /> },
    {
      header: 'İndirim',
      cell: code => (
        <>
          <strong>{codeValueText(code)}</strong> {code.discountType === DiscountType.Fixed ? 'sabit tutar' : 'yüzde'}
          <span className="block text-faint text-xs">{codeConditionsText(code)}</span>
        </>
      ),
    },
    { header: 'Geçerlilik', from: 'xl', cell: codeValidityText },
    {
      header: 'Kullanım',
      from: 'md',
      cell: code => (
        <button
          type="button"
          title="Kullanım geçmişi"
          className="whitespace-nowrap text-accent-ink tabular-nums underline"
          onClick={() => onOpen(code, 'uses')}
        >
          {codeUsageText(code)}
        </button>
      ),
    },
    {
      header: 'Durum',
      // The badge is for everyone and shows the state worked out by codeState, while the switch
      // shows the plain isActive flag. The facts are taken per row, so each switch is tied to its
      // own code.
      cell: code => (
        <span className="inline-flex items-center gap-2">
          {isOwner && <ActivitySwitch pool={pool} code={code} seen={factsAbout(code)} />}
          <CodeStateBadge value={codeState(code)} />
        </span>
      ),
    },
    {
      header: 'İşlemler',
      isActions: true,
      className: 'whitespace-nowrap',
      cell: code => (
        <>
          <IconButton
            icon={History}
            label={`${code.code} kullanım geçmişi`}
            title="Kullanım geçmişi"
            onClick={() => onOpen(code, 'uses')}
          />
          {isOwner && (
            <>
              <IconButton
                icon={Pencil}
                label={`${code.code} düzenle`}
                title="Düzenle"
                onClick={() => onOpen(code, 'edit')}
              />
              <IconButton icon={Trash2} label={`${code.code} sil`} title="Sil" onClick={() => onOpen(code, 'delete')} />
            </>
          )}
        </>
      ),
    },
  ]
  return <DataTable label={pool.title} rows={codes} columns={columns} />
}

function CodeCell({ code: { code, description } }: { code: DiscountCode }) {
  const [isCopied, showCopied] = useFlash(2000)
  // The check mark appears only after the clipboard has confirmed the copy. A failed copy leaves
  // the icon as it was and shows a message, so nobody pastes an old text unknowingly.
  const copy = async () => {
    if (await copyToClipboard(code)) showCopied()
    else toast.error('Kod kopyalanamadı.')
  }
  return (
    <>
      <span className="inline-flex items-center gap-1 font-bold font-mono">
        {code}
        <IconButton
          icon={isCopied ? Check : Copy}
          label={`${code} kodunu kopyala`}
          title="Kodu kopyala"
          className="-my-2"
          onClick={copy}
        />
      </span>
      {description && <span className="block text-faint text-xs">{description}</span>}
    </>
  )
}

interface ActivitySwitchProps {
  pool: CodePool
  code: DiscountCode
  seen: SeenFacts<boolean>
}

/**
 * Each row has its own write, so a pending request disables this switch and not those of other
 * codes. If loading the code fails, the update is not sent.
 */
function ActivitySwitch({ pool, code, seen }: ActivitySwitchProps) {
  const change = useWrite({
    // The request contains the whole code: with the row's older data, it would undo a colleague's changes.
    send: async (isActive: boolean) =>
      pool.api.update(code.id, withActivity(await pool.api.getById(code.id), isActive)),
    seen,
    changes: ['store'],
    // Goes by the value given to run, not by the row, which may already have been refreshed when
    // the message appears.
    done: (_, isActive) => (isActive ? 'Kod aktifleştirildi.' : 'Kod pasife alındı.'),
    failed: 'Kod durumu güncellenemedi.',
  })
  // A missing isActive counts as off in both places: the switch shows false, and a click sends
  // !undefined, which is true. While a request is pending, the switch is disabled, so a double
  // click can't send two opposite changes.
  return (
    <ToggleSwitch
      label={`${code.code} aktif`}
      value={code.isActive === true}
      disabled={change.isPending}
      onToggle={() => change.run(!code.isActive)}
    />
  )
}
