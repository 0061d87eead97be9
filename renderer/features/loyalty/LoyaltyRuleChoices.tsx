/*
 * Renders the inputs that narrow down what a rule counts: a service, a product or product
 * category, or an online order channel. The form values come from the parent and edits go back
 * through onChange as partial changes, so no typed value is kept here. The service and product
 * lists are fetched, and the stored rule's names go along to withSelectedOption for a selection
 * that its list lacks.
 */
import { useQuery } from '@tanstack/react-query'
import { useProductChoice, withCode } from '@/features/products/useProductChoice'
import { type LoyaltyRule, loyaltyCategoryOptionsQuery } from '@/services/api/loyalty'
import { activeServicesQuery } from '@/services/api/salonServices'
import { LoyaltyOnlineChannelGroup, LoyaltyTriggerType } from '@/services/enums/loyalty'
import { ChoiceButtons } from '@/ui/ChoiceButtons'
import { FormField } from '@/ui/FormField'
import { Notice } from '@/ui/Notice'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { SelectInput } from '@/ui/SelectInput'
import { withSelectedOption } from '@/utils/lists'
import type { LoyaltyRuleFormValues } from './ruleForm'
import { ONLINE_CHANNEL_GROUPS, ONLINE_CUSTOMER_MATCH_HINT, PLATFORM_ORDERS_PRIVACY_NOTICE } from './triggers'

/** Fields for the services, products or orders that a rule counts. Each trigger has its own. */

export interface RuleChoiceProps {
  /** The stored rule, whose service and product may be missing from the lists. */
  rule: LoyaltyRule | null
  values: LoyaltyRuleFormValues
  /**
   * Takes only the fields that changed, so one input can't overwrite another's value with an older
   * one.
   */
  onChange: (changed: Partial<LoyaltyRuleFormValues>) => void
}

/**
 * The default covers a query without data yet: undefined gives an empty list instead of a failing
 * map.
 */
const toOptions = (records: readonly { id: string; name: string }[] = []) =>
  records.map(({ id, name }) => ({ value: id, label: name }))

export function ServiceField({ rule, values, onChange }: RuleChoiceProps) {
  const services = useQuery(activeServicesQuery())
  // The same choice means two things: for a streak it picks the appointments that take part in the
  // series, otherwise those that earn points. Only the hint differs.
  const isStreak = values.triggerType === LoyaltyTriggerType.AppointmentStreak
  return (
    <FormField
      label="Hizmet"
      hint={
        isStreak
          ? 'Seçilirse seriye yalnız bu hizmeti içeren randevular katılır.'
          : 'Seçilirse yalnız bu hizmeti içeren randevular puan kazandırır.'
      }
    >
      <SelectInput
        placeholder="Tüm hizmetler"
        options={withSelectedOption(toOptions(services.data), values.serviceId, rule?.serviceName)}
        value={values.serviceId}
        onChange={event => onChange({ serviceId: event.target.value })}
      />
    </FormField>
  )
}

/**
 * The const assertion keeps the values as literals, so the chosen one fits productFilterKind
 * instead of being a plain string.
 */
const PRODUCT_FILTERS = [
  { value: 'none', label: 'Tüm ürünler' },
  { value: 'product', label: 'Belirli ürün' },
  { value: 'category', label: 'Ürün kategorisi' },
] as const

/**
 * Choosing another kind changes only productFilterKind, so a product or category picked earlier
 * stays in the values. The stored product name is passed only while productId is still the rule's
 * own. After a change from one product to another it would put the old name on the new id.
 */
export function ProductFilterFields({ rule, values, error, onChange }: RuleChoiceProps & { error?: string }) {
  const { productFilterKind: kind, productId, productCategoryId } = values
  const products = useProductChoice(kind === 'product' ? productId : '', withCode)
  // Stays idle until the category kind is chosen, as the list has no use before that.
  const categories = useQuery({ ...loyaltyCategoryOptionsQuery(), enabled: kind === 'category' })
  return (
    <div className="space-y-3 cw-sm:col-span-2">
      <ChoiceButtons
        label="Hangi ürünler?"
        options={PRODUCT_FILTERS}
        value={kind}
        onChange={productFilterKind => onChange({ productFilterKind })}
      />
      {kind === 'product' && (
        <FormField label="Ürün" required error={error}>
          <SearchableSelect
            {...products.list}
            placeholder="Ürün seçin"
            emptyMessage="Ürün bulunamadı"
            options={withSelectedOption(
              products.options,
              productId,
              rule?.productId === productId ? rule.productName : null,
            )}
            onChange={chosen => onChange({ productId: chosen })}
          />
        </FormField>
      )}
      {kind === 'category' && (
        <FormField label="Kategori" required error={error}>
          <SelectInput
            placeholder="Kategori seçin"
            options={withSelectedOption(toOptions(categories.data), productCategoryId, rule?.productCategoryName)}
            value={productCategoryId}
            onChange={event => onChange({ productCategoryId: event.target.value })}
          />
        </FormField>
      )}
      <p className="text-faint text-xs">Puan yalnız eşleşen satırlar üzerinden hesaplanır.</p>
    </div>
  )
}

/**
 * Needs no stored rule because its options are a fixed list. A select hands back text, so "2" must
 * become the number 2 again: the strict comparisons that find the hint and show the platform
 * notice would fail on a string.
 */
export function OnlineChannelField({ values, onChange }: Omit<RuleChoiceProps, 'rule'>) {
  const { onlineChannelGroup: group } = values
  return (
    <div className="space-y-2 cw-sm:col-span-2">
      <FormField
        label="Sipariş kanalı"
        required
        hint={ONLINE_CHANNEL_GROUPS.find(({ value }) => value === group)?.hint}
      >
        <SelectInput
          options={ONLINE_CHANNEL_GROUPS.map(({ value, label }) => ({ value: String(value), label }))}
          value={group}
          onChange={event => onChange({ onlineChannelGroup: Number(event.target.value) })}
        />
      </FormField>
      {group === LoyaltyOnlineChannelGroup.Platform && <Notice tone="amber">{PLATFORM_ORDERS_PRIVACY_NOTICE}</Notice>}
      <p className="text-faint text-xs">{ONLINE_CUSTOMER_MATCH_HINT}</p>
    </div>
  )
}
