import { flag, recordReader, text } from './fields'

export type GlobalConfigDataModel = ReturnType<typeof readGlobalConfigDataModel>

/** What holds before anybody has signed in, each value under the name of its preference. */
export const readGlobalConfigDataModel = recordReader({
  whatsAppLink: text('whatsapp_link'),
  helpContactNumber: text('help_contact'),
  creditHelpContactNumber: text('zorvi_credit_helpline'),
  isTrueCallerEnabled: flag('enable_truecaller'),
  moEngageFlag: flag('is_moengage_enable'),
  isOnBoardingSearchEnabled: flag('is_on_board_voice_search'),
})
