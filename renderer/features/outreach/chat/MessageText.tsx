import { splitMessageLinks } from './addresses'

/** Shows a message with clickable addresses. Strangers write them, hence `rel`. */
export const MessageText = ({ text, linkClass }: { text: string; linkClass: string }) => (
  <p className="whitespace-pre-wrap wrap-anywhere">
    {splitMessageLinks(text).map((piece, index) =>
      piece.isLink ? (
        <a
          key={index}
          href={piece.text}
          target="_blank"
          rel="noopener noreferrer nofollow"
          className={`underline ${linkClass}`}
        >
          {piece.text}
        </a>
      ) : (
        piece.text
      ),
    )}
  </p>
)
