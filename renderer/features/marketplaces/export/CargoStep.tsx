/*
 * Asks for the carrier and the delivery time to use for a connection's products. The carriers are
 * loaded first, and the form is mounted with the finished list because its starting values depend
 * on it. This step sends nothing to the server: going on checks the input, puts the choice into
 * `exportCargoChoices` under the connection's id and tells the caller through `onKept`.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { toast } from 'react-hot-toast'
import { marketplaceApi } from '@/services/api/marketplace'
import type { MarketplaceOption } from '@/services/api/marketplaceExport'
import { Button } from '@/ui/Button'
import { FormField } from '@/ui/FormField'
import { LoadingState } from '@/ui/loading'
import { DialogActions } from '@/ui/Modal'
import { QueryView } from '@/ui/QueryView'
import { SelectInput } from '@/ui/SelectInput'
import { TextInput } from '@/ui/TextInput'
import { useUnsavedChanges } from '@/ui/unsavedChanges'
import { serverErrorText } from '@/utils/apiErrors'
import { exportCargoChoices, readCargoChoice, USUAL_DAYS } from './cargoChoices'
import type { StepProps } from './steps'

/** Chooses the carrier, one of the marketplace's own, and the delivery time. */
export function CargoStep(step: StepProps) {
  const { connectionId } = step
  const providers = useQuery({
    queryKey: ['marketplace', 'cargo-providers', connectionId],
    queryFn: () => marketplaceApi.getTrendyolCargoProviders(connectionId),
    meta: { shows: [] },
  })
  return (
    <QueryView
      query={providers}
      loading={<LoadingState message="Kargo firmaları yükleniyor…" />}
      errorText={serverErrorText(providers.error, 'Kargo firmaları yüklenemedi.')}
    >
      {list => <CargoForm providers={list} {...step} />}
    </QueryView>
  )
}

function CargoForm({ connectionId, providers, onGo, onKept }: StepProps & { providers: readonly MarketplaceOption[] }) {
  const kept = exportCargoChoices.get(connectionId)
  // A choice kept earlier wins, then comes the first carrier of the list, and with an empty list
  // the text is empty and the placeholder shows. Ids become text because the select compares text:
  // a kept id of 10 selects the option '10'.
  const firstCompanyId = String(kept?.cargoCompanyId ?? providers[0]?.id ?? '')
  const firstDays = String(kept?.deliveryDuration ?? USUAL_DAYS)
  // `useState` reads its starting value on the first render alone, so a carrier list that arrives
  // later doesn't overwrite what the user has chosen.
  const [companyId, setCompanyId] = useState(firstCompanyId)
  const [days, setDays] = useState(firstDays)
  // The comparison is with the values the form starts from, so leaving the suggested carrier and
  // days as they are doesn't count as a change.
  useUnsavedChanges(companyId !== firstCompanyId || days !== firstDays)
  const next = () => {
    // The result is either a usable choice or an object with a `refusal` text. A refusal is shown
    // as a message and ends the function, so nothing is kept and the user stays here. Otherwise
    // the choice is stored before `onKept` is called, so it is already in place when the caller
    // reacts.
    const choice = readCargoChoice(companyId, days)
    if ('refusal' in choice) return toast.error(choice.refusal)
    exportCargoChoices.set(connectionId, choice)
    onKept('export')
  }
  return (
    <>
      <p className="mb-4">Pazaryerine gönderilecek ürünler için kargo firması ve tahmini teslim süresini seçin.</p>
      <div className="grid max-w-2xl gap-4 cw-sm:grid-cols-2">
        <FormField label="Kargo Firması">
          <SelectInput
            placeholder="— Seçiniz —"
            options={providers.map(({ id, name }) => ({ value: String(id), label: name }))}
            value={companyId}
            onChange={event => setCompanyId(event.target.value)}
          />
        </FormField>
        <FormField label="Teslim Süresi (gün)" hint="Varsayılan 3 gün.">
          <TextInput type="number" min={1} step={1} value={days} onChange={event => setDays(event.target.value)} />
        </FormField>
      </div>
      <DialogActions>
        <Button look="secondary" className="mr-auto" onClick={() => onGo('brand')}>
          Geri
        </Button>
        <Button onClick={next}>İleri</Button>
      </DialogActions>
    </>
  )
}
