// @vitest-environment happy-dom
import { testHistories } from './testHistories'

testHistories(1, 50)
