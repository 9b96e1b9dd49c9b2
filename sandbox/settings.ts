import { randomUUID } from 'node:crypto'
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { parseEnv } from 'node:util'
import { fernetToken } from './fernet'

const build = parseEnv(readFileSync(join(import.meta.dirname, '../.env'), 'utf8'))

/** A setting of the app's build, which the sandbox must share. */
const buildSetting = (name: string) => process.env[name] ?? build[name] ?? ''

export const helpNumber = buildSetting('VITE_HELP_NUMBER')

/** What the GraphQL endpoint asks for, and how the configuration delivers it. */
export const gatewayKey = randomUUID()
export const encipheredGatewayKey = fernetToken(gatewayKey, buildSetting('VITE_API_KEY_CIPHER_KEY'))
