/*
 * Lets the logo of one business be uploaded, replaced or removed. The current logo comes from the
 * app build configuration, not from the tenant detail, so the panel runs that query itself. Each
 * upload or deletion ends by refreshing the 'businesses' subject, which brings the new `logoUrl`
 * back into the panel.
 */
import { useQuery, useQueryClient } from '@tanstack/react-query'
import { appBuildConfigQuery, tenantsApi } from '@/services/api/tenants'
import { refreshSubjects } from '@/services/subjects'
import { ImageUploadManager } from '@/ui/ImageUploadManager'
import { Panel } from '@/ui/Panel'
import { QueryView } from '@/ui/QueryView'

/**
 * 2,097,152 bytes. The helper text below names the same limit as "2 MB", so the two have to change
 * together.
 */
const MAX_BYTES = 2 * 1024 * 1024

export function TenantLogoPanel({ tenantId }: { tenantId: string }) {
  const queryClient = useQueryClient()
  // Passed to `finally`, which hands the outcome of the request on: the upload manager still
  // learns whether it succeeded or failed.
  const refresh = () => refreshSubjects(queryClient, ['businesses'])
  return (
    <Panel title="İşletme Logosu">
      <QueryView query={useQuery(appBuildConfigQuery(tenantId))} errorText="Logo bilgisi yüklenemedi.">
        {({ logoUrl }) => (
          <ImageUploadManager
            label="İşletme Logosu"
            helperText="İşletmenin logosunu buradan yükleyebilirsiniz (işletme sahibi de kendi Profil sayfasından yükleyebilir — aynı logo). Kiosk uygulaması bu logoyu kullanır. PNG, JPG veya WebP — en fazla 2 MB."
            currentObjectName={logoUrl}
            previewUrl={logoUrl}
            maxBytes={MAX_BYTES}
            // After a failure too: the server may have the logo although the answer got lost or the user cancelled.
            uploadFn={(file, onProgress, signal) =>
              tenantsApi.uploadLogo(tenantId, file, onProgress, signal).finally(refresh)
            }
            deleteFn={() => tenantsApi.deleteLogo(tenantId).finally(refresh)}
            uploadSuccessMessage="Logo yüklendi."
            deleteSuccessMessage="Logo kaldırıldı."
            deleteConfirmMessage="İşletme logosunu kaldırmak istediğinize emin misiniz?"
          />
        )}
      </QueryView>
    </Panel>
  )
}
