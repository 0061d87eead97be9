/*
 * Shows the notes of a business page by page, with chips to narrow them by type. The chosen type
 * and the list come from the parent, as do the handlers for editing and resolving, so the tab
 * keeps no state.
 */
import type { TenantNote } from '@/services/api/callCenter'
import { CALL_NOTE_TYPE_LABELS, type CallNoteType } from '@/services/enums/calls'
import { toNumericOptions } from '@/services/enums/options'
import { FilterChips } from '@/ui/FilterChips'
import { CompactPager } from '@/ui/Pagination'
import { QueryView } from '@/ui/QueryView'
import { NoteEntry } from '../notes/NoteEntry'
import type { CardList } from './useCardList'

interface NotesTabProps {
  list: CardList<TenantNote>
  /**
   * Null means all types and matches the first chip.
   */
  type: CallNoteType | null
  onTypeChange: (type: CallNoteType | null) => void
  isSystemAdmin: boolean
  onEdit: (note: TenantNote) => void
  onResolve: (note: TenantNote) => void
}

/**
 * "Hepsi" is added by hand, because the label table has entries for real types only.
 */
const TYPES = [{ value: null, label: 'Hepsi' }, ...toNumericOptions(CALL_NOTE_TYPE_LABELS)]

/**
 * The chips stand outside QueryView, so a type without notes shows "Not yok." and the user can
 * still switch to another one.
 */
export const NotesTab = ({ list, type, onTypeChange, isSystemAdmin, onEdit, onResolve }: NotesTabProps) => (
  <>
    <FilterChips<CallNoteType | null> label="Tür" options={TYPES} value={type} onChange={onTypeChange} />
    <div className="mt-4">
      <QueryView query={list.query} empty="Not yok.">
        {({ items }) => (
          <ul className="space-y-3">
            {items.map(note => (
              <NoteEntry
                key={note.id}
                note={note}
                isSystemAdmin={isSystemAdmin}
                resolveLabel="Çözüldü"
                deleteQuestion="Bu not silinecek (geri alınamaz görünümden kaldırılır). Emin misiniz?"
                onEdit={() => onEdit(note)}
                onResolve={() => onResolve(note)}
              />
            ))}
          </ul>
        )}
      </QueryView>
    </div>
    <CompactPager {...list.pager} />
  </>
)
