import type { GuideSection } from './types'

export const catalog: GuideSection = {
  id: 'catalog',
  title: 'Katalog, Pazaryeri ve Kargo',
  icon: 'albums-outline',
  summary:
    'Paylaşılabilir ürün kataloğu, pazaryeri mağazalarınızın stok ve siparişleri, kargo gönderileri ve etiketleri.',
  topics: [
    {
      id: 'cat-catalog',
      title: 'Ürün kataloğu hazırlamak ve paylaşmak',
      intent:
        'Ürünlerinizi fotoğraf ve teknik bilgilerle şık bir katalogda toplayın; bağlantısını gönderin ya da PDF alın.',
      modules: ['katalog'],
      prerequisites: [{ label: 'Ürünler (isteğe bağlı)', route: '/products' }],
      steps: [
        'Katalog sayfasında “Yeni Katalog” düğmesine basıp adını yazın.',
        'Katalogda “Yeni Kalem” ile ürünleri ekleyin. Kayıtlı bir ürünü seçerseniz adı ve açıklaması hazır gelir; sırayı ok düğmeleriyle değiştirin.',
        'Boy, ağırlık gibi değerler için önce Katalog > Teknik Özellikler sayfasında tanım açın, sonra kalemde seçin.',
        'Şablonu seçip “Kaydet” düğmesine basın.',
        'Bağlantıyı kopyalayıp müşterilerinize gönderin ya da “PDF İndir” ile çıktısını alın.',
      ],
      links: [
        { label: 'Katalog', route: '/katalog' },
        { label: 'Teknik Özellikler', route: '/katalog/technical-definitions' },
      ],
      keywords: ['broşür', 'ürün tanıtımı', 'dijital katalog', 'pdf katalog'],
    },
    {
      id: 'cat-marketplace',
      title: 'Pazaryeri mağazanızı bağlamak',
      intent: 'Pazaryerlerindeki mağazalarınızın stoğunu buradan güncelleyin, siparişlerini tek listede toplayın.',
      modules: ['marketplace_integrations'],
      steps: [
        'Pazaryerinin satıcı panelinden API bilgilerinizi alın.',
        'Faturalar > Pazaryeri Entegrasyonları sayfasında “Yeni Bağlantı” düğmesine basıp platformu seçin ve bilgileri girin.',
        'Bağlantının kartında “Test” düğmesine basın.',
        '“Ürün Eşleştirmeleri” penceresinde pazaryerindeki ürünleri kendi ürünlerinizle eşleştirin.',
        '“Senkronize Et” ile stoğu gönderin, “Siparişleri Çek” ile siparişleri alın. Siparişler Faturalar > Pazaryeri Siparişleri sayfasına düşer.',
      ],
      tips: [
        'Barkodlar iki tarafta aynıysa ürünler kendiliğinden eşleşir. Önce ürün kartlarındaki barkodları tamamlayın.',
      ],
      links: [
        { label: 'Pazaryeri Entegrasyonları', route: '/marketplace-integrations' },
        { label: 'Pazaryeri Siparişleri', route: '/marketplace-orders' },
      ],
      keywords: ['trendyol', 'hepsiburada', 'n11', 'stok eşitleme', 'online mağaza'],
    },
    {
      id: 'cat-cargo',
      title: 'Kargo etiketi basmak ve gönderi takibi',
      intent: 'Gönderiyi programdan açın, etiketini yazdırıp pakete yapıştırın ve nerede olduğunu izleyin.',
      modules: ['cargo'],
      steps: [
        'Satış & Sipariş > Kargo sayfasında “Kargo Firmaları” sekmesini açıp “Kargo Firması Ekle” ile çalıştığınız firmayı ve gönderici bilgilerinizi girin.',
        '“Gönderiler” sekmesinde “Yeni Gönderi” düğmesine basın; alıcının adını, telefonunu ve adresini yazın.',
        'Satırdaki yazıcı simgesiyle etiketi yazdırın.',
        'Gönderinin durumunu aynı listede izleyin.',
      ],
      tips: [
        'Pazaryeri siparişlerinde adresi yeniden yazmayın: sipariş listesindeki “Kargoya Aktar” düğmesi gönderiyi hazırlar.',
      ],
      links: [{ label: 'Kargo', route: '/cargo' }],
      keywords: ['kargo takip no', 'barkod etiketi', 'gönderi', 'kargo firması'],
    },
  ],
}
