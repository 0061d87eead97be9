/*
 * Manages the zones and tables of a restaurant and prints the QR codes of its tables. The page
 * waits for both lists and then hands them to `Floor`, which holds the selected zone and shares it
 * between the zone list and the table grid. What else appears depends on who is looking: order
 * settings and brands are for an owner outside the setup of a business. The QR codes also need the
 * public link of the menu site, so without it printing is disabled.
 */
import { useQuery } from '@tanstack/react-query'
import { Printer } from 'lucide-react'
import { useState } from 'react'
import { useMenuSiteSettings } from '@/features/menu/menuSite'
import { restoBrandsQuery } from '@/services/api/restoBrands'
import { restoOrderSettingsQuery } from '@/services/api/restoOrderSettings'
import { type RestoTable, type RestoZone, restoTablesQuery, restoZonesQuery } from '@/services/api/restoTables'
import { useIsOwner } from '@/services/session'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { Button } from '@/ui/Button'
import { ErrorState } from '@/ui/ErrorState'
import { PageLoader } from '@/ui/loading'
import { Notice } from '@/ui/Notice'
import { PageHeader } from '@/ui/PageHeader'
import { brandMenuBaseUrl } from '@/utils/brands'
import { MENU_SITE_URL } from '@/utils/build'
import { BrandList } from './setup/BrandList'
import { OrderSettingsCards } from './setup/OrderSettingsCards'
import { MISSING_PUBLIC_LINK_MESSAGE, printTableQrSheet } from './setup/qrSheet'
import { TableGrid } from './setup/TableGrid'
import { ZoneList } from './setup/ZoneList'

/** Sets up a restaurant's floor: its zones, its tables and their QR codes. */
export default function RestoTablesPage() {
  const zones = useQuery(restoZonesQuery())
  const tables = useQuery(restoTablesQuery())
  // Data is tested before errors on purpose. If a later reload fails, the old lists are still
  // there, so `Floor` stays mounted and keeps its selected zone instead of giving way to an error
  // screen.
  if (zones.data && tables.data) return <Floor zones={zones.data} tables={tables.data} />
  // If both requests fail, the zones are reported first; their retry reloads only them, and the
  // error of the tables follows once the zones have arrived.
  if (zones.isError) return <ErrorState message="Bölgeler yüklenirken hata oluştu" onRetry={zones.refetch} />
  if (tables.isError) return <ErrorState message="Masalar yüklenirken hata oluştu" onRetry={tables.refetch} />
  return <PageLoader />
}

interface FloorProps {
  zones: readonly RestoZone[]
  tables: readonly RestoTable[]
}

function Floor({ zones, tables }: FloorProps) {
  // Holds the id, not the zone, so the grid gets the zone's current data after each reload, and
  // `undefined` if the zone is no longer in the list.
  const [zoneId, setZoneId] = useState<string>()
  // An administrator who sets up the business sees only its zones and tables, not its order settings and brands.
  const isSetup = useTenantSetupContext() !== null
  const isOwnerView = useIsOwner() && !isSetup
  // The requests form a chain: settings are fetched only for an owner's view, and brands only once
  // those settings say that several brands are enabled. While the settings load, `hasBrands` is
  // false.
  const { data: settings } = useQuery({ ...restoOrderSettingsQuery(), enabled: isOwnerView })
  const hasBrands = isOwnerView && settings?.multiBrandEnabled === true
  // A disabled query can still return cached brands, so `ZoneList` below gets them only when
  // `hasBrands` is true.
  const { data: brands = [] } = useQuery({ ...restoBrandsQuery(), enabled: hasBrands })
  // `isSiteKnown` tells a link that is missing from one that hasn't loaded yet. Printing is
  // disabled in both cases, but the notice appears only in the first, so it doesn't flash up
  // during loading.
  const { data: site, isSuccess: isSiteKnown } = useMenuSiteSettings()
  const publicSlug = site?.publicSlug ?? ''
  const missingLinkText = isSetup
    ? 'İşletmenin QR menü linki henüz oluşturulmamış; masa QR kodları link oluşturulunca kullanılabilir'
    : MISSING_PUBLIC_LINK_MESSAGE
  return (
    <>
      <PageHeader title="Bölgeler & Masalar" subtitle="Restoran bölgelerini ve masalarını yönetin">
        <Button
          look="secondary"
          icon={Printer}
          disabled={!publicSlug}
          title={publicSlug ? 'Tüm aktif masaların QR kodlarını yazdır' : missingLinkText}
          onClick={() => printTableQrSheet({ tables, zones, publicSlug })}
        >
          QR'ları Yazdır
        </Button>
      </PageHeader>
      <div className="space-y-6">
        {isSiteKnown && !publicSlug && <MissingLinkNote isSetup={isSetup} />}
        {isOwnerView && <OrderSettingsCards />}
        {hasBrands && <BrandList menuUrl={brandMenuBaseUrl(site ?? {}, MENU_SITE_URL)} />}
        <div className="grid items-start gap-6 cw-md:grid-cols-[18rem_minmax(0,1fr)]">
          <ZoneList
            zones={zones}
            tables={tables}
            brands={hasBrands ? brands : undefined}
            selectedId={zoneId}
            onSelect={setZoneId}
          />
          <TableGrid
            tables={tables}
            zones={zones}
            zone={zones.find(({ id }) => id === zoneId)}
            publicSlug={publicSlug}
            missingLinkText={missingLinkText}
            isServed={!isSetup}
          />
        </div>
      </div>
    </>
  )
}

/**
 * Someone setting up the business for its owner learns that zones and tables can be added
 * meanwhile; the owner is told where to create the link.
 */
const MissingLinkNote = ({ isSetup }: { isSetup: boolean }) => (
  <Notice tone="amber">
    {isSetup ? (
      'İşletmenin QR menü linki henüz oluşturulmamış. Bölge ve masaları yine de ekleyebilirsiniz; masa QR kodları link oluşturulunca kullanılabilir.'
    ) : (
      <>
        Masa QR kodlarını kullanabilmek için önce <strong>Sistem Ayarları &gt; Online Randevu</strong> bölümünden
        işletme linkinizi oluşturun.
      </>
    )}
  </Notice>
)
