import { useState } from 'react'
import { Button } from '@/ui/Button'
import { ConfirmDialog } from '@/ui/ConfirmDialog'

/** Clears a half-filled form. It is kept when the user leaves the page, so this is the only way to discard it. */
export function ClearForm({ onClear }: { onClear: () => void }) {
  const [isAsking, setAsking] = useState(false)
  return (
    <>
      <Button look="quiet" className="mr-auto" onClick={() => setAsking(true)}>
        Formu Temizle
      </Button>
      <ConfirmDialog
        isOpen={isAsking}
        title="Formu Temizle"
        message="Girilen tüm bilgiler ve satırlar silinsin mi?"
        confirmText="Temizle"
        onConfirm={onClear}
        onClose={() => setAsking(false)}
      />
    </>
  )
}
