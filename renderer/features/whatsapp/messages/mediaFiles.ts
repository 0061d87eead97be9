const MEDIA_FILE_EXTENSIONS: Partial<Record<string, string>> = {
  'image/jpeg': 'jpg',
  'image/png': 'png',
  'image/webp': 'webp',
  'image/gif': 'gif',
  'application/pdf': 'pdf',
  'audio/mpeg': 'mp3',
  'audio/ogg': 'ogg',
  'audio/mp4': 'm4a',
  'audio/aac': 'aac',
  'video/mp4': 'mp4',
  'video/3gpp': '3gp',
}

export const mediaFileName = (messageId: string, type: string) =>
  `whatsapp-medya-${messageId}.${MEDIA_FILE_EXTENSIONS[type] ?? 'bin'}`

/** A drawing in SVG could run scripts: it is only offered as a file. */
export const isShowablePicture = (type: string) => type.startsWith('image/') && !type.startsWith('image/svg')
