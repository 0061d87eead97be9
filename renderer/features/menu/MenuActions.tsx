/*
 * Shows the action bar for the whole menu and opens the dialog, file import or export behind each
 * button. One state value names the open dialog, so two can't be open together, and every dialog
 * gets the same `close`. Imports and exports run through hooks instead, whose progress flags flow
 * back into the labels and disabled states of the buttons. Tenant setup and the user's rights
 * decide which buttons are hidden. The file inputs that belong to the imports are rendered next to
 * the bar, not in it.
 */
import {
  BookImage,
  Carrot,
  FileDown,
  FileSpreadsheet,
  Images,
  PackagePlus,
  Printer,
  ScanText,
  Store,
} from 'lucide-react'
import { useState } from 'react'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { useCanOpen } from '@/ui/pageAccess'
import { ResponsiveActionBar } from '@/ui/ResponsiveActionBar'
import { BulkProductGroupDialog } from './catalogue/BulkProductGroupDialog'
import { IngredientsDialog } from './catalogue/IngredientsDialog'
import { useMayChooseGroup } from './catalogue/productGroups'
import { StockSyncDialog } from './catalogue/StockSyncDialog'
import { useExcelImport } from './catalogue/useExcelImport'
import { useMenuExports } from './catalogue/useMenuExports'
import { PlatformMenuDialog } from './platforms/PlatformMenuDialog'
import { MenuScan } from './scan/MenuScan'
import { MenuExportTemplateHint, useSelectedMenuTemplateLabel } from './site/MenuExportTemplateHint'
import { MenuImagesDialog } from './site/MenuImagesDialog'

/**
 * Each name must match one of the conditions at the end of the JSX. A name without such a line
 * would set the state and show nothing.
 */
type Dialog = 'scan' | 'images' | 'ingredients' | 'productGroups' | 'stockSync' | 'platforms'

/** The buttons for the menu as a whole, and the dialogs that they open. */
export function MenuActions({ hasApprovals }: { hasApprovals: boolean }) {
  // The context is null outside tenant setup. During setup the exports, ingredients, stock sync
  // and platform menu are hidden, while both imports, the menu scan and the menu images stay.
  const isSetup = useTenantSetupContext() !== null
  const mayChooseGroup = useMayChooseGroup()
  // Borrows the access right of another page: whoever can't open the integrations page doesn't get
  // the platform menu button here either.
  const readsPlatforms = useCanOpen('/courier/integrations')
  // Undefined means that no dialog is open. A dialog is mounted only while its name is set, so its
  // own state is dropped on closing and starts afresh the next time.
  const [dialog, setDialog] = useState<Dialog>()
  const close = () => setDialog(undefined)
  // One call for each kind of import, so each has its own pending flag and file input. While
  // categories are being imported, the item button stays usable.
  const categoryImport = useExcelImport('categories')
  const itemImport = useExcelImport('items')
  // Switched off in setup, in step with the two export buttons, which are hidden there.
  const exports = useMenuExports({ enabled: !isSetup })
  const template = useSelectedMenuTemplateLabel()
  // Shared by the tooltips of both exports. With a template label "Klasik" it ends in " (Klasik)";
  // without a label the brackets are left out as well.
  const inTemplate = `seçili QR menü şablonunuzla${template ? ` (${template})` : ''}`
  return (
    <>
      <ResponsiveActionBar
        actions={[
          {
            key: 'category-excel',
            label: categoryImport.isPending ? 'Aktarılıyor...' : 'Kategori Excel',
            title: "Kategorileri Excel'den içe aktar",
            icon: FileSpreadsheet,
            inlineFrom: '2xl',
            disabled: categoryImport.isPending,
            onClick: categoryImport.chooseFile,
          },
          {
            key: 'item-excel',
            label: itemImport.isPending ? 'Aktarılıyor...' : 'Ürün Excel',
            title: "Ürünleri Excel'den içe aktar",
            icon: FileSpreadsheet,
            inlineFrom: '2xl',
            disabled: itemImport.isPending,
            onClick: itemImport.chooseFile,
          },
          {
            key: 'menu-scan',
            label: 'Menü Oluştur',
            title:
              "Menünüzün fotoğraflarından / PDF'inden ürünleri, kategorileri ve fiyatları yapay zekâyla okuyup menüye ekleyin",
            icon: ScanText,
            look: 'primary',
            // The scan is the one dialog that also needs `hasApprovals`, which the page works out
            // and passes down.
            onClick: () => setDialog('scan'),
          },
          {
            key: 'menu-images',
            label: 'Menü Görselleri',
            title: 'Menü kapak/arka plan görselleri — kapak görseli PDF ve baskı çıktısında da kullanılır',
            icon: BookImage,
            inlineFrom: 'lg',
            onClick: () => setDialog('images'),
          },
          {
            key: 'export-pdf',
            label: exports.running === 'pdf' ? 'Hazırlanıyor...' : 'PDF İndir',
            title: `Menünüzü ${inTemplate} baskıya hazır PDF olarak indirin`,
            icon: FileDown,
            inlineFrom: 'xl',
            hidden: isSetup,
            disabled: exports.running !== undefined,
            // `running` names the export under way. Either value disables both buttons, so a
            // second export can't be started from here meanwhile, but only the button of the
            // running one changes its label.
            onClick: () => exports.start('pdf'),
          },
          {
            key: 'export-images',
            label: exports.running === 'images' ? 'Hazırlanıyor… (sayfa render ediliyor)' : 'Baskı Görseli (JPEG)',
            title: `Menünüzü ${inTemplate} baskıya hazır yüksek çözünürlüklü JPEG'ler (300 DPI, ZIP) olarak indirin`,
            icon: Images,
            inlineFrom: '2xl',
            hidden: isSetup,
            disabled: exports.running !== undefined,
            onClick: () => exports.start('images'),
          },
          {
            key: 'ingredients',
            label: 'Malzemeler',
            title: 'Malzeme tanımlarını yönet (ekstra/çıkarılabilir malzemeler)',
            icon: Carrot,
            inlineFrom: 'md',
            hidden: isSetup,
            onClick: () => setDialog('ingredients'),
          },
          {
            key: 'bulk-group',
            label: 'Ürün Gruplarını Ayarla',
            title: 'Seçtiğiniz ürünlerin ürün grubunu (yazıcı ataması) topluca güncelleyin',
            icon: Printer,
            inlineFrom: 'lg',
            hidden: !mayChooseGroup,
            // Depends on the right to choose a group alone. Unlike its neighbours, this button
            // isn't tied to `isSetup`.
            onClick: () => setDialog('productGroups'),
          },
          {
            key: 'stock-sync',
            label: 'Stok Senkronizasyon',
            title: 'Stok kartı olmayan menü ürünleri için toplu stok kartı oluştur',
            icon: PackagePlus,
            inlineFrom: 'never',
            hidden: isSetup,
            onClick: () => setDialog('stockSync'),
          },
          {
            key: 'platform-menu',
            label: 'Platform Menüsü',
            title: 'Platform (Trendyol/Getir) menüsünü aktar veya kendi menünle karşılaştır',
            icon: Store,
            inlineFrom: 'xl',
            hidden: isSetup || !readsPlatforms,
            // Needs both conditions: outside setup, and access to the platforms.
            onClick: () => setDialog('platforms'),
          },
        ]}
      />
      {!isSetup && <MenuExportTemplateHint />}
      {categoryImport.fileInput}
      {itemImport.fileInput}
      {dialog === 'scan' && <MenuScan hasApprovals={hasApprovals} onClose={close} />}
      {dialog === 'images' && <MenuImagesDialog onClose={close} />}
      {dialog === 'ingredients' && <IngredientsDialog onClose={close} />}
      {dialog === 'productGroups' && <BulkProductGroupDialog onClose={close} />}
      {dialog === 'stockSync' && <StockSyncDialog onClose={close} />}
      {dialog === 'platforms' && <PlatformMenuDialog onClose={close} />}
    </>
  )
}
