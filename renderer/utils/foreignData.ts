export { isRecord, parseJson } from '@bridge/foreignData'
