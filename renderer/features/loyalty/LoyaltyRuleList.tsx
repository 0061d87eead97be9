/*
 * Lists the rules with their state and results and, for those who may edit, lets them be switched,
 * edited or deleted. Switching on and deleting hand over the facts on the screen as seen, built by
 * factsAbout, so that a rule that has changed unnoticed isn't acted on at once. Editing is left to
 * the parent through onEdit.
 */
import { Pencil, Trash2 } from 'lucide-react'
import { useState } from 'react'
import toast from 'react-hot-toast'
import { type LoyaltyRule, loyaltyApi, loyaltyRulesQuery } from '@/services/api/loyalty'
import { findRecord } from '@/services/lists'
import { IconButton } from '@/ui/Button'
import { ConfirmWrite } from '@/ui/ConfirmWrite'
import { factsIn } from '@/ui/seenFacts'
import { ToggleSwitch } from '@/ui/ToggleSwitch'
import { ToneBadge } from '@/ui/ToneBadge'
import { useWrite } from '@/ui/useWrite'
import { formatInteger } from '@/utils/numbers'
import { loyaltyErrorMessage } from './errors'
import { loyaltyRuleToRequest } from './ruleForm'
import { loyaltyRuleDetails, loyaltyRuleSummary } from './ruleTexts'
import { triggerOf } from './triggers'

interface LoyaltyRuleListProps {
  rules: readonly LoyaltyRule[]
  /**
   * When false, the switch and both buttons are left out, not just disabled.
   */
  canEdit: boolean
  onEdit: (rule: LoyaltyRule) => void
}

/** The rule as it is now, without the points that it has already given out. */
function factsAbout(rules: readonly LoyaltyRule[], { id }: LoyaltyRule) {
  // Looked up by id because the rule passed in may be an older copy. A rule that is gone gives
  // undefined, which differs from the facts of one that was there.
  const now = rules.find(rule => rule.id === id)
  return now && loyaltyRuleToRequest(now, {})
}

export function LoyaltyRuleList({ rules, canEdit, onEdit }: LoyaltyRuleListProps) {
  // Keeps the whole rule and not just its id, so the dialog can still name it after it has left
  // the list.
  const [toDelete, setToDelete] = useState<LoyaltyRule | null>(null)
  // One write serves all rows, so every switch is disabled while one change is under way. The seen
  // facts matter only for switching on: for an active rule they are just false, so changed points
  // don't hold up switching it off.
  const toggle = useWrite({
    async send({ id, isActive }: LoyaltyRule) {
      // The server takes a rule whole, so it is read again first: sending the listed one could undo a colleague's
      // change.
      const stored = await findRecord(loyaltyApi.getRules(), rule => rule.id === id)
      // The new state is the opposite of what the user saw, not of what is stored. If a colleague
      // has already switched off a rule that is still listed as active, this sends false again;
      // negating the stored value would switch it back on.
      return loyaltyApi.updateRule(id, loyaltyRuleToRequest(stored, { isActive: !isActive }))
    },
    // Other points than those on the screen must not be given out.
    seen: factsIn(loyaltyRulesQuery(), (all, rule: LoyaltyRule) => !rule.isActive && factsAbout(all, rule)),
    changes: ['settings'],
    failed: 'Kural güncellenemedi.',
    errorText: loyaltyErrorMessage,
    // Here rule is the one passed to run, from before the change, so an active one has just been
    // switched off.
    onDone: (_, rule) => toast.success(rule.isActive ? 'Kural pasife alındı.' : 'Kural aktif edildi.'),
  })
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
              <IconButton icon={Trash2} label={`${rule.name} sil`} title="Sil" onClick={() => setToDelete(rule)} />
            </div>
          )}
        </li>
      ))}
      {toDelete && (
        <ConfirmWrite
          title="Kuralı Sil"
          message={`"${toDelete.name}" kuralı silinecek ve artık puan kazandırmayacak. Bu kuraldan kazanılmış puanlar ve geçmiş hareketler korunur.`}
          confirmText="Evet, Sil"
          send={() => loyaltyApi.deleteRule(toDelete.id)}
          seen={factsIn(loyaltyRulesQuery(), all => factsAbout(all, toDelete))}
          changes={['settings']}
          done="Kural silindi."
          failed="Kural silinemedi."
          errorText={loyaltyErrorMessage}
          closesOnFailure
          onClose={() => setToDelete(null)}
        />
      )}
    </ul>
  )
}

function RuleDescription({ rule }: { rule: LoyaltyRule }) {
  const details = loyaltyRuleDetails(rule)
  // With || an empty name from the server falls through as well, which ?? would let pass. The
  // label from the trigger list comes next, and a type that isn't known there gets the general
  // text.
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
