import { Notice } from '@/ui/Notice'
/** What has to be known before a decision; nothing without a text. */
export const Warning = ({ text }: { text?: string }) =>
  text && (
    <Notice tone="amber" className="mt-3">
      {text}
    </Notice>
  )
