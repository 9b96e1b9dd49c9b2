import { describe, expect, it, vi } from 'vitest'
import { AppSecretConfig } from '../core/app-secret-config'
import {
  addQuery,
  getSafeAddress,
  isOwnAddress,
  isTrustedPage,
  launchPhoneIntent,
  launchURL,
  whoOpens,
} from './launchers'

describe('addresses from outside', () => {
  it.each([
    ['https://example.com/rates?lang=hi', 'browser'],
    ['http://example.com', 'browser'],
    ['/pages/faq/', 'browser'],
    ['tel:+919876543210', 'phone'],
    ['UPI://pay?pa=trader@bank', 'phone'],
    ['whatsapp://send?text=hi', 'phone'],
    ['market://details?id=app', 'phone'],
    ['javascript:alert(1)', 'nobody'],
    [' java\nscript:alert(1)', 'nobody'],
    ['data:text/html,<script>alert(1)</script>', 'nobody'],
    ['blob:http://localhost/1', 'nobody'],
    ['file:///etc/hosts', 'nobody'],
    ['intent://x#Intent;end', 'nobody'],
    ['example.com', 'nobody'],
    ['', 'nobody'],
  ])('%j is for %s', (address, opener) => {
    expect(whoOpens(address)).toBe(opener)
  })

  it('opens pages without a way back into the app, and refuses scripts', () => {
    const opened: HTMLAnchorElement[] = []
    const click = vi.spyOn(HTMLAnchorElement.prototype, 'click').mockImplementation(function (this: HTMLAnchorElement) {
      opened.push(this)
    })
    expect(launchURL('https://example.com')).toBe(true)
    expect(launchURL('javascript:alert(1)')).toBe(false)
    launchPhoneIntent(' +91 98765-43210')
    launchPhoneIntent('*21*98#')
    launchPhoneIntent('')
    click.mockRestore()
    expect(opened.map(({ href, target, rel }) => [href, target, rel])).toEqual([
      ['https://example.com/', '_blank', 'noopener'],
      ['tel:+919876543210', '', ''],
      ['tel:2198', '', ''],
    ])
  })

  it.each([
    ['tel:**21*9876543210%23', 'tel:219876543210'],
    ['TEL:%2a%2a21*98#', 'tel:2198'],
    ['tel:%2B91 98765-43210', 'tel:+919876543210'],
    ['tel:1800-123-456;ext=7', 'tel:1800123456'],
    ['tel:*#', undefined],
    ['https://example.com/*#', 'https://example.com/*#'],
  ])('hands no code to the dialler: %s', (address, safeAddress) => {
    expect(getSafeAddress(address)).toBe(safeAddress)
  })

  it('trusts only whole origins of the operator with personal values', () => {
    const own = location.origin
    expect(isTrustedPage('/pages/terms/')).toBe(true)
    expect(isTrustedPage(`${own}/offer`)).toBe(true)
    for (const foreign of [`${own}.example.com`, `https://${location.host}@example.com/`, '//example.com/', 'tel:1'])
      expect(isTrustedPage(foreign)).toBe(false)
  })
})

it('knows the addresses from which nobody else learns anything', () => {
  vi.spyOn(AppSecretConfig, 'values', 'get').mockReturnValue({
    ...AppSecretConfig.values,
    bizBaseUrl: 'https://api.example.com/biz/',
    storeUrl: 'https://stores.example.com/zorvi',
  })
  const own = ['/store/a.png', 'https://api.example.com/media/a.png', 'https://stores.example.com/zorvi/a.png']
  const foreign = ['https://stores.example.com/zorvi-2/a.png', '//example.com/a.png', 'a.png', '']
  expect([...own, ...foreign].filter(isOwnAddress)).toEqual(own)
})

it.each([
  ['https://a.in/p', { lang: 'hi' }, 'https://a.in/p?lang=hi'],
  ['https://a.in/p?x=1', { name: 'A & B', phone: '' }, 'https://a.in/p?x=1&name=A%20%26%20B&phone='],
  ['https://a.in/p?#top', { n: 1 }, 'https://a.in/p?n=1#top'],
  ['https://a.in/p', {}, 'https://a.in/p'],
])('adds to the query of %s', (address, values, whole) => {
  expect(addQuery(address, values)).toBe(whole)
})
