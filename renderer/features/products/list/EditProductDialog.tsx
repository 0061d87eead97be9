import { useQuery } from '@tanstack/react-query'
import type { ProductIngredient } from '@/services/api/ingredients'
import { type Product, type ProductInput, productQuery, productsApi } from '@/services/api/products'
import { ErrorState } from '@/ui/ErrorState'
import { LoadingState } from '@/ui/loading'
import { Modal } from '@/ui/Modal'
import { discardDroppedPictures } from '@/ui/pictures'
import { useWrite } from '@/ui/useWrite'
import { showReviewNotice } from '../ApprovalWidgets'
import { ProductFormDialog } from '../form/ProductFormDialog'
import { saveIngredients } from '../form/saveIngredients'
import { hasReviewedContentChanged } from '../listingApproval'

interface EditProductDialogProps {
  productId: string
  hasApprovals: boolean
  onClose: () => void
}

/**
 * Saving sends every field, so the form starts from the product as it is now: a row of the list may be minutes old, and
 * would undo newer prices.
 */
export function EditProductDialog({ productId, hasApprovals, onClose }: EditProductDialogProps) {
  const product = useQuery(productQuery(productId))
  if (product.data) return <OpenedForm product={product.data} hasApprovals={hasApprovals} onClose={onClose} />
  return (
    <Modal title="Ürün Düzenle" onClose={onClose}>
      {product.isError ? (
        <ErrorState message="Ürün yüklenemedi" onRetry={() => product.refetch()} />
      ) : (
        <LoadingState message="Yükleniyor..." />
      )}
    </Modal>
  )
}

interface OpenedFormProps extends Omit<EditProductDialogProps, 'productId'> {
  product: Product
}

function OpenedForm({ product, hasApprovals, onClose }: OpenedFormProps) {
  const update = useWrite({
    async send({ input, ingredients }: { input: ProductInput; ingredients?: ProductIngredient[] }) {
      await productsApi.update(product.id, input)
      if (ingredients) await saveIngredients(product.id, ingredients)
    },
    changes: ['products'],
    done: 'Ürün başarıyla güncellendi',
    failed: 'Ürün güncellenirken hata oluştu',
    toastsFailure: true,
    onDone(_, { input }) {
      discardDroppedPictures(product.images ?? [], input.images)
      if (hasApprovals && hasReviewedContentChanged(product, input)) showReviewNotice()
    },
    onClose,
  })
  return (
    <ProductFormDialog
      product={product}
      save={update}
      onSave={(input, ingredients) => update.run({ input, ingredients })}
      onClose={onClose}
    />
  )
}
