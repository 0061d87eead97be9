/*
 * Creates a product from a dialog that other forms can open, then hands the new product back to
 * them. The form's input goes through `create.run` to `send`, and what `send` returns arrives in
 * `onDone`.
 */
import type { ProductIngredient } from '@/services/api/ingredients'
import { type Product, type ProductInput, productsApi } from '@/services/api/products'
import { selectCreated } from '@/shell/quickCreate'
import { useWrite } from '@/ui/useWrite'
import { showReviewNotice, useOnlineApprovalSummary } from './ApprovalWidgets'
import { ProductFormDialog } from './form/ProductFormDialog'
import { createdProduct } from './form/productForm'
import { saveIngredients } from './form/saveIngredients'

interface QuickCreateProductModalProps {
  onClose: () => void
  /** Gets the new product, so that the calling form can select it. */
  onCreated?: (product: Product) => void
}

interface NewProduct {
  input: ProductInput
  ingredients?: ProductIngredient[]
}

/** "Yeni Ürün", the one way to enter a product. */
export function QuickCreateProductModal({ onClose, onCreated }: QuickCreateProductModalProps) {
  // Null also means "still loading", so the review notice appears only if the summary has arrived
  // by the time the product is saved.
  const hasApprovals = useOnlineApprovalSummary('product') !== null
  const create = useWrite({
    async send({ input, ingredients = [] }: NewProduct, { idempotencyKey }) {
      const product = createdProduct(await productsApi.create(input, idempotencyKey), input)
      // Ingredients are stored under the product's id, so the product must be created first.
      // Without a product in the answer, or with no ingredients, this step is skipped.
      if (product && ingredients.length > 0) await saveIngredients(product.id, ingredients)
      return product
    },
    changes: ['products'],
    done: 'Ürün başarıyla oluşturuldu',
    failed: 'Ürün oluşturulurken hata oluştu',
    toastsFailure: true,
    onDone(product) {
      if (hasApprovals) showReviewNotice()
      selectCreated(product, onCreated)
    },
    onClose,
  })
  return (
    <ProductFormDialog
      save={create}
      onSave={(input, ingredients) => create.run({ input, ingredients })}
      onClose={onClose}
    />
  )
}
