/** Longer texts aren't taken. In UTF-16 units, as text fields count. */
export const SMS_MAX_LENGTH = 918
const SMS_SEGMENT_LENGTH = 153

/** As how many messages a text goes out, and is charged. */
export const smsSegments = (text: string) => Math.ceil(text.length / SMS_SEGMENT_LENGTH)
