/*
 * Puts the product list, the categories and the low-stock table behind three tabs, with header
 * buttons that depend on the open tab. The buttons only store the name of a dialog; the dialog
 * itself is mounted at the end of the page and unmounted when it calls `close`. As one value holds
 * that name, two of these dialogs can't be open together.
 */
import { useQuery } from '@tanstack/react-query'
import { FileInput, FolderPlus, Package, Plus, Send, Tags, Trash2, TriangleAlert } from 'lucide-react'
import { useState } from 'react'
import { QuickCreateProductModal } from '@/common/products/QuickCreateProductModal'
import { lowStockQuery } from '@/services/api/products'
import { useIsOwner } from '@/services/session'
import { Button } from '@/ui/Button'
import { PageHeader } from '@/ui/PageHeader'
import { TabBar } from '@/ui/TabBar'
import { BulkRepriceDialog } from './BulkRepriceDialog'
import { CategoriesTab } from './CategoriesTab'
import { DeleteAllProductsDialog } from './DeleteProductDialogs'
import { LowStockTab } from './LowStockTab'
import { ProductFeedImportDialog } from './ProductFeedImportDialog'
import { ProductList, useProductList } from './ProductList'
import { SuggestCategoryDialog } from './SuggestCategoryDialog'

/**
 * These names are also the keys in ProductTabs, and each needs its own line in the page that
 * mounts its content.
 */
type Tab = 'products' | 'categories' | 'lowStock'
type Dialog = 'create' | 'import' | 'reprice' | 'deleteAll' | 'suggestCategory'

/**
 * Only the open tab's content is mounted. Leaving the product list therefore discards what
 * ProductList holds itself, such as the product being edited, while the state in `list` stays.
 */
export default function ProductsPage() {
  const [tab, setTab] = useState<Tab>('products')
  const [dialog, setDialog] = useState<Dialog | null>(null)
  const close = () => setDialog(null)
  // Checked for the button and again for the dialog, so an open reprice dialog disappears as well
  // if the user stops being the owner.
  const isOwner = useIsOwner()
  // Here, so that a visit to another tab keeps the search and the page.
  const list = useProductList()
  return (
    <>
      <PageHeader title="Ürün Yönetimi">
        {tab === 'products' && (
          <>
            <Button look="quiet" icon={Trash2} onClick={() => setDialog('deleteAll')}>
              Tüm Ürünleri Sil
            </Button>
            {isOwner && (
              <Button look="secondary" icon={Send} onClick={() => setDialog('reprice')}>
                Tümünü Pazaryerine Aktar
              </Button>
            )}
            <Button look="secondary" icon={FileInput} onClick={() => setDialog('import')}>
              XML İçe Aktar
            </Button>
            <Button icon={Plus} onClick={() => setDialog('create')}>
              Yeni Ürün
            </Button>
          </>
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

/**
 * With `enabled: false` this component only watches the cache entry that LowStockTab fills through
 * the same query options. Until then `lowStock` is undefined and the tab gets no count; once three
 * rows are loaded the count is 3, and an empty list gives 0.
 */
function ProductTabs({ tab, onSelect }: { tab: Tab; onSelect: (tab: Tab) => void }) {
  // Known once somebody looked: the count is no reason to ask.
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
