import toast from 'react-hot-toast'

/** Deletes waiting writes for good, once the user has agreed, and shows the result. */
export async function deleteWrites(question: string, remove: () => Promise<number>, failure: string) {
  if (!window.confirm(question)) return
  try {
    const count = await remove()
    if (count > 0) toast.success(`${count} işlem silindi.`)
    else toast.error('Silinemedi (oturum doğrulanamadı).')
  } catch {
    toast.error(failure)
  }
}
