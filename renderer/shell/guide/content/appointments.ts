import type { GuideSection } from './types'

export const appointments: GuideSection = {
  id: 'appointments',
  title: 'Randevu ve Hizmet İşletmesi',
  icon: 'calendar-outline',
  summary:
    'Kuaför, güzellik, masaj ve benzeri işletmeler için hizmetler, birimler, takvim, randevular, paketler ve kampanyalar.',
  topics: [
    {
      id: 'appt-prereq',
      title: 'Randevu almadan önce neler tanımlı olmalı?',
      intent:
        'Randevu takviminde her sütun bir birimdir. Birim, hizmet ve çalışma saati tanımlı değilse takvim boş kalır.',
      modules: ['appointments', 'services', 'chairs', 'staff', 'customers'],
      prerequisites: [
        { label: 'Hizmetler (Personel & Hizmet > Hizmetler)', route: '/services' },
        { label: 'Personel (Personel & Hizmet > Personel)', route: '/staff' },
        { label: 'Birimler (Personel & Hizmet > Birimler)', route: '/chairs' },
        { label: 'Çalışma saatleri (Takvim Ayarları)', route: '/calendar-settings' },
        { label: 'En az bir kasa (Finans İşlemleri > Kasalar)', route: '/cash-registers' },
      ],
      steps: [
        'Sunduğunuz hizmetleri fiyatları ve süreleriyle girin.',
        'Çalışanlarınızı ekleyin ve her birinin verdiği hizmetleri seçin.',
        'Randevu alınacak birimleri (koltuk, oda, salon, bölüm) açın ve çalışanları bu birimlere atayın.',
        'Takvim Ayarları sayfasında haftalık çalışma saatlerinizi kaydedin.',
        'Ödemelerin yazılacağı kasayı, kartla tahsilat yapıyorsanız bir de banka hesabını tanımlayın.',
        'Randevular sayfasını açın: tanımladığınız her birim bir sütun olarak görünür ve boş saatlere tıklayarak randevu verebilirsiniz.',
      ],
      tips: [
        'Müşterileri önceden girmeniz şart değildir; yeni müşteriyi randevu verirken adı ve telefonuyla ekleyebilirsiniz.',
      ],
      keywords: ['takvim boş', 'randevu açılmıyor', 'kuaför', 'berber', 'güzellik salonu'],
    },
    {
      id: 'appt-services',
      title: 'Hizmet tanımlamak',
      intent:
        'Randevunun süresi ve tutarı seçilen hizmetlerden hesaplanır. Hizmetler hazır olunca randevu vermek birkaç tıklama sürer.',
      modules: ['services'],
      steps: [
        'Personel & Hizmet > Hizmetler sayfasında “Yeni Hizmet” düğmesine basın.',
        'Hizmetin adını, fiyatını ve dakika olarak süresini girin; isterseniz kısa bir açıklama yazın.',
        '“Ekle” düğmesine basın. Hizmet, randevu penceresindeki listeye hemen gelir.',
        'Fiyat değişince kartın menüsünden “Düzenle” seçeneğini açıp yeni tutarı yazın.',
      ],
      tips: [
        'Bir süre vermeyeceğiniz hizmeti silmeyin; kartındaki “Aktif” etiketine tıklayıp pasif yapın. Yeni randevularda listelenmez, geçmiş kayıtlar durur.',
      ],
      links: [{ label: 'Hizmetler', route: '/services' }],
      keywords: ['fiyat listesi', 'saç kesimi', 'seans süresi', 'hizmet ekle'],
    },
    {
      id: 'appt-chairs',
      title: 'Koltuk, oda, salon ve bölüm tanımlamak (birimler)',
      intent:
        'Birim, aynı anda tek randevu alabilen yerdir: bir koltuk, kabin, oda ya da cihaz. Takvimdeki her sütun bir birimdir.',
      modules: ['chairs'],
      prerequisites: [{ label: 'Çalışanlarınızı ekleyin', route: '/staff' }],
      steps: [
        'Personel & Hizmet > Birimler sayfasında “Yeni Birim” düğmesine basın.',
        'Birim tipini (Koltuk, Oda, Salon, Bölüm) seçin, adını ve numarasını yazıp “Ekle” düğmesine basın. Kabin için Oda, cihaz için Bölüm tipini kullanabilirsiniz.',
        'Birimin kartında “Atanan Personel” yanındaki küçük düğmeye basın ve orada çalışan kişiyi seçin.',
        'Randevular sayfasında yeni sütunun göründüğünü kontrol edin.',
      ],
      tips: [
        'Bir birime atanmış çalışan yalnızca oraya randevu verebilir. Resepsiyon gibi hiçbir birime atanmamış çalışan ise bütün birimlere randevu verir.',
        'Birim birkaç gün kullanılmayacaksa silmek yerine Takvim Ayarları > Birim Kapatma sekmesinden o günler için kapatın.',
      ],
      links: [{ label: 'Birimler', route: '/chairs' }],
      keywords: ['kabin', 'cihaz', 'sütun yok', 'koltuk ekle', 'personel randevu'],
    },
    {
      id: 'appt-calendar',
      title: 'Çalışma saatleri, tatiller ve birim kapatma',
      intent:
        'Takvimde görünen saatler buradan gelir. Doğru ayarlarsanız kapalı olduğunuz güne yanlışlıkla randevu düşmez.',
      modules: ['appointments', 'chairs'],
      steps: [
        'Sistem Ayarları > Takvim Ayarları sayfasını açın.',
        '“Çalışma Saatleri” sekmesinde her gün için açılış, kapanış ve mola saatini girin, kapalı günleri işaretleyin ve “Kaydet” düğmesine basın.',
        '“Özel Günler” sekmesinde “Yeni Özel Gün” ile bayram ve tatilleri ekleyin; o gün kapalı olabilir ya da farklı saatlerde çalışabilirsiniz.',
        '“Birim Ayarları” sekmesinde randevu aralığını ve en geç, en erken ne zaman randevu alınabileceğini belirleyin.',
        'İzin veya tadilat için “Birim Kapatma” sekmesinde “Birim Kapat” düğmesine basıp birimi ve tarihleri seçin.',
      ],
      tips: ['Saatleri değiştirince “Kaydet” düğmesine basın; kaydedene kadar takvim eski saatlerle çalışır.'],
      links: [{ label: 'Takvim Ayarları', route: '/calendar-settings' }],
      keywords: ['mesai saati', 'bayram tatili', 'pazar kapalı', 'öğle arası', 'tadilat'],
    },
    {
      id: 'appt-create',
      title: 'Randevu vermek, tamamlamak ve parasını almak',
      intent:
        'Randevu takvimde bir tıklamayla açılır; iş bitince aynı yerden tamamlanır, ödemesi kasaya yazılır ve fişi hazırlanır.',
      modules: ['appointments', 'customers'],
      prerequisites: [
        { label: 'Hizmetler', route: '/services' },
        { label: 'Birimler', route: '/chairs' },
        { label: 'Müşteriler (isteğe bağlı)', route: '/customers' },
      ],
      steps: [
        'Personel & Hizmet > Randevular sayfasında günü seçin ve birimin sütununda boş bir saate tıklayın.',
        'Müşteriyi listeden seçin ya da “Yeni Musteri” ile adını ve telefonunu yazın.',
        'Yapılacak hizmetleri işaretleyin ve “Randevu Olustur” düğmesine basın.',
        'Randevu “Bekliyor” durumundaysa üzerine tıklayıp “Onayla” düğmesine basın.',
        'İş bitince randevuyu açıp “Tamamla” düğmesine basın. Randevunun çalışanı ve hizmetleri seçili gelir; farklı olduysa değiştirin. Ödeme yöntemini, kasayı veya banka hesabını seçip tutarı yazın ve tamamlayın.',
        'Müşteri gelmediyse “Gelmedi”, vazgeçtiyse “Iptal Et” düğmesini kullanın.',
      ],
      tips: [
        'Uzun bir iş için “Çoklu Seç” düğmesini açın, yan yana boş saatleri işaretleyin ve hepsini tek randevu yapın.',
        'Tutar alanı boş gelir, yanında hizmetlerin toplamı yazar. Aldığınız tutarı yazın: eksik kalan indirim sayılır, borç oluşmaz.',
        'Tutarın yanında “Önceden ödenen” görüyorsanız o parayı tekrar tahsil etmeyin, müşteri hesabında “Borç Ekle” ile mahsup edin.',
      ],
      links: [{ label: 'Randevular', route: '/appointments' }],
      keywords: ['randevu oluştur', 'randevu ekle', 'randevu iptal', 'müşteri gelmedi', 'randevu ertele'],
    },
    {
      id: 'appt-recurring',
      title: 'Haftalık veya aylık tekrarlayan randevu',
      intent: 'Düzenli gelen müşterinizin sonraki randevularını aynı gün ve saate tek seferde yazın.',
      modules: ['appointments'],
      prerequisites: [{ label: 'Tekrarlanacak ilk randevu için hizmetler', route: '/services' }],
      steps: [
        'Randevular sayfasında tekrarlanacak randevuya tıklayın ve “Tekrarla” düğmesine basın.',
        'Aralığı seçin: 1, 2, 3 veya 4 hafta. Aylık tekrar için 4 haftayı kullanın.',
        'Tekrar sayısını seçin. Program tarihleri sıralar; uymayan satırın tarihini veya saatini değiştirebilirsiniz.',
        '“Olustur” düğmesine basın. Randevular takvime bir seri olarak eklenir.',
      ],
      tips: [
        'Müşteri artık gelmeyecekse serideki bir randevuyu açıp “Seriyi Durdur” düğmesine basın; gelecek tarihli randevular birlikte iptal olur.',
        'Yanında “(dolu olabilir)” yazan saat başka bir randevuyla çakışabilir; oluşturmadan önce değiştirin.',
      ],
      links: [{ label: 'Randevular', route: '/appointments' }],
      keywords: ['her hafta', 'düzenli müşteri', 'periyodik', 'abonman', 'seri randevu'],
    },
    {
      id: 'appt-online',
      title: 'Online randevu sayfasını açmak ve paylaşmak',
      intent: 'Müşterileriniz telefonla aramadan, size özel bir bağlantıdan boş saatleri görüp randevu alabilir.',
      modules: ['appointments'],
      prerequisites: [
        { label: 'Hizmetler', route: '/services' },
        { label: 'Birimler', route: '/chairs' },
        { label: 'Çalışma saatleri', route: '/calendar-settings' },
      ],
      steps: [
        'Sistem Ayarları sayfasında “Online Randevu” kartını açın.',
        '“Online Randevu” düğmesini açın; hizmet ve ürün listelerinin görünüp görünmeyeceğini seçin.',
        'Kaç gün sonrasına kadar ve en az kaç saat önceden randevu alınabileceğini ayarlayıp “Kaydet” düğmesine basın.',
        'Pencereyi yeniden açın ve “Paylaşım Linkleri” bölümündeki bağlantıyı Instagram profilinize, WhatsApp mesajlarınıza ekleyin.',
        'Gelen istekleri Randevular sayfasında “Bekliyor” durumunda görür ve onaylarsınız.',
      ],
      tips: ['Sayfada boş saat çıkmıyorsa çalışma saatlerini ve birimlerin aktif olduğunu kontrol edin.'],
      links: [{ label: 'Sistem Ayarları', route: '/settings' }],
      keywords: ['instagram', 'randevu linki', 'internetten randevu', 'rezervasyon sayfası'],
    },
    {
      id: 'appt-packages',
      title: 'Seans paketi ve kampanya tanımlamak',
      intent:
        'Paketle on seansı baştan satar, kullandıkça düşersiniz. Kampanyayla indirimi müşterilerinize duyurursunuz.',
      modules: ['packages', 'campaigns'],
      prerequisites: [
        { label: 'Hizmetler', route: '/services' },
        { label: 'Müşteriler', route: '/customers' },
      ],
      steps: [
        'Personel & Hizmet > Paketler sayfasında “Yeni Paket” düğmesine basın; adını, fiyatını, seans sayısını ve geçerlilik süresini girin.',
        'Paketi satmak için Müşteriler sayfasından müşteriyi açın, “Paketler” sekmesinde “Paket Sat” düğmesine basıp ödemesini alın.',
        'Müşteri randevuyla geldiyse randevuyu açıp “Karne” düğmesine basın, paketini seçip kaydedin; kalan seans kendiliğinden azalır.',
        'Randevusuz geldiyse müşterinin “Paketler” sekmesinde “Seans Kullan” düğmesine basın. Aynı geliş için ikisini birden yapmayın; iki seans düşer.',
        'Kampanya için Personel & Hizmet > Kampanyalar sayfasında “Yeni Kampanya” düğmesine basın; tarihlerini ve isterseniz indirim oranını, hizmetleri ve ürünleri seçin.',
        'Duyurmak istemiyorsanız “Tüm müşterilere bildirim gönder” kutusunu kaldırın, sonra “Oluştur” düğmesine basın.',
      ],
      tips: [
        'Paketin tamamı ödenmediyse kalan tutar müşterinin borcuna yazılır ve Cari Hareketler sekmesinde görünür.',
        'Kampanya sonradan yalnızca seçtiğiniz müşterilere de duyurulabilir: Bildirimler > Kampanya Bildirimi.',
      ],
      links: [
        { label: 'Paketler', route: '/packages' },
        { label: 'Kampanyalar', route: '/campaigns' },
      ],
      keywords: ['10 seans', 'indirim', 'toplu sms', 'promosyon', 'seans takibi'],
    },
  ],
}
