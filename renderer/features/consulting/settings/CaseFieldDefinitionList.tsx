/*
 * Describes the custom fields of one case type to PartList: which query to read, how a row looks,
 * what a deletion asks and sends, and which dialog edits a field. PartList does the fetching,
 * sorting and opening of dialogs, and hands the dialog its record, sort order and close callback.
 */
import { caseFieldDefinitionsApi, fieldDefinitionsQuery } from '@/services/api/consultingSetup'
import { CASE_FIELD_TYPE_LABELS } from '@/services/enums/consulting'
import { ToneBadge } from '@/ui/ToneBadge'
import { CaseFieldDefinitionModal } from './CaseFieldDefinitionModal'
import { PartList } from './PartList'

/**
 * A type name that comes with the field wins over the local label table. A field without isActive
 * counts as active, since the grey badge needs an explicit false.
 */
export const CaseFieldDefinitionList = ({ caseTypeId }: { caseTypeId: string }) => (
  <PartList
    title="Dinamik Alanlar"
    note="Bu tipe özel veri alanları (Pasaport No, Okul, Intake dönemi…) — dosya detayında girilir"
    addLabel="Alan Ekle"
    empty="Dinamik alan tanımlı değil"
    query={fieldDefinitionsQuery(caseTypeId)}
    row={({ label, fieldType, fieldTypeName, fieldKey, options, isRequired, isActive, helpText }) => (
      <div className="min-w-0">
        <p className="flex flex-wrap items-center gap-2 font-medium">
          {label}
          <ToneBadge tone="blue">{fieldTypeName || CASE_FIELD_TYPE_LABELS[fieldType]}</ToneBadge>
          {isRequired && <ToneBadge tone="red">Zorunlu</ToneBadge>}
          {isActive === false && <ToneBadge tone="gray">Pasif</ToneBadge>}
        </p>
        <p className="text-faint text-sm wrap-anywhere">
          <code>{fieldKey}</code>
          {options && options.length > 0 && ` • Seçenekler: ${options.join(', ')}`}
        </p>
        {helpText && <p className="text-muted text-sm">{helpText}</p>}
      </div>
    )}
    deletion={({ id, label }) => ({
      title: 'Alanı Sil',
      message: `"${label}" alanını silmek istediğinize emin misiniz? Dosyalardaki değerleri de kaybolur.`,
      done: 'Alan silindi',
      failed: 'Alan silinemedi',
      // Must stay a function: a direct call would send the request as soon as this description is
      // built, before anyone confirms.
      send: () => caseFieldDefinitionsApi.delete(id),
    })}
    editTitle="Alanı Düzenle"
    form={props => <CaseFieldDefinitionModal caseTypeId={caseTypeId} {...props} />}
  />
)
