import { useQuery } from '@tanstack/react-query'
import { FileInput, FolderPlus, Package, Plus, Send, Tags, Trash2, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { lowStockQuery } from '@/services/api/products'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'
import { ResponsiveActionBar } from '@/ui/ResponsiveActionBar'
import { TabBar } from '@/ui/TabBar'
import { QuickCreateProductModal } from '../QuickCreateProductModal'
import { BulkRepriceDialog } from './BulkRepriceDialog'
import { CategoriesTab } from './CategoriesTab'
import { DeleteAllProductsDialog } from './DeleteAllProductsDialog'
import { LowStockTab } from './LowStockTab'
import { ProductFeedImportDialog } from './ProductFeedImportDialog'
import { useProductList } from './ProductFilters'
import { ProductList } from './ProductList'
import { SuggestCategoryDialog } from './SuggestCategoryDialog'

type Tab = 'products' | 'categories' | 'lowStock'
type Dialog = 'create' | 'import' | 'reprice' | 'deleteAll' | 'suggestCategory'

export default function ProductsPage() {
  const [tab, setTab] = useState<Tab>('products')
  const [dialog, setDialog] = useState<Dialog | null>(null)
  const close = () => setDialog(null)
  const isOwner = useIsOwner()
  // Held here and not in the list, so that the search and the page survive a look at another tab.
  const list = useProductList()
  return (
    <>
      <PageHeader title="Ürün Yönetimi">
        {tab === 'products' && (
          <ResponsiveActionBar
            actions={[
              {
                key: 'deleteAll',
                label: 'Tüm Ürünleri Sil',
                icon: Trash2,
                look: 'quiet',
                danger: true,
                inlineFrom: 'lg',
                onClick: () => setDialog('deleteAll'),
              },
              {
                key: 'reprice',
                label: 'Tümünü Pazaryerine Aktar',
                icon: Send,
                inlineFrom: 'lg',
                hidden: !isOwner,
                onClick: () => setDialog('reprice'),
              },
              {
                key: 'import',
                label: 'XML İçe Aktar',
                icon: FileInput,
                inlineFrom: 'sm',
                onClick: () => setDialog('import'),
              },
              { key: 'create', label: 'Yeni Ürün', icon: Plus, look: 'primary', onClick: () => setDialog('create') },
            ]}
          />
        )}
        {tab === 'categories' && (
          <Button icon={FolderPlus} onClick={() => setDialog('suggestCategory')}>
            Kategori Öner
          </Button>
        )}
      </PageHeader>
      <ProductTabs tab={tab} onSelect={setTab} />
      {tab === 'products' && <ProductList list={list} />}
      {tab === 'categories' && <CategoriesTab />}
      {tab === 'lowStock' && <LowStockTab />}
      {dialog === 'create' && <QuickCreateProductModal onClose={close} />}
      {dialog === 'import' && <ProductFeedImportDialog onClose={close} />}
      {dialog === 'reprice' && isOwner && <BulkRepriceDialog onClose={close} />}
      {dialog === 'deleteAll' && <DeleteAllProductsDialog onClose={close} />}
      {dialog === 'suggestCategory' && <SuggestCategoryDialog onClose={close} />}
    </>
  )
}

function ProductTabs({ tab, onSelect }: { tab: Tab; onSelect: (tab: Tab) => void }) {
  // The count shows once the tab was opened: it is not worth a request of its own.
  const { data: lowStock } = useQuery({ ...lowStockQuery(), enabled: false })
  return (
    <div className="mb-4">
      <TabBar
        ariaLabel="Ürün yönetimi"
        activeTab={tab}
        onSelect={onSelect}
        tabs={[
          { key: 'products', label: 'Ürünler', icon: Package },
          { key: 'categories', label: 'Kategoriler', icon: Tags },
          { key: 'lowStock', label: 'Düşük Stok', icon: TriangleAlert, count: lowStock?.length },
        ]}
      />
    </div>
  )
}
