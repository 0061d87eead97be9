/*
 * Shows the programme's switch, notes and rules, or the editor of one rule in their place. The
 * parent holds the choice in edited: the add button sends 'new', a row's edit button sends its
 * rule, and closing the editor sends null, which brings the list back. Settings and rules are
 * separate queries, each with its own loading and error view.
 */
import { useQuery } from '@tanstack/react-query'
import { Info, Plus } from 'lucide-react'
import toast from 'react-hot-toast'
import {
  type LoyaltyRule,
  type LoyaltySettings,
  loyaltyApi,
  loyaltyRulesQuery,
  loyaltySettingsQuery,
} from '@/services/api/loyalty'
import { Button } from '@/ui/Button'
import { EditedInPlace } from '@/ui/EditedRecord'
import { Notice } from '@/ui/Notice'
import { QueryView } from '@/ui/QueryView'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { recordIn } from '@/ui/useFreshRecord'
import { useWrite } from '@/ui/useWrite'
import { loyaltyErrorMessage } from './errors'
import { LoyaltyRuleEditor } from './LoyaltyRuleEditor'
import { LoyaltyRuleList } from './LoyaltyRuleList'

/**
 * Shared by the settings, the rule list and the single rule being edited.
 */
const LOAD_ERROR = 'Sadakat programı ayarları yüklenemedi.'

/**
 * Null stands for the list, 'new' for an empty editor, and a rule for the editor of that rule.
 */
export type EditedRule = LoyaltyRule | 'new' | null

interface LoyaltySettingsPanelProps {
  /**
   * When false, the programme switch is disabled, the add button and the rows' controls are
   * missing, and a notice tells why.
   */
  canEdit: boolean
  edited: EditedRule
  onEdit: (rule: EditedRule) => void
}

/** The loyalty programme and its rules, or one rule while it is edited. */
export function LoyaltySettingsPanel({ canEdit, edited, onEdit }: LoyaltySettingsPanelProps) {
  // Both queries stand above the early returns because React needs the same hooks in the same
  // order on each render, also while the editor is shown.
  const settings = useQuery(loyaltySettingsQuery())
  const rules = useQuery(loyaltyRulesQuery())
  // Leaves the editor only; the dialog around it stays open.
  const close = () => onEdit(null)
  // Has to come before the next check: 'new' is truthy too and has no id to look up.
  if (edited === 'new') return <LoyaltyRuleEditor rule={null} onClose={close} />
  // Only the id of the clicked rule is used. The editor gets the record that the query delivers,
  // since the clicked copy may be out of date.
  if (edited)
    return (
      <EditedInPlace query={recordIn(loyaltyRulesQuery(), edited.id)} errorText={LOAD_ERROR}>
        {rule => <LoyaltyRuleEditor rule={rule} onClose={close} />}
      </EditedInPlace>
    )
  // The rules are nested in the settings view, so nothing below appears until the settings have
  // loaded. If only the rules fail, the programme can still be switched.
  return (
    <QueryView query={settings} errorText={LOAD_ERROR}>
      {programme => (
        <div className="space-y-5">
          {!canEdit && (
            <Notice tone="amber">Sadakat programını ve kurallarını yalnız işletme sahibi değiştirebilir.</Notice>
          )}
          <ProgrammeSwitch programme={programme} canEdit={canEdit} />
          <ProgrammeNotes />
          <header className="flex items-center justify-between gap-3">
            <h3 className="font-semibold text-lg">Puan Kazanma Kuralları</h3>
            {canEdit && (
              <Button icon={Plus} onClick={() => onEdit('new')}>
                Yeni Kural
              </Button>
            )}
          </header>
          <QueryView
            query={rules}
            errorText={LOAD_ERROR}
            empty={
              <p className="py-6 text-center text-muted">
                Henüz kural yok. Ör. "Randevu başına 10 puan" ya da "Her 100 TL'ye 5 puan" gibi bir kural ekleyin.
              </p>
            }
          >
            {stored => <LoyaltyRuleList rules={stored} canEdit={canEdit} onEdit={onEdit} />}
          </QueryView>
        </div>
      )}
    </QueryView>
  )
}

/**
 * Fixed text. Nothing here enforces what it promises, so it must be kept in step with how points
 * are really given and taken back.
 */
const ProgrammeNotes = () => (
  <Notice tone="blue" className="flex gap-3">
    <Info size={18} aria-hidden className="shrink-0" />
    <div className="space-y-1">
      <p>
        Kurallar geriye dönük değildir: yalnız kural oluşturulduktan sonraki olaylara puan yazılır. Aynı olay aynı
        kuraldan iki kez puan kazandırmaz.
      </p>
      <p>
        Fiş iptal / iadesinde ve kurye siparişi iptalinde kazanılan puan otomatik geri alınır (bakiye eksiye düşebilir).
        Puanlar müşteri detayındaki "Sadakat" sekmesinden hediye / ödül olarak kullanılır.
      </p>
    </div>
  </Notice>
)

/**
 * Keeps no state of its own: the switch shows the stored value and moves once the settings arrive
 * with the new one.
 */
function ProgrammeSwitch({ programme, canEdit }: { programme: LoyaltySettings; canEdit: boolean }) {
  const { isEnabled } = programme
  const change = useWrite({
    send: loyaltyApi.updateSettings,
    changes: ['settings'],
    failed: 'Program durumu kaydedilemedi.',
    errorText: loyaltyErrorMessage,
    // The second argument is the value that was sent, so it already tells the new state. In the
    // rule list it is the rule from before the change.
    onDone: (_, isOn) => toast.success(isOn ? 'Sadakat programı açıldı.' : 'Sadakat programı kapatıldı.'),
  })
  return (
    <div className="flex items-center gap-4">
      <div className="mr-auto">
        <h3 className="font-semibold">Sadakat programı</h3>
        <p className="text-muted text-sm">
          {isEnabled
            ? 'Açık - aktif kurallara göre müşterilere puan yazılıyor.'
            : 'Kapalı - hiçbir kural puan yazmaz; puan kullanımı ve düzeltme de kapalıdır.'}
        </p>
      </div>
      <ToggleSwitch
        label="Sadakat programı"
        value={isEnabled}
        disabled={!canEdit || change.isPending}
        onToggle={() => change.run(!isEnabled)}
      />
    </div>
  )
}
