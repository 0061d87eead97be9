import { fieldsOf } from '@bridge/foreignData'
import { invalid } from './refusal'

/** Reads a request body: a field that is missing or of another kind refuses the request, unless a default is given. */
export class Fields {
  readonly #values: Record<string, unknown>

  constructor(readonly raw: unknown) {
    this.#values = fieldsOf(raw)
  }

  text(name: string, otherwise?: string): string {
    const value = this.#values[name] ?? otherwise
    if (typeof value !== 'string' || (value.trim() === '' && otherwise === undefined)) throw fieldMissing(name)
    return value
  }

  /** An optional text: null when it is missing or empty. */
  textOrNull(name: string): string | null {
    return this.text(name, '') || null
  }

  number(name: string, otherwise?: number): number {
    const value = this.#values[name] ?? otherwise
    if (typeof value !== 'number' || !Number.isFinite(value)) throw fieldMissing(name)
    return value
  }

  /** An optional number for which 0 is a value: null only when it is missing. */
  numberOrNull(name: string): number | null {
    return this.#values[name] == null ? null : this.number(name)
  }

  flag(name: string, otherwise?: boolean): boolean {
    const value = this.#values[name] ?? otherwise
    if (typeof value !== 'boolean') throw fieldMissing(name)
    return value
  }

  texts(name: string, otherwise?: string[]): string[] {
    const value = this.#values[name] ?? otherwise
    if (!Array.isArray(value) || !value.every(item => typeof item === 'string')) throw fieldMissing(name)
    return value
  }

  /** The objects of a list: the body's own items when no name is given. */
  items(name?: string, otherwise?: unknown[]): Fields[] {
    const value = name === undefined ? this.raw : (this.#values[name] ?? otherwise)
    if (!Array.isArray(value)) throw fieldMissing(name ?? 'liste')
    return value.map(item => new Fields(item))
  }
}

const fieldMissing = (name: string) => invalid(`"${name}" alanı eksik veya geçersiz.`)
