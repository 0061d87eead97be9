import { cleanup, configure } from '@testing-library/react'
import { afterEach } from 'vitest'

// Screens load their parts when they open, and the browser tests keep the machine busy meanwhile.
configure({ asyncUtilTimeout: 4000 })

afterEach(() => {
  cleanup()
  localStorage.clear()
  sessionStorage.clear()
})
