/*
 * Shows the loyalty programme's switch and its earning rules, and swaps the whole panel for the
 * rule editor while one is open. The settings and the rules come from separate queries, so the
 * rules can fail or be empty while the switch stays usable. Writes from the switches and the
 * delete dialog name the same loyalty queries to refresh, and the screen draws its state from
 * those queries, not from local copies. Without the right to edit, the switch is disabled and the
 * rule actions are hidden.
 */
import { useQuery } from '@tanstack/react-query'
import { Info, Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import {
  LOYALTY_QUERIES,
  type LoyaltyRule,
  type LoyaltySettings,
  loyaltyApi,
  loyaltyRulesQuery,
  loyaltySettingsQuery,
} from '@/services/api/loyalty'
import { Button, IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { QueryView } from '@/ui/QueryView'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { formatInteger } from '@/utils/numbers'
import { loyaltyErrorMessage } from './errors'
import { LoyaltyRuleEditor } from './LoyaltyRuleEditor'
import { loyaltyRuleToRequest } from './ruleForm'
import { loyaltyRuleDetails, loyaltyRuleSummary } from './ruleTexts'
import { triggerOf } from './triggers'

const LOAD_ERROR = 'Sadakat programı ayarları yüklenemedi.'

/** The programme and its rules, or one rule while it is edited. */
export function LoyaltySettingsPanel({ canEdit }: { canEdit: boolean }) {
  const settings = useQuery(loyaltySettingsQuery())
  const rules = useQuery(loyaltyRulesQuery())
  // Null shows the panel, 'new' opens an empty editor and a rule opens that rule for editing.
  const [edited, setEdited] = useState<LoyaltyRule | 'new' | null>(null)
  // Comes after all hooks, because React needs the same hooks in the same order on each render.
  // The queries therefore stay mounted behind the editor.
  if (edited) return <LoyaltyRuleEditor rule={edited === 'new' ? null : edited} onClose={() => setEdited(null)} />
  return (
    <QueryView query={settings} errorText={LOAD_ERROR}>
      {programme => (
        <div className="space-y-5">
          {!canEdit && (
            <p className="rounded-md bg-amber-soft px-4 py-2 text-amber-ink">
              Sadakat programını ve kurallarını yalnız işletme sahibi değiştirebilir.
            </p>
          )}
          <ProgrammeSwitch programme={programme} canEdit={canEdit} />
          <ProgrammeNotes />
          <header className="flex items-center justify-between gap-3">
            <h3 className="font-semibold text-lg">Puan Kazanma Kuralları</h3>
            {canEdit && (
              <Button icon={Plus} onClick={() => setEdited('new')}>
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
            {stored => <RuleList rules={stored} canEdit={canEdit} onEdit={setEdited} />}
          </QueryView>
        </div>
      )}
    </QueryView>
  )
}

const ProgrammeNotes = () => (
  <div className="flex gap-3 rounded-md bg-blue-soft px-4 py-3 text-blue-ink text-sm">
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
  </div>
)

/**
 * The switch shows the stored value, not the one just pressed, and it is disabled while a write
 * runs, so a second press can't send another change meanwhile.
 */
function ProgrammeSwitch({ programme, canEdit }: { programme: LoyaltySettings; canEdit: boolean }) {
  const { isEnabled } = programme
  const change = useWrite({
    send: loyaltyApi.updateSettings,
    refreshes: LOYALTY_QUERIES,
    failed: 'Program durumu kaydedilemedi.',
    errorText: loyaltyErrorMessage,
    // The second argument is the value given to run, so the message names the new state:
    // run(false) reports that the programme was closed.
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

interface RuleListProps {
  /**
   * Drawn in the order given: nothing here sorts the rules.
   */
  rules: readonly LoyaltyRule[]
  canEdit: boolean
  onEdit: (rule: LoyaltyRule) => void
}

function RuleList({ rules, canEdit, onEdit }: RuleListProps) {
  // The rule whose deletion awaits confirmation. The dialog exists only while this is set, and
  // closing it sets null again.
  const [doomed, setDoomed] = useState<LoyaltyRule | null>(null)
  // One write is shared by all rows, so while one rule is being saved the switches of all the
  // others are disabled too.
  const toggle = useWrite({
    // Sends the whole rule as a request with only isActive flipped, so whatever
    // loyaltyRuleToRequest leaves out would be missing from an update made by a mere toggle.
    send: (rule: LoyaltyRule) =>
      loyaltyApi.updateRule(rule.id, loyaltyRuleToRequest(rule, { isActive: !rule.isActive })),
    refreshes: LOYALTY_QUERIES,
    failed: 'Kural güncellenemedi.',
    errorText: loyaltyErrorMessage,
    // Here rule is the row as it was when the switch was pressed. If its isActive is true, the
    // write has just turned it off, so the messages look reversed but fit.
    onDone: (_, rule) => toast.success(rule.isActive ? 'Kural pasife alındı.' : 'Kural aktif edildi.'),
  })
  // The dialog is rendered once after the rows, not once per row. It also closes when the deletion
  // fails, so trying again starts from the row's bin button.
  return (
    <ul className="space-y-3">
      {rules.map(rule => (
        <li
          key={rule.id}
          className={`flex items-start gap-3 rounded-md border border-line p-4 ${rule.isActive ? '' : 'bg-sunken'}`}
        >
          <RuleDescription rule={rule} />
          {canEdit && (
            <div className="flex shrink-0 items-center gap-1">
              <ToggleSwitch
                label={`${rule.name} aktif`}
                value={rule.isActive}
                disabled={toggle.isPending}
                onToggle={() => toggle.run(rule)}
              />
              <IconButton icon={Pencil} label={`${rule.name} düzenle`} title="Düzenle" onClick={() => onEdit(rule)} />
              <IconButton icon={Trash2} label={`${rule.name} sil`} title="Sil" onClick={() => setDoomed(rule)} />
            </div>
          )}
        </li>
      ))}
      {doomed && (
        <ConfirmWrite
          title="Kuralı Sil"
          message={`"${doomed.name}" kuralı silinecek ve artık puan kazandırmayacak. Bu kuraldan kazanılmış puanlar ve geçmiş hareketler korunur.`}
          confirmText="Evet, Sil"
          send={() => loyaltyApi.deleteRule(doomed.id)}
          refreshes={LOYALTY_QUERIES}
          done="Kural silindi."
          failed="Kural silinemedi."
          errorText={loyaltyErrorMessage}
          closesOnFailure
          onClose={() => setDoomed(null)}
        />
      )}
    </ul>
  )
}

/**
 * Inactive rules keep their award history on show. A rule that has awarded nothing gets its own
 * sentence instead of zeros.
 */
function RuleDescription({ rule }: { rule: LoyaltyRule }) {
  const details = loyaltyRuleDetails(rule)
  // The name that came with the rule wins. If it is missing or empty, the label is looked up by
  // trigger type, and a type without an entry there is shown as unknown.
  const trigger = rule.triggerTypeName || (triggerOf(rule.triggerType)?.label ?? 'Bilinmeyen tetikleyici')
  return (
    <div className="min-w-0 flex-1 space-y-1 wrap-anywhere">
      <p className="flex flex-wrap items-center gap-2">
        <span className="font-medium">{rule.name}</span>
        <ToneBadge tone={rule.isActive ? 'green' : 'gray'}>{rule.isActive ? 'Aktif' : 'Pasif'}</ToneBadge>
      </p>
      <p>
        {loyaltyRuleSummary(rule)} · {trigger}
      </p>
      {details.length > 0 && <p className="text-muted text-sm">{details.join(' · ')}</p>}
      <p className="text-faint text-sm">
        {rule.awardCount > 0
          ? `${formatInteger(rule.awardCount)} kez puan kazandırdı (toplam ${formatInteger(rule.pointsAwarded)} puan)`
          : 'Henüz puan kazandırmadı'}
      </p>
    </div>
  )
}
