const PLACE = /\{\{\s*(\d+)\s*\}\}/g

/** How many values a text needs: one with {{1}} and {{3}} needs three. */
export const countTemplateVariables = (text: string | null | undefined) =>
  Math.max(0, ...Array.from((text ?? '').matchAll(PLACE), ([, number]) => Number(number)))

/** The text with the values typed so far. The placeholders of the others stay visible. */
export const previewTemplate = (text: string, values: readonly string[]) =>
  text.replace(PLACE, (_, number) => {
    const value = values[Number(number) - 1] ?? ''
    return value.trim() ? value : `{{${Number(number)}}}`
  })
