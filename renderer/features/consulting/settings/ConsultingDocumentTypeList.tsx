/*
 * Supplies PartList with what is particular to the document types of one case type: the query, the
 * row with its badges, the deletion text and request, and the dialog. Loading, order and dialog
 * state stay in PartList, which calls these functions with a single document type at a time.
 */
import { consultingDocumentTypesApi, documentTypesQuery } from '@/services/api/consultingSetup'
import { ToneBadge } from '@/ui/ToneBadge'
import { ConsultingDocumentTypeModal } from './ConsultingDocumentTypeModal'
import { PartList } from './PartList'

/**
 * Badges for required and expiring types appear on any truthy flag, but the inactive one asks for
 * an explicit false, so a record without isActive is not marked.
 */
export const ConsultingDocumentTypeList = ({ caseTypeId }: { caseTypeId: string }) => (
  <PartList
    title="Evrak Tipleri (Checklist Şablonu)"
    note={'Yeni dosya açıldığında bu liste "Eksik" durumuyla checklist olarak kopyalanır'}
    addLabel="Evrak Tipi Ekle"
    empty="Evrak tipi tanımlı değil"
    query={documentTypesQuery(caseTypeId)}
    row={({ name, description, isRequired, hasExpiry, isActive }) => (
      <div className="min-w-0">
        <p className="flex flex-wrap items-center gap-2 font-medium">
          {name}
          {isRequired && <ToneBadge tone="red">Zorunlu</ToneBadge>}
          {hasExpiry && <ToneBadge tone="amber">Süreli</ToneBadge>}
          {isActive === false && <ToneBadge tone="gray">Pasif</ToneBadge>}
        </p>
        {description && <p className="text-muted text-sm wrap-anywhere">{description}</p>}
      </div>
    )}
    deletion={({ id, name }) => ({
      title: 'Evrak Tipini Sil',
      message: `"${name}" evrak tipini silmek istediğinize emin misiniz? Mevcut dosyalardaki evraklar etkilenmez.`,
      done: 'Evrak tipi silindi',
      failed: 'Evrak tipi silinemedi',
      // Wrapped in a function so that describing the deletion, which happens before the
      // confirmation, does not already carry it out.
      send: () => consultingDocumentTypesApi.delete(id),
    })}
    editTitle="Evrak Tipini Düzenle"
    form={props => <ConsultingDocumentTypeModal caseTypeId={caseTypeId} {...props} />}
  />
)
