/*
 * Joins the product form to the write that saves a new product. The product is created first, its
 * ingredients are saved under the id from the answer, and the result then goes to the opener
 * through handOver before the dialog closes.
 */
import type { ProductIngredient } from '@/services/api/ingredients'
import { PRODUCT_QUERIES, type Product, type ProductInput, productsApi } from '@/services/api/products'
import { useWrite } from '@/ui/useWrite'
import { showReviewNotice, useApprovalSummary } from '../approval/ApprovalWidgets'
import { handOver } from '../quickCreate'
import { ProductFormDialog } from './ProductFormDialog'
import { createdProduct } from './productForm'
import { saveIngredients } from './saveIngredients'

interface QuickCreateProductModalProps {
  onClose: () => void
  /** Gets the new product, to choose it where the form was opened from. */
  onCreated?: (product: Product) => void
}

interface NewProduct {
  input: ProductInput
  ingredients?: ProductIngredient[]
}

/** "Yeni Ürün", the one way to enter a product. */
export function QuickCreateProductModal({ onClose, onCreated }: QuickCreateProductModalProps) {
  const hasApprovals = useApprovalSummary('product') !== null
  const create = useWrite({
    async send({ input, ingredients = [] }: NewProduct, { idempotencyKey }) {
      // Null when the answer carries no id. The ingredients are then skipped, as there is no id to
      // save them under.
      const product = createdProduct((await productsApi.create(input, idempotencyKey)).data, input)
      if (product && ingredients.length > 0) await saveIngredients(product.id, ingredients)
      return product
    },
    refreshes: PRODUCT_QUERIES,
    done: 'Ürün başarıyla oluşturuldu',
    failed: 'Ürün oluşturulurken hata oluştu',
    onDone(product) {
      if (hasApprovals) showReviewNotice()
      // Takes null as well: if onCreated was given, the user is then asked to choose the product
      // from the list.
      handOver(product, onCreated)
      onClose()
    },
  })
  return (
    <ProductFormDialog
      isSaving={create.isPending}
      onSave={(input, ingredients) => create.run({ input, ingredients })}
      onClose={onClose}
    />
  )
}
