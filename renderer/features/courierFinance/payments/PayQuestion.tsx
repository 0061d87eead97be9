/*
 * Asks for confirmation before a courier is paid, naming the courier and the amount.
 */
import { HandCoins } from 'lucide-react'
import { ConfirmDialog, type ConfirmDialogProps } from '@/ui/ConfirmDialog'
import { formatTlAmount } from '@/utils/money'

interface PayQuestionProps extends Pick<ConfirmDialogProps, 'confirmText' | 'save' | 'onConfirm' | 'onClose'> {
  courier: string | undefined
  amount: number | undefined
}

/**
 * The default name applies while the courier's name is unknown. Dialog properties are spread last
 * and passed on unchanged.
 */
export const PayQuestion = ({ courier = 'Kurye', amount, ...dialog }: PayQuestionProps) => (
  <ConfirmDialog
    type="info"
    icon={HandCoins}
    title="Kurye Ödemesi"
    message={`${courier}: ${formatTlAmount(amount)} ödensin mi?`}
    {...dialog}
  />
)
