import { useQuery } from '@tanstack/react-query'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { customTemplateQuery } from './template/editor/customTemplateQuery'
import { TemplateEditor } from './template/editor/TemplateEditor'

export default function QrMenuCustomTemplatePage() {
  // The editor needs the stored settings: without them, a save would replace them with the defaults.
  return (
    <QueryView
      query={useQuery(customTemplateQuery())}
      loading={<PageLoader />}
      errorText="Özel şablon ayarları yüklenemedi"
    >
      {state => <TemplateEditor state={state} />}
    </QueryView>
  )
}
