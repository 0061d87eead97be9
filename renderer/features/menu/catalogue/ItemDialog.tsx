/*
 * Creates or edits a menu item in one dialog. For an existing item, ItemDialog first loads the
 * stored record by id and gives that to OpenedForm; a new item opens the form at once. OpenedForm
 * owns the form and the write, and the sections below it read and change the same form object. On
 * submit itemFormFault may refuse the values; otherwise toMenuItemInput turns them into the
 * request. During tenant setup the approval, stock and ingredient sections are left out.
 */
import { useQuery } from '@tanstack/react-query'
import { OnlineApprovalPanel, showReviewNotice } from '@/features/products/ApprovalWidgets'
import {
  type MenuItem,
  menuCategoriesQuery,
  menuItemQuery,
  menuItemsApi,
  menuSubcategoriesQuery,
} from '@/services/api/menu'
import { MenuStockTrackingMode } from '@/services/enums/menu'
import { useTenantSetupContext } from '@/shell/tenantSetup'
import { EditedRecord } from '@/ui/EditedRecord'
import { FormField } from '@/ui/FormField'
import { discardDroppedPictures, PicturesField } from '@/ui/pictures'
import { RecordDialog } from '@/ui/RecordDialog'
import { SearchableSelect } from '@/ui/SearchableSelect'
import { SelectInput } from '@/ui/SelectInput'
import { TextArea, TextInput } from '@/ui/TextInput'
import { useForm } from '@/ui/useForm'
import { useWrite } from '@/ui/useWrite'
import { ComboEditor } from './ComboEditor'
import { ItemIngredients } from './ItemIngredients'
import {
  type ItemFieldsProps,
  type ItemFormValues,
  isReviewedAgain,
  itemFormFault,
  itemFormValues,
  MOST_PICTURES,
  toMenuItemInput,
} from './itemForm'
import { menuErrorText } from './menuErrors'
import { PriceAndPlace } from './PriceAndPlace'
import { groupOptions, useMayChooseGroup, useProductGroups } from './productGroups'
import { StockTracking } from './StockTracking'

/**
 * Shared by the loading state and the opened form, so the title doesn't change when the record
 * arrives.
 */
const EDIT = 'Menü Öğesi Düzenle'

interface ItemDialogProps {
  /** Undefined for a new record. */
  item?: MenuItem
  /** Preselected for a new item. */
  categoryId: string
  /**
   * Governs only the review notice after a save. The approval panel depends on there being a
   * stored item outside tenant setup.
   */
  hasApprovals: boolean
  onClose: () => void
}

export const ItemDialog = ({ item, ...dialog }: ItemDialogProps) =>
  item ? (
    <EditedRecord
      query={menuItemQuery(item.id)}
      title={EDIT}
      errorText="Menü öğesi yüklenemedi"
      onClose={dialog.onClose}
    >
      {stored => <OpenedForm item={stored} {...dialog} />}
    </EditedRecord>
  ) : (
    <OpenedForm {...dialog} />
  )

/**
 * Here item is the freshly loaded record, not the table row that was clicked, so the initial
 * values and later comparisons rest on stored data.
 */
function OpenedForm({ item, categoryId, hasApprovals, onClose }: ItemDialogProps) {
  // A context other than null means that the dialog is used within tenant setup.
  const isSetup = useTenantSetupContext() !== null
  const mayChooseGroup = useMayChooseGroup()
  // Besides filling the form, this is the baseline for pictures: the picture field gets it as the
  // stored images, and onDone compares it with what was sent.
  const initialValues = itemFormValues(item, categoryId)
  const save = useWrite({
    // Receives form values, not request input, so that onDone gets the same form values as sent
    // and can compare their pictures with the initial ones.
    send: (values: ItemFormValues, { idempotencyKey }) => {
      const input = toMenuItemInput(values)
      return item ? menuItemsApi.update(item.id, input) : menuItemsApi.create(input, idempotencyKey)
    },
    changes: ['products'],
    done: item ? 'Menü öğesi başarıyla güncellendi' : 'Menü öğesi başarıyla oluşturuldu',
    failed: item ? 'Menü öğesi güncellenirken hata oluştu' : 'Menü öğesi oluşturulurken hata oluştu',
    errorText: menuErrorText,
    // Works from what was sent rather than from the current form. With pictures A and B stored and
    // only B sent, A is the dropped one. In tenant setup nothing is discarded, just as the picture
    // field is told there to keep its files.
    onDone(_, sent) {
      if (!isSetup) discardDroppedPictures(initialValues.pictures, sent.pictures)
      if (hasApprovals && isReviewedAgain(item, sent)) showReviewNotice()
    },
    onClose,
  })
  // The rows of recipe lines and ingredients are named by an id, but components by their name,
  // because a component needn't be linked to a dish and its menuItemId can be empty.
  const form = useForm({
    initialValues,
    rowNames: { recipeLines: 'productId', ingredients: 'ingredientId', components: 'name' },
    // These fields decide which dishes, recipe and price are sent.
    units: ['isCombo', 'components', 'stockTrackingMode'],
    refuse: itemFormFault,
    onSubmit: save.run,
  })
  // Uploaded files are also kept once a save has failed, since the form stays open with pictures
  // that the next attempt sends again. The cost is locked only in tenant setup and only if the
  // stored item is tracked by recipe; for a new item the comparison yields false and the field
  // stays editable.
  return (
    <RecordDialog
      title={item ? EDIT : 'Yeni Menü Öğesi'}
      size="4xl"
      submitLabel={item ? 'Güncelle' : 'Oluştur'}
      form={form}
      save={save}
      noValidate
      onClose={onClose}
    >
      <div className="space-y-5">
        {item && !isSetup && (
          <OnlineApprovalPanel
            kind="menu_item"
            status={item.onlineApprovalStatus}
            name={item.name}
            reason={item.onlineApprovalReason}
            itemId={item.id}
          />
        )}
        <div className="grid gap-4 cw-sm:grid-cols-2">
          <CategoryChoice form={form} />
          <FormField label="Ad" required className="cw-sm:col-span-2">
            <TextInput data-first-field placeholder="Menü öğesi adı" {...form.field('name')} />
          </FormField>
          <FormField label="Açıklama" className="cw-sm:col-span-2">
            <TextArea rows={3} placeholder="Menü öğesi açıklaması (opsiyonel)" {...form.field('description')} />
          </FormField>
        </div>
        <PicturesField
          label={`Görseller (en fazla ${MOST_PICTURES})`}
          hint="Önerilen ölçü: 1200×1200 px kare (1:1), JPEG, 1 MB altı. Sınır 10 MB; daha büyük görseller otomatik olarak 2048 px'e küçültülür."
          most={MOST_PICTURES}
          folder="menu-items"
          alt="Ürün görseli"
          images={form.values.pictures}
          onChange={change => form.changeValue('pictures', change)}
          storedImages={initialValues.pictures}
          keepsFiles={isSetup || save.failure !== undefined}
          done="Görsel yüklendi"
        />
        {!isSetup && <StockTracking form={form} />}
        {mayChooseGroup && <ProductGroupChoice form={form} />}
        <PriceAndPlace form={form} isCostLocked={isSetup && item?.stockTrackingMode === MenuStockTrackingMode.Recipe} />
        {!isSetup && <ItemIngredients form={form} />}
        <ComboEditor form={form} item={item} />
      </div>
    </RecordDialog>
  )
}

function CategoryChoice({ form }: ItemFieldsProps) {
  const { categoryId, subCategoryId } = form.values
  const { data: categories } = useQuery(menuCategoriesQuery())
  // Subcategories are read per category, so the query waits until one is chosen, and [] stands in
  // until they arrive.
  const { data: subcategories = [] } = useQuery({
    ...menuSubcategoriesQuery(categoryId),
    enabled: categoryId !== '',
  })
  // Inactive categories are left out unless already chosen: with A active, B and C inactive and C
  // chosen, A and C remain. It's undefined while loading, so the hint to add a category first
  // appears only for a loaded list with no choices.
  const choices = categories?.filter(({ id, isActive }) => isActive || id === categoryId)
  // An inactive subcategory that is already chosen stays on offer, marked "(Pasif)"; without it
  // the select would have no option for its current value.
  return (
    <>
      <FormField label="Kategori" required>
        <SelectInput
          placeholder={choices?.length === 0 ? 'Önce bir kategori ekleyin' : 'Kategori seçin'}
          options={choices?.map(({ id, name }) => ({ value: id, label: name })) ?? []}
          value={categoryId}
          onChange={({ target }) => {
            form.setValue('categoryId', target.value)
            // The subcategory list follows the category, so the old choice must be cleared, or the
            // form would keep an id from the previous category's list.
            form.setValue('subCategoryId', '')
          }}
        />
      </FormField>
      {categoryId && (
        <FormField label="Alt Kategori (opsiyonel)">
          <SelectInput
            placeholder="(Yok)"
            options={subcategories
              .filter(({ id, isActive }) => isActive || id === subCategoryId)
              .map(({ id, name, isActive }) => ({ value: id, label: isActive ? name : `${name} (Pasif)` }))}
            {...form.field('subCategoryId')}
          />
        </FormField>
      )}
    </>
  )
}

/**
 * Rendered only for users who may choose a group. The current id goes into groupOptions along with
 * the groups, so the options can take the present choice into account.
 */
function ProductGroupChoice({ form }: ItemFieldsProps) {
  const groups = useProductGroups()
  const { productGroupId } = form.values
  return (
    <FormField label="Ürün Grubu">
      <SearchableSelect
        placeholder="Ürün grubu seçin..."
        emptyMessage="Ürün grubu bulunamadı"
        options={groupOptions(groups, productGroupId)}
        value={productGroupId}
        onChange={groupId => form.setValue('productGroupId', groupId)}
      />
    </FormField>
  )
}
