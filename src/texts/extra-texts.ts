import type { LanguageCode } from './languages'

/** Texts that the language files lack although a screen shows them. Asked last, before the key itself. */
export const extraTexts = {
  info: {
    en: 'Information',
    hi: 'जानकारी',
    hr: 'Jaankari',
    mr: 'माहिती',
    ta: 'தகவல்',
    te: 'సమాచారం',
    kn: 'ಮಾಹಿತಿ',
    pa: 'ਜਾਣਕਾਰੀ',
    bn: 'তথ্য',
    as: 'তথ্য',
    gu: 'માહિતી',
  },
  managedClient: { en: 'Managed Client' },
  deleteBankAccountConfirmation: { en: 'Do you really want to delete this bank account?' },
} satisfies Record<string, { en: string } & Partial<Record<LanguageCode, string>>>
