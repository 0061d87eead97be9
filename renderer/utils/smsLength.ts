/** The longest text that may be sent, in UTF-16 units, as text fields count. */
export const SMS_MAX_LENGTH = 918
const SMS_SEGMENT_LENGTH = 153

/** The number of messages that a text is sent as, and charged for. */
export const smsSegments = (text: string) => Math.ceil(text.length / SMS_SEGMENT_LENGTH)
