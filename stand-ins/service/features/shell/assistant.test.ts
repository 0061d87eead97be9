/*
 * Pins the page that typical Turkish questions lead to, including inflected words, questions in
 * capitals, and a nonsense word that ends at the user guide.
 */
import { expect, test } from 'vitest'
import { answerQuestion } from './assistant'

test.each([
  ['Yeni randevu nasıl oluştururum?', '/appointments'],
  ['Müşteri eklemek istiyorum', '/customers'],
  ['Satış faturası nasıl kesilir?', '/invoices/sale'],
  ['Aylık ciro raporunu nereden alırım?', '/reports'],
  ['Kampanya oluşturmak istiyorum', '/packages'],
  ['KARGO', '/cargo'],
  ['KURYE NEREDE', '/courier/orders'],
  ['yazıcıdan fiş çıkmıyor', '/printer-settings'],
  ['qwerty', '/user-guide'],
])('"%s" leads to %s', (question, route) => expect(answerQuestion(question).navigateTo).toBe(route))
