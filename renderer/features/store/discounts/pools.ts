import { menuDiscountCodesApi, shopDiscountCodesApi } from '@/services/api/discountCodes'
import { ORDERING_SITE } from '@/utils/build'

/** The codes of the menu and those of the shop are separate: neither can be used in place of the other. */
export const MENU_POOL = {
  api: menuDiscountCodesApi,
  queryKey: 'menu-discount-codes',
  title: 'İndirim Kodları',
  subtitle: `QR menünüzden (Lorvik) ve ${ORDERING_SITE}'dan verilen online siparişlerde müşterilerin kullanabileceği indirim kodlarını yönetin.`,
  noCodes: {
    title: 'Henüz indirim kodu yok',
    text: 'İlk kodunuzu oluşturun; müşterileriniz sepet adımında kodu girerek indirimden yararlanır.',
  },
  afterDeletion:
    'kodu silinecek ve müşteriler artık kullanamayacak. Geçmiş siparişlerdeki indirimler etkilenmez. Devam edilsin mi?',
  noUses: 'Bu kod bir siparişte kullanıldığında burada listelenir.',
  newCode: 'Yeni İndirim Kodu',
  editedCode: 'İndirim Kodunu Düzenle',
  isTaken: 'Bu kod zaten kullanılıyor. Farklı bir kod girin.',
  percentageHint: 'Ara toplam üzerinden uygulanır (teslimat ücreti hariç).',
  firstOrderHint: 'Müşterinin işletmenizdeki İLK online siparişinde kullanılabilir.',
}

export type CodePool = Omit<typeof MENU_POOL, 'api'> & { api: Omit<typeof menuDiscountCodesApi, 'list'> }

export const SHOP_POOL: CodePool = {
  api: shopDiscountCodesApi,
  queryKey: 'shop-discount-codes',
  title: 'Mağaza İndirim Kodları',
  subtitle:
    'Tarvesa mağazanızdan verilen e-ticaret siparişlerinde müşterilerinizin sepette kullanabileceği indirim kodlarını yönetin.',
  noCodes: {
    title: 'Henüz mağaza indirim kodu yok',
    text: 'İlk kodunuzu oluşturun; müşterileriniz Tarvesa sepetinde kodu girerek indirimden yararlanır.',
  },
  afterDeletion:
    'kodu silinecek ve müşteriler artık mağaza sepetinde kullanamayacak. Geçmiş siparişlerdeki indirimler etkilenmez. Devam edilsin mi?',
  noUses: 'Bu kod bir mağaza siparişinde kullanıldığında burada listelenir.',
  newCode: 'Yeni Mağaza İndirim Kodu',
  editedCode: 'Mağaza İndirim Kodunu Düzenle',
  isTaken: 'Bu kod mağaza kodlarında zaten kullanılıyor. Farklı bir kod girin.',
  percentageHint: 'Ara toplam üzerinden uygulanır (kargo/teslimat ücreti hariç).',
  firstOrderHint: 'Müşterinin mağazanızdaki İLK e-ticaret siparişinde kullanılabilir.',
}
