/*
 * Holds the catalogue of register brands and finds a row by the text in a register setting. The
 * rows only describe a brand, with its protocol family, connections, port, status and a note in
 * Turkish, and drive no device themselves. The handlers give the whole list to the page, while
 * adapters look up display names here for their messages. What a row leaves out is left to
 * fiscalBrand.
 */
import { type FiscalBrandDefinition, fiscalBrand } from '@bridge/fiscal'

/**
 * Shared by the makers about which there is nothing more to say. A change here shows in each of
 * their rows.
 */
const MAKER_NOTES = 'GMP-3. Üretici SDK bekleniyor. Port doğrulanmalı.'

/** A newly approved maker is one more row here. */
export const FISCAL_BRANDS: readonly FiscalBrandDefinition[] = [
  fiscalBrand('simulator', 'Sanal Yazar Kasa (Test)', {
    protocolFamily: 'SIMULATOR',
    supportedConnections: ['network'],
    defaultPort: 4000,
    adapterStatus: 'IMPLEMENTED',
    notes: 'Geliştirme/test için tools/virtual-fiscal-register JSON/TCP protokolü. Uçtan uca GERÇEK çalışır.',
  }),
  fiscalBrand('manual', 'Manuel Mod (Cihaza Bağlanma)', {
    protocolFamily: 'MANUAL',
    adapterStatus: 'MANUAL_ONLY',
    notes: 'Cihaza komut gönderilmez; kartı kullanıcı cihazda kendi okutur. Yasal belge e-faturadır.',
  }),
  fiscalBrand('hugin', 'Hugin', {
    notes:
      "GMP-3. Kablo protokolü Hugin'in açık FP300 SDK'sından taşındı; kodlama ve çözümleme byte byte doğrulandı. Entegre fiş için CRC-16 (CalculateCRC) doğrulaması ve RSA/3DES eşlemesinin saha testi bekleniyor. SDK varsayılan port vermez; portu cihazın ayarlarından girin. Kasadaki yerel sidecar servisi Hugin'in kütüphanesini sarar: mock modda uçtan uca test edildi, gerçek modda kütüphane ve cihaz bağlanana kadar NOT_CONFIGURED döner. Bu yüzden durum PENDING_SDK.",
  }),
  fiscalBrand('ingenico', 'Ingenico', {
    notes: "GMP-3. Üretici SDK/protokol byte'ları bekleniyor. Port doğrulanmalı.",
  }),
  fiscalBrand('profilo', 'Profilo', { notes: MAKER_NOTES }),
  fiscalBrand('beko', 'Beko (Token)', {
    supportedConnections: ['usb', 'serial'],
    notes:
      'X30TR, 300TR ve 330TR (Token) modelleri. Marka Beko; üretici, teknoloji ve entegrasyon ortağı Token Finansal Teknolojiler A.Ş. Entegrasyon için cihaz başına yıllık Token X Store aktivasyonu, TokenX Connect sürücüsü ve servisi ile Token onaylı entegratör sözleşmesi gerekir. Bağlantı USB/COM (USB-RS232); cihaz MENÜ>AYARLAR>HARİCİ CİHAZ MODU altında "TokenX Connect" moduna alınır. Açık SDK yoktur. Yerel sidecar servisi cihazı beko markasıyla sürer: mock modda MOCK-BEKO, gerçek modda TokenX Connect ve aktivasyon hazır olana kadar NOT_CONFIGURED döner. Bu yüzden durum PENDING_SDK.',
  }),
  fiscalBrand('token', 'Token (Tokentech)', { notes: 'GMP-3. Tokentech SDK bekleniyor. Port doğrulanmalı.' }),
  fiscalBrand('pavo', 'Pavo', { notes: MAKER_NOTES }),
  fiscalBrand('inpos', 'InPOS', {
    notes:
      'GMP-3. InPOS yerel servis portu (sıklıkla 59000 olarak anılır) doğrulanmalı; doğrulanana kadar null. SDK bekleniyor.',
  }),
  fiscalBrand('verifone', 'Verifone', { notes: MAKER_NOTES }),
  fiscalBrand('olivetti', 'Olivetti', { notes: MAKER_NOTES }),
  fiscalBrand('datecs', 'Datecs', { notes: MAKER_NOTES }),
  fiscalBrand('pax', 'PAX', { notes: MAKER_NOTES }),
  fiscalBrand('pusula', 'Pusula (Mikro)', { notes: 'GMP-3. Mikro/Pusula SDK bekleniyor. Port doğrulanmalı.' }),
  fiscalBrand('seneka', 'Seneka', { notes: MAKER_NOTES }),
  fiscalBrand('esnetpos', 'EsnetPOS', { notes: 'GMP-3. Esnet SDK bekleniyor. Port doğrulanmalı.' }),
  fiscalBrand('kapan', 'Kapan', { notes: MAKER_NOTES }),
  fiscalBrand('wincor', 'Wincor Nixdorf', { notes: MAKER_NOTES }),
  fiscalBrand('epos', 'EPOS', { notes: MAKER_NOTES }),
  fiscalBrand('other', 'Diğer / Listede Yok', {
    protocolFamily: 'UNKNOWN',
    notes: 'Katalogda olmayan cihaz. Manuel mod önerilir; entegre mod için üretici protokolü doğrulanmalı.',
  }),
]

// Not `toLocaleLowerCase('tr')`: INPOS must match the key "inpos", not "ınpos".
const lowerCase = (text: string) => text.trim().toLowerCase()

/** By key or by display name, as the server may have stored either. */
export function findBrand(text: string): FiscalBrandDefinition | undefined {
  // Keys are searched through the whole list before display names, so a key wins over an equal
  // display name further up. For example, " PAX " becomes "pax" and matches a key, while "Beko
  // (Token)" becomes "beko (token)", matches no key and is found by display name. The text "token"
  // gives the row with that key, not the Beko row. Keys are compared as written above, so a new
  // row needs its key in lower case and without outer spaces. Text that matches neither gives
  // undefined.
  const name = lowerCase(text)
  return (
    FISCAL_BRANDS.find(({ key }) => key === name) ?? FISCAL_BRANDS.find(brand => lowerCase(brand.displayName) === name)
  )
}

/**
 * Takes any object with a brand, such as a register setting. "pax" gives "PAX", and text that
 * matches no row comes back unchanged, so a message can still show what was stored.
 */
export const brandName = ({ brand }: { brand: string }) => findBrand(brand)?.displayName ?? brand
