import { createErrorText } from '@/utils/apiErrors'

export const menuErrorText = createErrorText({
  SUBCATEGORY_CATEGORY_MISMATCH: 'Seçilen alt kategori bu kategoriye ait değil.',
  CATEGORY_NOT_FOUND: 'Kategori bulunamadı.',
  SUBCATEGORY_NOT_FOUND: 'Alt kategori bulunamadı.',
  RECIPE_EMPTY: 'Reçeteli ürün için en az bir malzeme eklemelisiniz.',
  RECIPE_INGREDIENT_NOT_FOUND: 'Reçetedeki malzemelerden biri bulunamadı.',
  RECIPE_UNIT_MISMATCH: 'Reçete birimi malzemenin stok birimiyle uyuşmuyor.',
  RECIPE_INVALID_QUANTITY: 'Reçetedeki miktar geçersiz; sıfırdan büyük olmalı.',
  RECIPE_UNIT_REQUIRED: 'Reçetedeki her malzeme için birim gerekli.',
  RECIPE_SELF_REFERENCE: 'Bir ürün kendi reçetesinde malzeme olarak kullanılamaz.',
})
