import type { GuideSection } from './types'

/** Rooms and vehicles that are rented out by the day, and vehicles that are for sale. */

export const hotel: GuideSection = {
  id: 'hotel',
  title: 'Otel ve Konaklama',
  icon: 'bed-outline',
  summary: 'Oda tipleri ve odalar, rezervasyon, giriş ve çıkış, oda hesabı (folyo) ve oda servisi.',
  topics: [
    {
      id: 'hotel-prereq',
      title: 'Otel modülüne başlamak',
      intent: 'Rezervasyon takvimi odalardan oluşur. Önce oda tiplerini, sonra odaları tanımlayın.',
      modules: ['hotel_dashboard', 'hotel_roomtypes', 'hotel_rooms', 'hotel_reservations'],
      prerequisites: [
        { label: 'Oda tipleri (Otel > Oda Tipleri)', route: '/hotel/room-types' },
        { label: 'Odalar (Otel > Odalar)', route: '/hotel/rooms' },
      ],
      steps: [
        'Otel > Oda Tipleri sayfasında “Yeni Oda Tipi” ile tipleri gecelik fiyat ve kapasiteleriyle ekleyin.',
        'Otel > Odalar sayfasında “Yeni Oda” düğmesine basıp oda numarasını, katını ve tipini girin.',
        'Odanın kendi fiyatı yoksa fiyatı 0 bırakın; oda tipinin fiyatı geçerli olur.',
        'Otel > Rezervasyonlar sayfasında odalarınızın takvimde göründüğünü kontrol edin.',
      ],
      tips: ['“Yeni Oda” düğmesi soluksa henüz oda tipi yoktur; önce bir tip ekleyin.'],
      keywords: ['pansiyon', 'apart', 'butik otel', 'oda ekle'],
    },
    {
      id: 'hotel-reservation',
      title: 'Rezervasyon, giriş (check-in) ve çıkış (check-out)',
      intent: 'Boş odaya bir tıklamayla rezervasyon açın, konuk gelince girişini, ayrılırken çıkışını yapın.',
      modules: ['hotel_reservations'],
      steps: [
        'Otel > Rezervasyonlar sayfasındaki takvimde, odanın satırında yeşil bir güne tıklayın.',
        'Konuğun adını, giriş ve çıkış tarihini, gecelik ücreti ve varsa kaporayı girip “Rezervasyon Oluştur” düğmesine basın.',
        'Konuk gelince rezervasyona tıklayın ve “Giriş Yap” düğmesine basın.',
        'Ayrılırken aynı sayfada ödeme yöntemini seçip “Çıkış Yap & Hesabı Kapat” düğmesine basın.',
      ],
      tips: [
        'Çıkıştan sonra odanın durumunu Otel > Odalar sayfasındaki karttan güncelleyin; temizlenmeyen oda yanlışlıkla verilmesin.',
      ],
      links: [{ label: 'Rezervasyonlar', route: '/hotel/reservations' }],
      keywords: ['oda ayırt', 'misafir kaydı', 'konaklama', 'müsait oda'],
    },
    {
      id: 'hotel-folio',
      title: 'Folyo (oda hesabı) ve oda servisi',
      intent: 'Konuğun minibar, yemek gibi harcamaları oda hesabında birikir ve çıkışta birlikte ödenir.',
      modules: ['hotel_folio'],
      steps: [
        'Otel > Rezervasyonlar sayfasında konuğun rezervasyonuna tıklayarak folyosunu açın.',
        'Harcamanın türünü, açıklamasını, adedini ve fiyatını girip “Harcama Ekle” düğmesine basın.',
        'Oda servisi için ürünleri sepete ekleyin ve “Mutfağa Gönder” düğmesine basın.',
        'Çıkışta toplamı konukla kontrol edip hesabı kapatın.',
      ],
      tips: [
        'Yanlış eklenen harcamayı çıkıştan önce satırındaki sil düğmesiyle kaldırın; program silmeden önce sorar.',
      ],
      links: [{ label: 'Rezervasyonlar', route: '/hotel/reservations' }],
      keywords: ['minibar', 'oda servisi', 'ekstra harcama', 'konuk hesabı'],
    },
  ],
}

export const rentACar: GuideSection = {
  id: 'rentacar',
  title: 'Araç Kiralama (Rent a Car)',
  icon: 'car-outline',
  summary: 'Filo, lokasyon ve fiyat tanımları, kiralama rezervasyonu, araç teslimi ve iadesi, online rezervasyon.',
  topics: [
    {
      id: 'rac-prereq',
      title: 'Kiralamaya başlamadan önce neler tanımlı olmalı?',
      intent: 'Rezervasyonda uygun aracı ve fiyatı program bulur; bunun için sınıf, araç ve tarife tanımlı olmalıdır.',
      modules: ['rentacar_fleet', 'rentacar_pricing', 'rentacar_reservations'],
      prerequisites: [
        { label: 'Lokasyonlar (teslim alma ve bırakma yerleri)', route: '/rentacar/branches' },
        { label: 'Araç sınıfları (Ekonomik, SUV gibi)', route: '/rentacar/classes' },
        { label: 'Araçlar (Filo & Araçlar)', route: '/rentacar/vehicles' },
        { label: 'Tarife planları (Fiyatlandırma)', route: '/rentacar/pricing' },
      ],
      steps: [
        'Araçları teslim ettiğiniz ve geri aldığınız lokasyonları ekleyin.',
        'Araç sınıflarını açın, ardından her aracı plakası, sınıfı ve güncel kilometresiyle kaydedin.',
        'Araç Kiralama > Fiyatlandırma sayfasında her sınıf için bir tarife planı oluşturun.',
        'Yaz gibi dönemler için “Sezonsal Fiyatlar”, bebek koltuğu gibi ekler için “Ek Hizmetler” sekmesini doldurun.',
      ],
      tips: [
        'Araç kaydına kasko, trafik sigortası ve muayene bitiş tarihlerini de yazın; aracın bütün bilgisi tek yerde durur.',
      ],
      keywords: ['oto kiralama', 'filo kurulumu', 'günlük fiyat', 'plaka ekle'],
    },
    {
      id: 'rac-reservation',
      title: 'Rezervasyon, araç teslimi ve iadesi',
      intent: 'Kiralamanın her adımı kayda geçer: kilometre, yakıt ve hasar bilgisi teslimde ve iadede yazılır.',
      modules: ['rentacar_reservations'],
      steps: [
        'Araç Kiralama > Rezervasyonlar sayfasında “Yeni Rezervasyon” düğmesine basın.',
        'Müşteriyi, araç sınıfını ve tarihleri seçip “Uygunluk Kontrolü” düğmesine basın.',
        'Uygun araç varsa “Rezervasyon Oluştur”, ardından listede rezervasyona tıklayıp “Onayla” düğmesine basın.',
        'Anahtarı verirken “Araç Teslim (Check-out)” düğmesiyle kilometreyi ve yakıtı girin.',
        'Araç dönünce “Araç İade (Check-in)” yapın, ödemeyi “Ödeme Ekle” ile yazın ve “Tamamla” düğmesine basın.',
      ],
      tips: [
        'Tarih veya sınıfı değiştirirseniz uygunluğu yeniden kontrol edin; kontrol yapılmadan rezervasyon oluşturulamaz.',
      ],
      links: [{ label: 'Rezervasyonlar', route: '/rentacar/reservations' }],
      keywords: ['araç teslim', 'kiralık araç', 'hasar kaydı', 'kontrat'],
    },
    {
      id: 'rac-online',
      title: 'Online araç rezervasyonu',
      intent: 'Müşteriler aracı internetten kendileri ayırtsın; kuralları siz belirleyin.',
      modules: ['rentacar_online'],
      steps: [
        'Araç Kiralama > Online Rezervasyon sayfasında “Online Rezervasyon Aktif” ayarını açın.',
        'En az kaç saat önceden ve en çok kaç gün sonrası için rezervasyon alınacağını yazın.',
        'Her rezervasyonu önce görmek isterseniz “Onay Gerektirir” ayarını açık bırakın.',
        '“Kaydet” düğmesine basın. Gelenleri Rezervasyonlar sayfasında izleyin.',
      ],
      tips: ['İnternetten verilmesini istemediğiniz aracın kaydında “Online rezervasyona açık” kutusunu kaldırın.'],
      links: [{ label: 'Online Rezervasyon', route: '/rentacar/online-settings' }],
      keywords: ['internetten kiralama', 'depozito', 'web rezervasyon'],
    },
  ],
}

export const vehicleGallery: GuideSection = {
  id: 'gallery',
  title: 'Araç Galerisi (İkinci El Satış)',
  icon: 'pricetags-outline',
  summary: 'Satılık veya sergilenen araçlar için ilan hazırlama, yayınlama ve yayından kaldırma.',
  topics: [
    {
      id: 'gal-listing',
      title: 'Araç ilanı hazırlamak ve yayınlamak',
      intent:
        'Galerinizdeki araçları fotoğraf ve iletişim bilgileriyle ilana dönüştürün; alıcılar size doğrudan ulaşsın.',
      modules: ['vehicle_gallery'],
      steps: [
        'Araç Galerisi sayfasında “Yeni Araç” düğmesine basın.',
        'Marka, model, yıl ve kilometreyi girin. Fiyatı yazmak istemiyorsanız boş bırakabilirsiniz.',
        'Alıcıların size nasıl ulaşacağını seçin: “Arama açık” ve “WhatsApp açık” kutularına numaranızı yazın.',
        '“Görsel Yükle” ile fotoğrafları ekleyin ve en güzelini kapak yapın.',
        'Kaydedin, sonra aracın kartında “Yayınla” düğmesine basın.',
      ],
      tips: ['Satılan aracın ilanını silmeden “Yayından Kaldır” ile gizleyebilirsiniz.'],
      links: [{ label: 'Araç Galerisi', route: '/gallery' }],
      keywords: ['ikinci el', 'oto galeri', 'satılık araba', 'ilan ver'],
    },
  ],
}
