import { useQuery } from '@tanstack/react-query'
import { PageLoader } from '@/ui/loading'
import { QueryView } from '@/ui/QueryView'
import { customTemplateQuery } from './template/editor/customTemplateQuery'
import { TemplateEditor } from './template/editor/TemplateEditor'

export default function QrMenuCustomTemplatePage() {
  // Without what is stored there is nothing to edit: saving would put the defaults in its place.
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
