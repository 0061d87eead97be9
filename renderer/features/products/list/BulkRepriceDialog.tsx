/*
 * Collects the pricing rules and an optional target, asks for confirmation and then starts a run
 * over the products. Submitting the form only opens the question; confirming it calls reprice with
 * the form's values. From then on the run object controls the dialog: while it is running the
 * fields are locked and a stop button replaces the start button, and progress and failures appear
 * below the fields.
 */
import { useQuery } from '@tanstack/react-query'
import { useState } from 'react'
import { activeConnectionsQuery } from '@/services/api/marketplace'
import { Button } from '@/ui/Button'
import { Checkbox } from '@/ui/Checkbox'
import { ConfirmDialog } from '@/ui/ConfirmDialog'
import { ErrorState } from '@/ui/ErrorState'
import { FormField } from '@/ui/FormField'
import { GroupRunProgress } from '@/ui/GroupRunProgress'
import { CloseButton, DialogActions, Modal } from '@/ui/Modal'
import { MoneyInput } from '@/ui/MoneyInput'
import { SelectInput } from '@/ui/SelectInput'
import { useForm } from '@/ui/useForm'
import { validators } from '@/ui/validators'
import { USUAL_PRICING, useBulkReprice } from './useBulkReprice'

/**
 * Both rules carry the same message, so an empty field and a negative number are answered alike.
 */
const amount = (message: string) => [validators.required(message), validators.min(0, message)]

/** Works out new prices for all active products and sends them to the marketplaces. */
export function BulkRepriceDialog({ onClose }: { onClose: () => void }) {
  // The connections stay undefined until they are loaded, which keeps the start button disabled.
  // isLoadingError is true only if there is no data at all, so a failed refresh of a loaded list
  // shows no error.
  const { data: connections, isLoadingError, refetch } = useQuery(activeConnectionsQuery())
  const { run, reprice } = useBulkReprice()
  // True between a valid submit and the user's answer to the question.
  const [isAsking, setAsking] = useState(false)
  // These rules replace the browser's own checks, which noValidate turns off. The inputs allow a
  // minus sign so that a negative number reaches the rules and gets a message. Shipping has no
  // required rule and may be left empty.
  const form = useForm({
    initialValues: USUAL_PRICING,
    validationRules: {
      profitPercent: amount('Geçerli bir kar yüzdesi girin.'),
      vatRate: amount('Geçerli bir KDV oranı girin.'),
      shippingPerDesi: [validators.min(0, 'Geçerli bir kargo bedeli girin.')],
    },
    onSubmit: () => setAsking(true),
  })

  // By the formula in the text, a purchase price of 100 with 25% profit and 3 desi at 5 gives 100
  // × 1.25 + 15 = 140; VAT isn't part of it. Closing during a run stops the run instead of leaving
  // the dialog, so the user can still see how far it got. The target is offered only if there are
  // at least two connections, as one leaves nothing to choose.
  return (
    <Modal
      title="Tümünü Pazaryerine Aktar"
      size="xl"
      closesAtOnce={run.hasRun}
      dismissible={!run.hasRun}
      onClose={run.isRunning ? run.stop : onClose}
    >
      <form noValidate onSubmit={form.handleSubmit} className="space-y-4">
        <p className="text-muted">
          Tüm aktif ürünler için satış fiyatı yeniden hesaplanır ve pazaryerine gönderilir.
          <code className="mt-2 block rounded-md bg-sunken px-3 py-2 text-ink text-sm">
            Satış Fiyatı = Alış × (1 + Kar%/100) + (Desi × Kargo Bedeli)
          </code>
        </p>
        {isLoadingError && (
          <ErrorState variant="inline" message="Pazaryeri bağlantıları yüklenemedi" onRetry={() => refetch()} />
        )}
        <fieldset disabled={run.isRunning} className="grid gap-4 cw-xs:grid-cols-2">
          <FormField label="Kar Yüzdesi (%)" error={form.errors.profitPercent}>
            <MoneyInput allowsMinus placeholder="örn. 25" {...form.control('profitPercent')} />
          </FormField>
          <FormField label="KDV Oranı (%)" error={form.errors.vatRate}>
            <MoneyInput allowsMinus placeholder="örn. 20" {...form.control('vatRate')} />
          </FormField>
          <FormField
            label="Kargo Bedeli (desi başına ₺)"
            hint="Ürünün desi değeri yoksa kargo bedeli 0 olarak hesaplanır."
            error={form.errors.shippingPerDesi}
            className="col-span-full"
          >
            <MoneyInput
              allowsMinus
              placeholder="örn. 5 (1 desi = 5₺, 3 desi = 15₺)"
              {...form.control('shippingPerDesi')}
            />
          </FormField>
          <Checkbox
            className="col-span-full"
            checked={form.values.applyToExistingProducts}
            onChange={form.handleChange('applyToExistingProducts')}
            hint="Kapalı: fiyatlar yalnızca pazaryerine gönderilir, sistemdeki ürün fiyatları değişmez."
          >
            Bu değişiklikler sistemdeki mevcut ürünlere de uygulansın mı?
          </Checkbox>
          {connections && connections.length > 1 && (
            <FormField label="Hedef Pazaryeri" className="col-span-full">
              <SelectInput
                placeholder="Tüm aktif bağlantılar"
                options={connections.map(({ id, displayName, platform }) => ({
                  value: id,
                  label: displayName || String(platform),
                }))}
                {...form.field('connectionId')}
              />
            </FormField>
          )}
        </fieldset>
        <GroupRunProgress run={run} failuresTitle="Pazaryerinde başarısız" />
        <DialogActions>
          {run.isRunning ? (
            <Button look="danger" onClick={run.stop}>
              Durdur
            </Button>
          ) : (
            <>
              <CloseButton onClose={onClose} />
              {/* Until the list is loaded, no target can be chosen: the prices would go to all marketplaces. */}
              <Button type="submit" disabled={!connections}>
                Başlat
              </Button>
            </>
          )}
        </DialogActions>
      </form>
      <ConfirmDialog
        isOpen={isAsking}
        type="warning"
        title="Tümünü Pazaryerine Aktar"
        message="TÜM aktif ürünler yeniden fiyatlandırılıp pazaryerine gönderilecek. Bu işlem ürünlerin satış fiyatını ve KDV oranını değiştirir. Emin misiniz?"
        confirmText="Başlat"
        onConfirm={() => {
          // The question closes first, so that the progress in the dialog beneath is visible. The
          // result of reprice isn't awaited here; the run object reports it.
          setAsking(false)
          reprice(form.values)
        }}
        onClose={() => setAsking(false)}
      />
    </Modal>
  )
}
