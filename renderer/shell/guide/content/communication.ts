import type { GuideSection } from './types'

export const communication: GuideSection = {
  id: 'comm',
  title: 'İletişim ve Uzaktan Tahsilat',
  icon: 'chatbubbles-outline',
  summary: 'WhatsApp bağlantısı ve otomatik yanıtlar, ödeme linkiyle tahsilat, SMS ve bildirimler.',
  topics: [
    {
      id: 'comm-whatsapp',
      title: 'WhatsApp bağlantısı ve mesaj şablonları',
      intent:
        'Müşteri mesajlarını bilgisayardan okuyup yanıtlayın; herkes aynı kutuyu görür, mesaj telefonda unutulmaz.',
      modules: ['whatsapp'],
      steps: [
        'WhatsApp > Bağlantı sayfasında “Kendi Uygulamamla Bağlan” sekmesini açın, Meta uygulamanızdaki numara kimliğini ve erişim anahtarını girip “Bağlan” düğmesine basın.',
        'Gelen mesajları WhatsApp > Gelen Kutusu sayfasında okuyup yanıtlayın.',
        'WhatsApp > Şablonlar sayfasında “Yeni Şablon” düğmesine basın, metni yazıp “Onaya Gönder” deyin.',
        'Müşterinin son mesajının üzerinden 24 saat geçtiyse sohbette onaylı bir şablon gönderin.',
      ],
      tips: [
        'WhatsApp, son mesajdan 24 saat sonra serbest yazıya izin vermez. Bu bir arıza değil, WhatsApp kuralıdır.',
      ],
      links: [
        { label: 'WhatsApp Bağlantısı', route: '/whatsapp/connection' },
        { label: 'WhatsApp Şablonları', route: '/whatsapp/templates' },
        { label: 'WhatsApp Gelen Kutusu', route: '/whatsapp' },
      ],
      keywords: ['mesaj gönder', 'wp', 'whatsapp business', 'müşteri mesajı'],
    },
    {
      id: 'comm-bot',
      title: 'WhatsApp menü botu',
      intent: 'Müşteri yazınca bot karşılar; menünüzü, sipariş ve iletişim seçeneklerini düğmelerle sunar.',
      modules: ['whatsapp'],
      prerequisites: [{ label: 'WhatsApp bağlantısı', route: '/whatsapp/connection' }],
      steps: [
        'WhatsApp > Menü Botu sayfasında “Menü botu açık” kutusunu işaretleyin.',
        'Karşılama mesajını yazın, botu başlatacak kelimeleri ekleyin: menü, sipariş, fiyat.',
        'Düğme adlarını isterseniz değiştirin ve “Ayarları Kaydet” düğmesine basın.',
        'Başka bir telefondan mesaj atıp deneyin.',
      ],
      tips: ['Menü linki alanını boş bırakırsanız bot QR menünüzün adresini gönderir.'],
      links: [{ label: 'WhatsApp Menü Botu', route: '/whatsapp/menu-bot' }],
      keywords: ['otomatik cevap', 'chatbot', 'karşılama mesajı'],
    },
    {
      id: 'comm-payment-link',
      title: 'Ödeme linkiyle uzaktan tahsilat',
      intent: 'Müşteriniz yanınızda olmadan kartla ödesin: link gönderin, ödeme gelince program haber versin.',
      modules: ['paymentlinks', 'virtual_pos'],
      prerequisites: [{ label: 'Sanal POS ayarları', route: '/virtual-pos' }],
      steps: [
        'Satış & Sipariş > Sanal POS sayfasında “POS Ayarları” sekmesine ödeme kuruluşunuzun verdiği bilgileri girin.',
        'Ödeme Linkleri sayfasında “Yeni Ödeme Linki” düğmesine basın.',
        'Tutarı ve müşteriyi seçip “Ödeme Linki Oluştur” düğmesine basın.',
        'Linki SMS, e-posta veya WhatsApp ile gönderin. Ödenince listede “Ödendi” görünür.',
      ],
      tips: [
        'Linke müşteri bağlayın. Müşterisiz linkte para kasaya ve cari hesaba işlenmez, yalnızca “Ödendi” olarak işaretlenir.',
      ],
      links: [
        { label: 'Ödeme Linkleri', route: '/payment-links' },
        { label: 'Sanal POS', route: '/virtual-pos' },
      ],
      keywords: ['kartla ödeme', 'online tahsilat', 'paytr', 'uzaktan ödeme', 'mail order'],
    },
    {
      id: 'comm-notifications',
      title: 'SMS göndermek ve bildirimleri izlemek',
      intent:
        'Randevu hatırlatması, kampanya ve tek SMS gönderimi bir sayfada: neyin gittiğini, neyin beklediğini görün.',
      modules: ['notifications'],
      steps: [
        'Bildirimler sayfasını açın. Sağ üstte kalan SMS bakiyenizi görürsünüz.',
        'Tek bir kişiye yazmak için “SMS Gönder” sekmesinde numarayı ve mesajı girin.',
        'Bekleyen hatırlatmaları “Zamanlanmış” sekmesinde görün; göndermek istemediğinizi iptal edin.',
        'Kampanyalarınızı “Kampanya Bildirimi” sekmesinden seçtiğiniz müşterilere duyurun.',
      ],
      tips: [
        'Kampanya mesajı göndereceğiniz müşterinin kaydında SMS izni işaretli olmalıdır; izni yalnızca müşteri onay verdiyse açın.',
      ],
      links: [{ label: 'Bildirimler', route: '/notifications' }],
      keywords: ['sms bakiyesi', 'hatırlatma', 'toplu mesaj', 'sms gitmedi'],
    },
  ],
}
