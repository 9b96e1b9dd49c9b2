import { createCipheriv, createHmac, randomBytes } from 'node:crypto'

/** Enciphers a text as a Fernet token. The key is 32 bytes in URL-safe Base64: half signs, half enciphers. */
export function fernetToken(text: string, key: string, now = Date.now()): string {
  const secret = Buffer.from(key, 'base64url')
  const time = Buffer.alloc(8)
  time.writeBigUInt64BE(BigInt(Math.floor(now / 1000)))
  const start = randomBytes(16)
  const cipher = createCipheriv('aes-128-cbc', secret.subarray(16), start)
  const body = Buffer.concat([Buffer.from([0x80]), time, start, cipher.update(text, 'utf8'), cipher.final()])
  const signature = createHmac('sha256', secret.subarray(0, 16)).update(body).digest()
  const token = Buffer.concat([body, signature]).toString('base64')
  return token.replaceAll('+', '-').replaceAll('/', '_')
}
