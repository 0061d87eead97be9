import toast from 'react-hot-toast'
import { ingredientsApi, type ProductIngredient } from '@/services/api/ingredients'

/** Called after the product itself was saved: a failure is shown, but doesn't make the whole save fail. */
export const saveIngredients = (productId: string, ingredients: ProductIngredient[]) =>
  ingredientsApi.setProductIngredients(productId, ingredients).catch(() => {
    toast.error('Malzeme bilgileri kaydedilirken hata oluştu')
  })
