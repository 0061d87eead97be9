import type { GuideSection } from './types'

export const finance: GuideSection = {
  id: 'finance',
  title: 'Finans ve Muhasebe',
  icon: 'wallet-outline',
  summary: 'Tahsilat ve ödemeler, giderler, çek ve senet takibi, işletmenizin para durumu ve muhasebe özeti.',
  topics: [
    {
      id: 'fin-transactions',
      title: 'Gelir ve gider işlemi girmek',
      intent:
        'Satış ve randevu dışındaki para hareketlerini (kira, fatura, elden gelir) buradan kaydedin; kasa bakiyesi doğru kalsın.',
      modules: ['transactions'],
      prerequisites: [
        { label: 'Kasa', route: '/cash-registers' },
        { label: 'Banka hesabı (kart ve havale için)', route: '/bank-accounts' },
      ],
      steps: [
        'Finans İşlemleri > Hesap Hareketleri sayfasında “Yeni Islem” düğmesine basın.',
        'Gelir veya Gider seçin, tutarı, kategoriyi ve tarihi girin.',
        'Ödeme yöntemini seçin. Nakitte kasayı, kart ve havalede banka hesabını belirtin.',
        'Kaydedin; listede dönemin toplam gelirini, giderini ve kârını görün.',
      ],
      tips: [
        'Müşterinin borcuna karşılık aldığınız parayı buraya değil, müşterinin Cari Hareketler sekmesinde “Ödeme Al” ile girin; yoksa borcu düşmez.',
      ],
      links: [{ label: 'Hesap Hareketleri', route: '/transactions' }],
      keywords: ['kira ödemesi', 'para girişi', 'para çıkışı', 'elektrik faturası', 'gelir gider'],
    },
    {
      id: 'fin-expenses',
      title: 'Gider fişi kaydetmek ve onaylamak',
      intent: 'Yakıt, yemek, malzeme gibi harcamaları belgesiyle saklayın; personel girer, siz onaylarsınız.',
      modules: ['expenses', 'expense_receipts'],
      steps: [
        'Finans İşlemleri > Gider Fişleri sayfasında “Yeni Gider” düğmesine basın.',
        'Gider türünü, tutarı ve tarihi girin, fişin fotoğrafını veya PDF dosyasını ekleyin.',
        'Parayı çalışan kendi cebinden ödediyse ödeme yöntemi olarak “Personel Cari” seçin.',
        'İşletme sahibi, bekleyen fişi satırındaki “Onayla” veya “Reddet” düğmesiyle sonuçlandırır.',
      ],
      tips: ['Onaylanmış fiş düzenlenemez. Tutarı onaylamadan önce belgeyle karşılaştırın.'],
      links: [{ label: 'Gider Fişleri', route: '/expense-receipts' }],
      keywords: ['masraf', 'harcama', 'yakıt fişi', 'personel harcaması'],
    },
    {
      id: 'fin-checks',
      title: 'Çek ve senet takibi',
      intent: 'Aldığınız ve verdiğiniz çek ve senetleri vadeleriyle tutun; hiçbir ödeme günü gözden kaçmasın.',
      modules: ['checks', 'promissory_notes'],
      steps: [
        'Finans İşlemleri > Çekler sayfasında aldığınız çek için “Çek Al”, verdiğiniz için “Çek Ver” düğmesine basın.',
        'Çek numarasını, tutarı, vade tarihini ve müşteriyi ya da tedarikçiyi girip kaydedin.',
        'Günü gelince satırdaki “İşlem” düğmesini açın: “Tahsil Et”, “Bankaya Yatır”, “Ciro Et” veya “Karşılıksız”.',
        'Verdiğiniz çek ödendiğinde “Ödenmiş Olarak İşaretle” seçeneğini kullanın.',
        'Senetler için Finans İşlemleri > Senetler sayfasında aynı adımları izleyin.',
      ],
      tips: ['Tahsilatta kasa ve hesap seçmezseniz para varsayılan kasaya yazılır.'],
      links: [
        { label: 'Çekler', route: '/checks' },
        { label: 'Senetler', route: '/promissory-notes' },
      ],
      keywords: ['vadeli çek', 'ciro', 'karşılıksız çek', 'bono', 'portföy'],
    },
    {
      id: 'fin-dashboard',
      title: 'Finansal durum ve muhasebe özeti',
      intent: 'Kasada ne var, kime borcunuz, kimden alacağınız var: hepsini tek bakışta görün.',
      modules: ['financial_dashboard', 'accounting'],
      steps: [
        'Finans İşlemleri > Finansal Durum sayfasını açın.',
        '“Net Pozisyon” kartına bakın: nakdinize alacaklar eklenmiş, borçlar düşülmüştür.',
        'Yaklaşan çek, senet ve kredi kartı ödemelerini sayfanın altındaki listelerden izleyin.',
        'Mali müşavirinizle çalışırken Muhasebe sayfasındaki mizan, bilanço, gelir tablosu ve KDV ekranlarını kullanın.',
      ],
      links: [
        { label: 'Finansal Durum', route: '/financial-dashboard' },
        { label: 'Muhasebe', route: '/accounting' },
      ],
      keywords: ['kâr zarar', 'mizan', 'bilanço', 'kdv beyannamesi', 'net durum'],
    },
  ],
}
