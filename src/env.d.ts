declare const __VERSION_NAME__: string
declare const __VERSION_CODE__: number

interface ImportMetaEnv extends Readonly<Record<`VITE_${string}`, string>> {}
