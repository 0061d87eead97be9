/*
 * Edits the list of businesses that may see online payment in test mode. The list belongs to the
 * settings form: `SellerSearch` and `IdField` each build a new list and pass it up through
 * `onChange`, and nothing reaches the server until the form is saved. One adds from a search of
 * seller accounts, the other from a typed GUID. Both rely on the shared rules for the limit, for
 * merging and for comparing ids.
 */
import { keepPreviousData, useQuery } from '@tanstack/react-query'
import { Plus } from 'lucide-react'
import { type KeyboardEvent, useState } from 'react'
import toast from 'react-hot-toast'
import { marketplaceAdminApi } from '@/services/api/marketplaceAdmin'
import { PLATFORM_SEARCH } from '@/services/lists'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { Panel } from '@/ui/Panel'
import { Spinner } from '@/ui/Spinner'
import { TextInput } from '@/ui/TextInput'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { ACCOUNT_STATUS_LABELS, labelOrUnknown } from '../vocabulary'
import {
  MOST_TEST_TENANTS,
  mergeTestTenant,
  normalizeGuid,
  removeTestTenant,
  type TestTenant,
  TOO_MANY_TEST_TENANTS,
  testTenantAddError,
} from './testTenants'

interface TestTenantPickerProps {
  /** Null where the server has no such list. */
  list: TestTenant[] | null
  /**
   * Changes nothing but the note: the list can still be edited in live mode, where it isn't used.
   */
  isLive: boolean
  onChange: (list: TestTenant[]) => void
}

/** Enter in these fields must not submit the settings form around them. */
const onEnter = (act?: () => void) => (event: KeyboardEvent) => {
  // Other keys pass through untouched. Without `act`, as in the search field, Enter is just
  // swallowed; the id field passes its `add`, so there Enter works like the button.
  if (event.key !== 'Enter') return
  event.preventDefault()
  act?.()
}

export function TestTenantPicker({ list, isLive, onChange }: TestTenantPickerProps) {
  // Only a missing list ends here. An empty one is still truthy, so it gets the full editor with
  // the warning that no business shows online payment.
  if (!list)
    return (
      <Panel title="Test İşletmeleri" empty="Sunucu bu ayarı henüz desteklemiyor; güncelleme sonrası düzenlenebilir." />
    )
  const live = isLive ? ' (Şu an CANLI mod: liste kullanılmaz, kayıtlı kalır.)' : ''
  return (
    <Panel
      title={`Test İşletmeleri (${list.length})`}
      note={`Test modu açıkken online ödeme YALNIZ bu işletmelerde görünür; diğer işletmeler online ödeme seçeneğini görmez.${live} Değişiklikler "Kaydet" ile uygulanır.`}
    >
      {list.length === 0 && (
        <p className="mb-3 text-amber-ink text-sm">Liste boş — test modunda hiçbir işletmede online ödeme görünmez.</p>
      )}
      <ul className="mb-3 divide-y divide-line">
        {list.map(({ id, name }) => (
          <li key={id} className="flex items-center gap-3 py-2">
            <span className="min-w-0 truncate">{name || 'Adı bilinmiyor'}</span>
            <span className="font-mono text-faint text-sm" title={id}>
              {id.slice(0, 8)}…
            </span>
            <Button
              look="quiet"
              size="sm"
              aria-label="Listeden çıkar"
              className="ml-auto"
              onClick={() => onChange(removeTestTenant(list, id))}
            >
              Çıkar
            </Button>
          </li>
        ))}
      </ul>
      <div className="grid items-start gap-4 cw-md:grid-cols-2">
        <SellerSearch list={list} onChange={onChange} />
        <IdField list={list} onChange={onChange} />
      </div>
    </Panel>
  )
}

interface AddingProps {
  list: TestTenant[]
  onChange: (list: TestTenant[]) => void
}

function SellerSearch({ list, onChange }: AddingProps) {
  const [typed, setTyped] = useState('')
  // Trimmed before the delay, so a space at either end doesn't start another search: "abc" and
  // "abc " give the same key.
  const search = useDebouncedValue(typed.trim(), PLATFORM_SEARCH.delayMs)
  // Runs for a non-blank term. While a new term loads, the hits of the previous one stay in place,
  // which is why the spinner below needs both a running request and no data.
  const { data, isError, isFetching } = useQuery({
    queryKey: ['admin-marketplace-test-tenant-picker', search],
    // Asks for the first ten hits and offers no paging; a longer term is the way to reach an
    // account further down.
    queryFn: () => marketplaceAdminApi.listAccounts({ page: 1, pageSize: 10, search }),
    meta: { shows: ['store'] },
    placeholderData: keepPreviousData,
    enabled: search !== '',
  })
  const add = (tenant: TestTenant) => {
    // The limit is checked here because a hit from the search doesn't go through
    // `testTenantAddError`, as a typed id does. At the limit the list stays as it is and a toast
    // says why.
    if (list.length >= MOST_TEST_TENANTS) toast.error(TOO_MANY_TEST_TENANTS)
    else onChange(mergeTestTenant(list, tenant))
  }
  return (
    <div>
      <FormField label="Satıcı hesabından seç (işletme / ünvan ara)">
        <TextInput
          type="search"
          maxLength={PLATFORM_SEARCH.maxLength}
          placeholder="En az 1 karakter yazın"
          value={typed}
          onChange={event => setTyped(event.target.value)}
          onKeyDown={onEnter()}
        />
      </FormField>
      {search !== '' && (
        <div className="mt-2 text-sm">
          {isError && <p className="text-red-ink">Hesaplar yüklenemedi.</p>}
          {!data && isFetching && <Spinner size="sm" />}
          {data?.items.length === 0 && <p className="text-faint">Sonuç yok.</p>}
          {data?.items.map(({ tenantName, account }) => {
            // Both ids are normalized, so the same GUID written differently still counts as listed
            // and its button stays disabled. The comparison uses the tenant's id, not the
            // account's, because tenants are what the list holds.
            const isListed = list.some(({ id }) => normalizeGuid(id) === normalizeGuid(account.tenantId))
            return (
              <div key={account.id} className="flex items-center gap-3 py-1">
                <span className="mr-auto min-w-0">
                  {tenantName || '-'}
                  <span className="block text-faint text-xs">
                    {[account.legalName, labelOrUnknown(ACCOUNT_STATUS_LABELS, account.status)]
                      .filter(Boolean)
                      .join(' · ')}
                  </span>
                </span>
                <Button
                  look="secondary"
                  size="sm"
                  disabled={isListed}
                  onClick={() => add({ id: account.tenantId, name: tenantName ?? '' })}
                >
                  {isListed ? 'Listede' : 'Ekle'}
                </Button>
              </div>
            )
          })}
        </div>
      )}
    </div>
  )
}

function IdField({ list, onChange }: AddingProps) {
  const [typed, setTyped] = useState('')
  const add = () => {
    // Gives the text of a fault, or nothing if the id may be added. On a fault the input keeps
    // what was typed, so it can be corrected.
    const fault = testTenantAddError(typed, list)
    if (fault) {
      toast.error(fault)
      return
    }
    // A typed id brings no name with it, so the row shows the "name unknown" text beside the first
    // eight characters of the id.
    onChange(mergeTestTenant(list, { id: typed, name: '' }))
    setTyped('')
  }
  return (
    <FormField
      label="ya da işletme kimliği (GUID) ile ekle"
      hint="Sunucu kaydederken kimliğin gerçek bir işletme olduğunu doğrular."
      action={
        <Button look="secondary" size="sm" icon={Plus} onClick={add}>
          Ekle
        </Button>
      }
    >
      <TextInput
        autoComplete="off"
        spellCheck={false}
        className="font-mono"
        placeholder="xxxxxxxx-xxxx-xxxx-xxxx-xxxxxxxxxxxx"
        value={typed}
        onChange={event => setTyped(event.target.value)}
        onKeyDown={onEnter(add)}
      />
    </FormField>
  )
}
