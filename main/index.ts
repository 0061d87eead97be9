import { app } from 'electron'

console.log('[Main]', app.getVersion())
