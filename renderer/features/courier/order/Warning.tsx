import { Notice } from '@/ui/Notice'
/** A warning inside a question. Renders nothing without a text. */
export const Warning = ({ text }: { text?: string }) =>
  text && (
    <Notice tone="amber" className="mt-3">
      {text}
    </Notice>
  )
