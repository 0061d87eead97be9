export { isRecord } from '@bridge/foreignData'
