import { formatTime } from '@/utils/dates'

/** One line of it; the whole text is its tooltip. */
export const MessageText = ({ text }: { text: string }) => (
  <span title={text} className="block max-w-48 truncate cw-lg:max-w-80 cw-xl:max-w-112 cw-2xl:max-w-160">
    {text}
  </span>
)

export const formatMoment = (time: string) => formatTime(time, 'dd MMM yyyy HH:mm')
