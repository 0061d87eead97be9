import type { GuideSection } from './types'

export const production: GuideSection = {
  id: 'production',
  title: 'Üretim',
  icon: 'construct-outline',
  summary: 'Ürün reçeteleri, iş emirleri, makine ve plan takibi, kalite kontrol ve üretim raporları.',
  topics: [
    {
      id: 'prod-prereq',
      title: 'Üretime başlamadan önce neler tanımlı olmalı?',
      intent:
        'Üretim hammaddeyi ürüne çevirir. İkisi de stokta tanımlıysa program maliyeti ve stoğu sizin için hesaplar.',
      modules: ['production', 'bill_of_materials', 'products', 'warehouses'],
      prerequisites: [
        { label: 'Hammaddeler ve üretilecek ürünler', route: '/products' },
        { label: 'Depo (Satış & Sipariş > Depolar)', route: '/warehouses' },
      ],
      steps: [
        'Hammaddeleri ve ürettiğiniz ürünleri ayrı ayrı ürün kartı olarak açın; birimlerini doğru seçin.',
        'Elinizdeki hammaddeyi Stok & Ürün > Alış Satış Stok sayfasından stoğa girin.',
        'Her ürün için Üretim > Ürün Reçeteleri sayfasında bir reçete hazırlayın.',
        'Makine kullanıyorsanız Üretim > Makineler sayfasında saatlik ücretleriyle tanımlayın.',
        'Üretim > İş Emirleri sayfasında ilk iş emrinizi açın.',
      ],
      tips: ['Makine tanımı zorunlu değildir. Makinesiz işlerde iş emrindeki makine alanını boş bırakın.'],
      keywords: ['imalat', 'atölye', 'fabrika', 'hammadde'],
    },
    {
      id: 'prod-bom',
      title: 'Ürün reçetesi hazırlamak',
      intent: 'Reçete, bir üründen belli miktarda üretmek için hangi malzemeden ne kadar gerektiğini söyler.',
      modules: ['bill_of_materials'],
      prerequisites: [{ label: 'Hammaddeler ve ürünler', route: '/products' }],
      steps: [
        'Üretim > Ürün Reçeteleri sayfasında “Yeni Reçete” düğmesine basın.',
        'Reçete kodunu ve adını yazın, üretilecek ürünü ve bir seferde çıkan miktarı girin.',
        '“+ Malzeme Ekle” ile hammaddeleri, miktarlarını ve fire yüzdelerini ekleyin.',
        'İşçiliği ve genel gideri de yazıp kaydedin; ikisi de ürün maliyetine katılır.',
      ],
      tips: [
        'Miktarları çıktı miktarına göre yazın: Çıktı 100 kg ise malzemeler de 100 kg için gereken kadar olmalıdır.',
      ],
      links: [{ label: 'Ürün Reçeteleri', route: '/production-bom' }],
      keywords: ['bom', 'formül', 'malzeme listesi', 'maliyet hesabı', 'fire'],
    },
    {
      id: 'prod-orders',
      title: 'İş emri açmak ve üretimi kaydetmek',
      intent:
        'İş emri neyin, ne kadar, ne zaman üretileceğini belirler; bitince gerçekten üretilen miktar kayda geçer.',
      modules: ['production_orders', 'production'],
      prerequisites: [{ label: 'Ürün reçetesi', route: '/production-bom' }],
      steps: [
        'Üretim > İş Emirleri sayfasında “Yeni İş Emri” düğmesine basın.',
        'Ürünü, reçeteyi, miktarı, başlangıç ve bitiş zamanını girip kaydedin.',
        'Listede “Planla”, üretim başlayınca “Başlat” düğmesine basın. Ara verirseniz “Duraklat” deyin.',
        'İş bitince “Tamamla” düğmesine basıp üretilen miktarı ve fireyi yazın.',
      ],
      tips: ['Duraklatılmış iş emri doğrudan tamamlanamaz; önce “Devam” düğmesiyle yeniden başlatın.'],
      links: [
        { label: 'İş Emirleri', route: '/production-orders' },
        { label: 'Üretim Dashboard', route: '/production-dashboard' },
      ],
      keywords: ['üretim emri', 'üretim kaydı', 'imalat başlat', 'üretim takibi'],
    },
    {
      id: 'prod-plan',
      title: 'Üretim planı ve makine kapasitesi',
      intent: 'Bir dönemde üretilecekleri tek planda toplayın, sonra hepsini birden iş emrine çevirin.',
      modules: ['production_plans', 'machines'],
      prerequisites: [
        { label: 'Ürün reçeteleri', route: '/production-bom' },
        { label: 'Makineler', route: '/production-machines' },
      ],
      steps: [
        'Üretim > Makineler sayfasında her makinenin kapasitesini, saatlik ücretini ve bakım tarihini girin.',
        'Üretim > Üretim Planları sayfasında “Yeni Plan” düğmesine basıp planın adını ve tarihlerini yazın.',
        'Plana tıklayın, “+ Kalem Ekle” ile reçeteyi, miktarı ve isterseniz makineyi seçin.',
        '“Aktifleştir” düğmesine, ardından “İş Emrine Dönüştür” düğmesine basın.',
      ],
      tips: ['Aktifleştirilen plana kalem eklenemez. Bütün kalemleri plan taslak durumundayken girin.'],
      links: [
        { label: 'Üretim Planları', route: '/production-plans' },
        { label: 'Makineler', route: '/production-machines' },
      ],
      keywords: ['haftalık plan', 'kapasite', 'makine bakımı', 'iş yükü'],
    },
    {
      id: 'prod-quality',
      title: 'Kalite kontrol ve üretim raporları',
      intent: 'Kontrol sonuçlarını iş emrine yazın; verimi, fireyi ve kalite oranını raporlardan izleyin.',
      modules: ['quality_checks', 'production'],
      steps: [
        'Üretim > İş Emirleri sayfasında iş emrine tıklayın ve “Kalite Kontrol” sekmesini açın.',
        '“+ Yeni Kalite Kontrol” düğmesine basın; beklenen ve gerçekleşen değeri, sonucu (Geçti, Kaldı) girip kaydedin.',
        'Üretim > Üretim Raporları sayfasında dönemi seçin ve özet, makine ve kalite sekmelerine bakın.',
      ],
      links: [
        { label: 'Üretim Raporları', route: '/production-reports' },
        { label: 'İş Emirleri', route: '/production-orders' },
      ],
      keywords: ['fire oranı', 'verimlilik', 'hatalı ürün', 'kontrol formu'],
    },
  ],
}
