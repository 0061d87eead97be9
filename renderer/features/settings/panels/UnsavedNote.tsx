/**
 * Amber, right-aligned line saying that changes aren't saved yet.
 */
export const UnsavedNote = () => <p className="text-right text-amber-ink">Kaydedilmemiş değişiklikler</p>
