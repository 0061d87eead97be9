/*
 * Checks `strict` on a class whose method reads a private field, which works only if methods run
 * on the real object.
 */
import { EventEmitter } from 'node:events'
import { expect, test } from 'vitest'
import { strict } from './strict'

class Window extends EventEmitter {
  readonly #title = 'Kasa'
  title() {
    return this.#title
  }
}
strict('Window', Window.prototype)

test('a strict object has its own and inherited members, and throws the name of a missing one', async () => {
  const window = new Window()
  window.on('show', () => {})
  expect(window.title()).toBe('Kasa')
  // `await` reads `then`, which must not throw.
  expect(await window).toBe(window)
  expect(() => Reflect.get(window, 'setKiosk')).toThrow('The desktop stand-in has no Window.setKiosk')
})
