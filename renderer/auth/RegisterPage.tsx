/*
 * Opens the registration address in a new tab after mounting and leaves a link for when no tab
 * appeared. A white-label build opens nothing and shows a notice instead.
 */
import { useEffect, useRef } from 'react'
import { REGISTER_URL, WHITE_LABEL_BUILD } from '@/utils/build'
import { linkStyle } from './AuthFrame'

/** Registering happens on the public site, in the person's own browser. */
export default function RegisterPage() {
  // Starting as true keeps a white-label build from opening anything, and the ref stops a repeated
  // effect from opening a second tab.
  const opened = useRef(WHITE_LABEL_BUILD)
  useEffect(() => {
    if (opened.current) return
    opened.current = true
    window.open(REGISTER_URL, '_blank', 'noopener,noreferrer')
  }, [])
  return (
    <main className="flex h-screen flex-col items-center justify-center gap-3 text-lg">
      {WHITE_LABEL_BUILD ? (
        <p>Kayıt için hizmet sağlayıcınızla iletişime geçin.</p>
      ) : (
        <>
          <p>Kayıt sayfası açılıyor...</p>
          <a href={REGISTER_URL} target="_blank" rel="noreferrer noopener" className={linkStyle}>
            Açılmadıysa tıklayın
          </a>
        </>
      )}
    </main>
  )
}
