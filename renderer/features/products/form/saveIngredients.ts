import toast from 'react-hot-toast'
import { ingredientsApi, type ProductIngredient } from '@/services/api/ingredients'

/** Comes after the product itself was saved: a failure here is told, but doesn't make the whole a failure. */
export const saveIngredients = (productId: string, ingredients: ProductIngredient[]) =>
  ingredientsApi.setProductIngredients(productId, ingredients).catch(() => {
    toast.error('Malzeme bilgileri kaydedilirken hata oluştu')
  })
