import { useEffect, useRef } from 'react'
import { REGISTER_URL, WHITE_LABEL_BUILD } from '@/utils/build'
import { linkStyle } from './AuthFrame'

/** Registering happens on the public site, in the person's own browser. */
export default function RegisterPage() {
  // React's strict mode runs an effect twice: one window is enough.
  const isOpened = useRef(false)
  useEffect(() => {
    if (WHITE_LABEL_BUILD || isOpened.current) return
    isOpened.current = true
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
