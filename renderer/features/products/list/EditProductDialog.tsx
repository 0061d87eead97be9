import type { ProductIngredient } from '@/services/api/ingredients'
import { type Product, type ProductInput, productQuery, productsApi } from '@/services/api/products'
import { EditedRecord } from '@/ui/EditedRecord'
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

export const EditProductDialog = ({ productId, ...dialog }: EditProductDialogProps) => (
  <EditedRecord
    query={productQuery(productId)}
    title="Ürün Düzenle"
    errorText="Ürün yüklenemedi"
    onClose={dialog.onClose}
  >
    {product => <OpenedForm product={product} {...dialog} />}
  </EditedRecord>
)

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
