/*
 * Describes the events that can earn loyalty points and what each allows, as data for the editor,
 * the checks and the texts. TRIGGERS is the central table: triggerOf finds an entry, and
 * allowedCalculationModes reads the permitted modes from the keys of its modeHints.
 * loyaltyRuleFieldVisibility decides separately which extra fields matter, the amount step by the
 * mode and the others by the trigger. A new trigger therefore needs an entry in the table and, if
 * it has fields of its own, a condition in that function. The rest is wording for online orders.
 */
import { LoyaltyCalculationMode, LoyaltyOnlineChannelGroup, LoyaltyTriggerType } from '@/services/enums/loyalty'

/**
 * Short names for use as computed keys in modeHints. Object keys are strings, so
 * allowedCalculationModes turns them back into numbers; without that step, comparing them with a
 * rule's numeric mode would never match.
 */
const { FixedPerEvent, PerUnit, PerAmount } = LoyaltyCalculationMode

/**
 * The keys of modeHints do double duty: they hold the explanations and also define which modes are
 * allowed. Adding a key therefore offers a mode, and removing one makes withTriggerType replace it
 * when a rule moves to that trigger. Object.keys returns whole-number keys in ascending order, not
 * in the order written, so the default is the allowed mode with the lowest enum number. Reordering
 * the lines of an entry doesn't change it. An empty perEvent suits a trigger whose summary is
 * worded elsewhere, as with the streak.
 */
interface Trigger {
  type: LoyaltyTriggerType
  label: string
  hint: string
  minAmountHint: string
  /** Start of the text about a fixed award: "Randevu başına 10 puan". */
  perEvent: string
  /** Calculation modes that this trigger allows, each with its explanation. The first one is the default. */
  modeHints: Partial<Record<LoyaltyCalculationMode, string>>
}

/** The events that earn points. */
export const TRIGGERS: readonly Trigger[] = [
  {
    type: LoyaltyTriggerType.AppointmentCompleted,
    label: 'Randevu tamamlandığında',
    hint: 'Randevu "Tamamlandı" olduğunda puan yazılır. Tutar = tahsil edilen tutar.',
    minAmountHint: 'Tahsil edilen tutar bunun altındaysa puan yazılmaz. Boş = sınır yok.',
    perEvent: 'Randevu başına',
    modeHints: {
      [FixedPerEvent]: 'Her tamamlanan randevu için sabit puan.',
      [PerAmount]: 'Tahsil edilen tutardaki her "tutar adımı" için puan (küsurat yuvarlanmaz, aşağı atılır).',
    },
  },
  {
    type: LoyaltyTriggerType.ProductSale,
    label: 'Ürün satışında',
    hint: 'Restoran dışı kasa / POS satışı müşteriyle ödenip tamamen kapandığında puan yazılır. Kısmi ödeme puan yazmaz. İşletme restoran modundayken Hızlı Satış "Restoran siparişi" sayılır.',
    minAmountHint: 'Eşleşen satırların toplamı bunun altındaysa puan yazılmaz. Boş = sınır yok.',
    perEvent: 'Satış başına',
    modeHints: {
      [FixedPerEvent]: 'Her ödenip kapanan satış fişi için sabit puan.',
      [PerUnit]: 'Eşleşen satırlardaki ürün adedi × puan.',
      [PerAmount]: 'Eşleşen satırların toplam tutarındaki her "tutar adımı" için puan.',
    },
  },
  {
    type: LoyaltyTriggerType.RestaurantOrder,
    label: 'Restoran siparişinde',
    hint: 'Masa / adisyon siparişi müşteriyle ödenip tamamen kapandığında puan yazılır. Masadaki QR koddan giriş yapılmadan verilip masa adisyonuna eklenen siparişler de bu kurala girer. İşletme restoran modundayken (Restoran / Hızlı Restoran ya da restorana kilitli uygulama) Hızlı Satış ve kasada ödenen masasız satışlar da bu kurala girer. Kısmi ödeme puan yazmaz. QR Menü hesabıyla, Dulmaro ya da platformdan verilen siparişler bu kurala değil "Paket / online siparişte" kuralına girer.',
    minAmountHint: 'Müşterinin satırlarının toplamı bunun altındaysa puan yazılmaz. Boş = sınır yok.',
    perEvent: 'Sipariş başına',
    modeHints: {
      [FixedPerEvent]: 'Her ödenip kapanan restoran siparişi için sabit puan.',
      [PerUnit]: 'Siparişteki ürün adedi × puan.',
      [PerAmount]: 'Müşterinin satırlarının toplam tutarındaki her "tutar adımı" için puan.',
    },
  },
  {
    type: LoyaltyTriggerType.OnlineOrder,
    label: 'Paket / online siparişte',
    hint: 'QR Menü (müşteri hesabıyla verilen paket, gel-al ve masa siparişleri), Dulmaro ya da platform (Trendyol Yemek, Yemeksepeti, Getir, Migros Yemek) siparişi ödenip kapandığında (Teslim Edildi) puan yazılır; sipariş iptal / iade edilirse puan geri alınır.',
    minAmountHint: 'Siparişin satır toplamı bunun altındaysa puan yazılmaz. Boş = sınır yok.',
    perEvent: 'Online sipariş başına',
    modeHints: {
      [FixedPerEvent]: 'Her ödenip kapanan paket / online sipariş için sabit puan.',
      [PerUnit]: 'Siparişteki ürün adedi × puan.',
      [PerAmount]: 'Müşterinin satırlarının toplam tutarındaki her "tutar adımı" için puan.',
    },
  },
  {
    type: LoyaltyTriggerType.AppointmentStreak,
    label: 'Ardışık randevu serisinde',
    hint: 'Müşteri arka arkaya belirlenen sayıda randevuyu tamamladığında bonus yazılır. Program açık ve kural aktifken tamamlanan randevular sayılır; bekleyen randevular seriyi bozmaz, yalnız iptal / gelmedi bozar.',
    minAmountHint: 'Bu tutarın altındaki randevu seriyi ne sayar ne bozar. Boş = sınır yok.',
    perEvent: '',
    modeHints: { [FixedPerEvent]: 'Seri her tamamlandığında sabit puan (sayaç aşılsa da tek ödül).' },
  },
]

/**
 * Gives undefined for a type that the table doesn't list, for instance one stored by a newer
 * server. Callers must allow for that: allowedCalculationModes then offers FixedPerEvent alone,
 * and loyaltyRuleSummary shows the points without an introduction.
 */
export const triggerOf = (type: LoyaltyTriggerType) => TRIGGERS.find(trigger => trigger.type === type)

/** The usual mode first. */
export const allowedCalculationModes = (type: LoyaltyTriggerType): LoyaltyCalculationMode[] =>
  Object.keys(triggerOf(type)?.modeHints ?? { [FixedPerEvent]: '' }).map(Number)

/** Fields that the trigger and mode of a rule use. All others are neither shown, checked nor sent. */
export const loyaltyRuleFieldVisibility = (type: LoyaltyTriggerType, mode: LoyaltyCalculationMode) => ({
  amountStep: mode === PerAmount,
  streakCount: type === LoyaltyTriggerType.AppointmentStreak,
  service: type === LoyaltyTriggerType.AppointmentCompleted || type === LoyaltyTriggerType.AppointmentStreak,
  productFilter: type === LoyaltyTriggerType.ProductSale,
  onlineChannel: type === LoyaltyTriggerType.OnlineOrder,
})

/** Which online orders a rule counts, the recommended choice first. */
export const ONLINE_CHANNEL_GROUPS = [
  {
    value: LoyaltyOnlineChannelGroup.OwnChannels,
    label: 'QR Menü + Dulmaro',
    hint: 'İşletmenizin kendi kanalları: QR menünüzden müşteri hesabıyla ve Dulmaro üzerinden verilen siparişler (önerilen).',
  },
  {
    value: LoyaltyOnlineChannelGroup.QrMenu,
    label: 'QR Menü',
    hint: 'QR menünüzden müşteri hesabıyla verilen paket, gel-al ve masa siparişleri. Giriş yapılmadan verilip masa adisyonuna eklenen siparişler "Restoran siparişinde" kuralına girer.',
  },
  {
    value: LoyaltyOnlineChannelGroup.Dulmaro,
    label: 'Dulmaro',
    hint: 'Dulmaro üzerinden verilen siparişler.',
  },
  {
    value: LoyaltyOnlineChannelGroup.Platform,
    label: 'Platform siparişleri',
    hint: 'Trendyol Yemek, Yemeksepeti, Getir ve Migros Yemek entegrasyonundan gelen siparişler.',
  },
]

/**
 * Tells the business that platform orders are matched to its customer cards by phone number, and
 * that it answers for this use of the data. The text makes statements about how matching works, so
 * it has to change whenever that does.
 */
export const PLATFORM_ORDERS_PRIVACY_NOTICE =
  'KVKK bilgilendirmesi: Platform siparişlerinde puan, platformun teslimat için paylaştığı telefon numarasının müşteri kartlarınızdaki kayıtla eşleştirilmesiyle yazılır. Bu eşleştirmede veri sorumlusu işletmenizdir; müşterilerinizi aydınlatma metninizle bilgilendirdiğinizden ve bu işleme için hukuki dayanağınız olduğundan emin olun. Platform müşterileri müşteri listenize eklenmez.'

/**
 * Explains why an online order may earn nothing: the customer must match exactly one record, and
 * masked, call centre or shared numbers don't count. This is wording only; no matching is done
 * here. It also repeats from the notice above that platform customers aren't added to the customer
 * list, so the two texts must agree.
 */
export const ONLINE_CUSTOMER_MATCH_HINT =
  "Puan, siparişi veren müşteri kartınızdaki TEK kayıtla güvenle eşleşirse yazılır: QR Menü / Dulmaro'da müşterinin doğrulanmış telefonu ya da hesabı; platform siparişlerinde gerçek (maskeli olmayan) telefon numarası. Maskeli, 0850 / çağrı merkezi ya da birden çok müşterinin kullandığı numaralara puan yazılmaz; platform müşterileri müşteri listenize eklenmez."
