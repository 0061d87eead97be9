/*
 * Shows the map, QR code and link components with fixed sample values. The section holds no state;
 * the two buttons pass the same text that the QR code displays to the functions that save it as a
 * picture.
 */
import { Circle, Marker, Popup } from 'react-leaflet'
import { Button } from '../Button'
import { CopyValueButton } from '../CopyValueButton'
import { KeyValueRow } from '../KeyValueRow'
import { MapView } from '../MapView'
import { mapPin } from '../mapIcons'
import { QrCode } from '../QrCode'
import { saveQrPng, saveQrSvg } from '../qrPicture'
import { ShareLinkField } from '../ShareLinkField'
import { StarRating } from '../StarRating'
import { Example, Section } from './Example'

/**
 * Made once, so the marker gets the same icon object with each render and Leaflet needn't replace
 * it.
 */
const PIN = mapPin()
const MENU = 'https://menu.korvanta.example/lezzet-evi?masa=42'

/**
 * Map, marker and circle repeat the same point, latitude first, so they share one centre; the
 * circle's radius is in metres. The map gets its height from `h-72`, as Leaflet doesn't give its
 * container one. The row with `null` shows a missing value.
 */
export const MediaExamples = () => (
  <Section title="Harita, kod ve bağlantılar">
    <Example name="MapView, mapPin">
      <MapView center={[41.0107, 28.968]} zoom={14} className="h-72">
        <Marker position={[41.0107, 28.968]} icon={PIN}>
          <Popup>Kapalı Çarşı</Popup>
        </Marker>
        <Circle center={[41.0107, 28.968]} radius={400} />
      </MapView>
    </Example>
    <Example name="QrCode, saveQrPng, saveQrSvg">
      <div className="flex items-end gap-4">
        <QrCode value={MENU} label="Masa 42 menüsü" />
        <Button look="secondary" onClick={() => saveQrPng(MENU, 'masa-qr-42.png')}>
          PNG
        </Button>
        <Button look="secondary" onClick={() => saveQrSvg(MENU, 'menu-qr.svg')}>
          SVG
        </Button>
      </div>
    </Example>
    <Example name="KeyValueRow, StarRating, CopyValueButton, ShareLinkField">
      <KeyValueRow label="IBAN" mono value="TR33 0006 1005 1978 6457 8413 26" />
      <KeyValueRow label="Puan" value={<StarRating rating={3.6} />} />
      <KeyValueRow label="Not" value={null} />
      <CopyValueButton value={MENU} />
      <ShareLinkField label="Menü bağlantısı" url={MENU} shareText="Dijital menümüz:" />
    </Example>
  </Section>
)
