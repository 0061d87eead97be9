/*
 * Shows how the server would draw a label from form values that aren't saved yet. The values are
 * held back until typing pauses and then become both the key and the body of a query. The answer
 * is drawn by its format: a PDF in a frame, a PNG as an image, printer languages as text.
 */
import { useQuery } from '@tanstack/react-query'
import { useMemo } from 'react'
import { cargoApi, type LabelPrintPayload, type LabelTemplateInput } from '@/services/api/cargo'
import { ErrorState } from '@/ui/ErrorState'
import { LoadingState } from '@/ui/loading'
import { useDebouncedValue } from '@/ui/useDebouncedValue'
import { useObjectUrl } from '@/ui/useObjectUrl'
import { serverErrorText } from '@/utils/apiErrors'
import { readableLabel, toLabelImageDataUrl, toLabelPdf } from './labelPayload'

/**
 * In milliseconds. Two letters typed 200 ms apart lead to one request for the final text, not two.
 */
const TYPING_PAUSE_MS = 500
const NAME = 'Etiket Önizleme'

/** The label as the server renders it from the values in the form. Nothing is stored. */
export function LabelTemplatePreview({ template }: { template: LabelTemplateInput & { id?: string } }) {
  const settled = useDebouncedValue(template, TYPING_PAUSE_MS)
  // Looks at the live values, not the settled ones, so clearing the name brings up the hint
  // without waiting for the pause.
  const hasName = template.name.trim() !== ''
  // `enabled` needs both names: just after the first letter the settled name is still blank, and
  // just after clearing it is still filled. With gcTime 0 an answer is dropped once its key is out
  // of use, so going back to earlier values asks the server again.
  const preview = useQuery({
    // With the values in the key, a late answer never shows for values that have changed since.
    queryKey: ['cargoLabelPreview', settled],
    queryFn: () => cargoApi.previewLabelTemplate(settled),
    meta: { shows: [] },
    enabled: hasName && settled.name.trim() !== '',
    staleTime: 0,
    gcTime: 0,
  })
  // The order of the cases matters. A disabled query without data stays pending, so the missing
  // name must be handled before the loading state. After a failed refetch a query can hold old
  // data beside its error, and here the error wins.
  return (
    <section aria-label="Canlı Önizleme" className="min-w-0 space-y-3">
      <h3 className="font-semibold">Canlı Önizleme</h3>
      {!hasName ? (
        <p className="py-12 text-center text-muted">Önizleme için şablon adını girin.</p>
      ) : preview.isError ? (
        <ErrorState
          variant="inline"
          message={serverErrorText(preview.error, 'Önizleme oluşturulamadı')}
          onRetry={() => preview.refetch()}
        />
      ) : preview.data ? (
        <Label label={preview.data} />
      ) : (
        <LoadingState message="Önizleme hazırlanıyor..." />
      )}
    </section>
  )
}

function Label({ label: { format, content } }: { label: LabelPrintPayload }) {
  switch (format) {
    case 'pdf-base64':
      return <PdfLabel content={content} />
    // Content that toLabelImageDataUrl refuses gives null. React then leaves `src` out, and the
    // alt text remains.
    case 'png-base64':
      return <img src={toLabelImageDataUrl(content) ?? undefined} alt={NAME} className="max-w-full bg-white" />
    case 'zpl':
      return <ThermalLabel text={content} />
    // ESC/POS arrives as base64 and needs readableLabel first, while ZPL is already text and is
    // shown as it came.
    case 'escpos-base64':
      return <ThermalLabel text={readableLabel(content)} />
    default:
      return null
  }
}

function PdfLabel({ content }: { content: string }) {
  // Memoised so that useObjectUrl gets the same value while the content is unchanged. A new one on
  // each render could give the frame a new address and reload it.
  const pdf = useMemo(() => toLabelPdf(content), [content])
  // Hooks must run in the same order on every render, so this one stands before the return for an
  // unreadable PDF. While there is no address yet, no frame is drawn.
  const address = useObjectUrl(pdf ?? undefined)
  if (!pdf) return <ErrorState variant="inline" message="Önizleme oluşturulamadı" />
  return address && <iframe title={NAME} src={address} className="h-[420px] w-full rounded-md border border-line" />
}

const ThermalLabel = ({ text }: { text: string }) => (
  <>
    <p className="text-faint text-sm">Termal yazıcı çıktısı — aşağıda önizleme metni gösterilmektedir.</p>
    <pre className="max-h-[400px] overflow-y-auto whitespace-pre-wrap rounded-md bg-sunken p-3 font-mono text-sm wrap-anywhere">
      {text}
    </pre>
  </>
)
