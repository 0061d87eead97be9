/**
 * Turns the risk flags of an item into Turkish labels and supplies the built-in checklist of
 * prohibited goods. Both come from one table of groups, so a group added there appears in the
 * checklist and is recognised in flags at once. A flag is first normalised by `keywordOf`, then
 * looked up in a map from keyword to label. A flag that matches no keyword is shown in its own
 * spelling, so a new kind of flag from the server stays visible.
 */
interface RiskGroup {
  key: string
  /** Names of this group in the server's risk flags. */
  keywords: string[]
  /**
   * Short text shown for a matching flag. The checklist leaves it out and uses `title` and
   * `description` instead.
   */
  label: string
  title: string
  description: string
}

/** Goods that may not be sold online. The list also explains the server's risk flags. */
const GROUPS: RiskGroup[] = [
  {
    key: 'alcohol',
    keywords: ['alcohol', 'alkol'],
    label: 'Alkol',
    title: 'Alkollü içkiler',
    description:
      'Alkollü içkilerin internet üzerinden satışı yasaktır. Online sipariş kanalında (e-ticaret, paket / gel-al) satılamaz.',
  },
  {
    key: 'tobacco',
    keywords: ['tobacco', 'tutun', 'hookah', 'nargile', 'vape', 'ecigarette', 'e_cigarette', 'esigara'],
    label: 'Tütün / nargile / e-sigara',
    title: 'Tütün ürünleri, nargile, elektronik sigara',
    description: 'Sigara, puro, nargile ve nargile tütünü, elektronik sigara ve likitleri internetten satılamaz.',
  },
  {
    key: 'medical_claim',
    keywords: [
      'medical_claim',
      'medicalclaim',
      'drug',
      'drugs',
      'medicine',
      'medication',
      'ilac',
      'supplement',
      'health_claim',
      'healthclaim',
    ],
    label: 'İlaç / takviye iddiası',
    title: 'İlaçlar ve sağlık iddialı takviyeler',
    description:
      'İlaç satışı yapılamaz; gıda takviyelerinde hastalığı önleme / tedavi etme iddiası (ör. "kanseri önler", "şeker hastalığına iyi gelir") kabul edilmez.',
  },
  {
    key: 'weapon',
    keywords: ['weapon', 'weapons', 'silah', 'knife', 'bicak', 'blade'],
    label: 'Silah / bıçak',
    title: 'Silah, mühimmat, bıçak',
    description: 'Ateşli ya da kesici silahlar, mühimmat, yasak bıçaklar, şok cihazları ve benzeri ürünler.',
  },
  {
    key: 'adult',
    keywords: ['adult', 'yetiskin', 'nsfw'],
    label: 'Yetişkin içerik',
    title: 'Yetişkin içerik',
    description: 'Müstehcen ürün, görsel ya da açıklama; yetişkinlere yönelik içerik.',
  },
  {
    key: 'gambling',
    keywords: ['gambling', 'betting', 'bahis', 'kumar'],
    label: 'Bahis',
    title: 'Bahis ve şans oyunları',
    description: 'Yasa dışı bahis, kumar ürünleri ya da bunlara yönlendiren içerik.',
  },
  {
    key: 'counterfeit',
    keywords: ['counterfeit', 'replica', 'replika', 'fake', 'kopya'],
    label: 'Kopya / replika',
    title: 'Sahte / replika marka ürünler',
    description:
      'Marka hakkını ihlal eden taklit ürünler; "replika", "A kalite", "muadil" diye sunulan markalı ürünler.',
  },
  {
    key: 'live_animal',
    keywords: ['live_animal', 'liveanimal', 'animal', 'canli_hayvan'],
    label: 'Canlı hayvan',
    title: 'Canlı hayvan',
    description: 'Canlı hayvan satışı yapılamaz.',
  },
  {
    key: 'hazardous',
    keywords: ['hazardous', 'dangerous', 'flammable', 'tehlikeli', 'yanici', 'explosive'],
    label: 'Tehlikeli madde',
    title: 'Tehlikeli / yanıcı maddeler',
    description: 'Patlayıcı, yanıcı, zehirli ya da aşındırıcı kimyasallar; havai fişek ve benzeri maddeler.',
  },
  {
    key: 'prescription',
    keywords: ['prescription', 'medical_device', 'medicaldevice', 'receteli'],
    label: 'Reçeteli / medikal cihaz',
    title: 'Reçeteli ürünler ve medikal cihazlar',
    description: 'Reçeteyle satılan ürünler ve satışı ruhsat / izin gerektiren tıbbi cihazlar.',
  },
  {
    key: 'account_sale',
    keywords: ['account_sale', 'accountsale', 'personal_data', 'personaldata'],
    label: 'Hesap / kişisel veri satışı',
    title: 'Hesap ve kişisel veri satışı',
    description: 'Kullanıcı hesapları, abonelik / üyelik devirleri, kişisel veri ya da veri tabanı satışı.',
  },
]

export interface ChecklistEntry {
  /**
   * For built-in entries this is the key of the group; entries read from the server bring their
   * own or get one from their position.
   */
  key: string
  title: string
  description: string
}

/** Shown until the server's own checklist is loaded, and if it has none. */
export const PROHIBITED_PRODUCT_CHECKLIST: ChecklistEntry[] = GROUPS.map(({ key, title, description }) => ({
  key,
  title,
  description,
}))

/**
 * Flags are normalised before the lookup but these keywords are not, so each must be written in
 * lower case, with underscores in place of spaces and hyphens. If two groups shared a keyword, the
 * later group would win.
 */
const LABELS = new Map(GROUPS.flatMap(({ keywords, label }) => keywords.map(keyword => [keyword, label])))

/** "Canli Hayvan", "canli-hayvan" and "CANLI_HAYVAN" are one word. */
export const keywordOf = (text: string) =>
  text
    .trim()
    .toLowerCase()
    .replace(/[\s-]+/g, '_')

/**
 * Expects a flag that isn't blank: `riskFlagLabels` filters out blank ones first and removes
 * repeated labels afterwards. So "tobacco" and "nargile" on one item give a single label.
 */
function riskFlagLabel(flag: string) {
  const keyword = keywordOf(flag)
  // The second lookup catches spellings that differ only in their separators: "E-Sigara" becomes
  // "e_sigara", which isn't a keyword, and then "esigara", which is. The last fallback trims the
  // flag but keeps its case and hyphens.
  return LABELS.get(keyword) ?? LABELS.get(keyword.replaceAll('_', '')) ?? flag.trim()
}

/** Labels of an item's risk flags, each of them once. */
export const riskFlagLabels = ({ riskFlags }: { riskFlags: readonly string[] }) => [
  ...new Set(riskFlags.filter(flag => flag.trim()).map(riskFlagLabel)),
]
