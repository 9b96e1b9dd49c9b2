import { demoTraders } from '../sandbox/world/demo'

export const port = Number(process.env.PORT || 4000)

if (!Number.isInteger(port) || port < 1 || port > 65_535) {
  console.error(`PORT is a number from 1 to 65535. Here it is "${process.env.PORT}".`)
  process.exit(1)
}

/** A taken port is the one fault that everybody meets. */
export function explainFailure(error: NodeJS.ErrnoException): never {
  console.error(
    error.code === 'EADDRINUSE' || /already in use/.test(error.message)
      ? `Port ${port} is taken. Choose another: PORT=${port + 1}`
      : error,
  )
  process.exit(1)
}

export function printWelcome() {
  const traders = demoTraders.map(({ mobile, name, about }) => `  ${mobile}  ${name}, ${about}`)
  console.log(`
Zorvi runs at http://localhost:${port}

Sign in with one of these numbers, or any other to sign up. The one-time code appears here.
${traders.join('\n')}
`)
}
