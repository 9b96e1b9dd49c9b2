import { X } from 'lucide-preact'
import type { BannerEnum } from '../../backend/records/banner-model'
import { choice, flag, inside, recordReader, text, unlessEmpty } from '../../backend/records/fields'
import { getDisplayName, readLocalizedString } from '../../backend/records/localized-string'
import { toColor } from '../../core/colors'
import type { JsonMap } from '../../core/json-readers'
import { currentSession } from '../../core/session'
import { startPrompts } from '../../core/start-prompts'
import { loadPicture } from '../../platform/pictures'
import { getString } from '../../texts/localization'
import { Pressable } from '../../ui/buttons/pressable'
import { openDialog } from '../../ui/overlays/open-overlay'
import { untilHome } from './until-home'

const readPopUp = unlessEmpty(
  recordReader({
    view: choice<BannerEnum>('view_type', { 0: 'CONTENT', 1: 'IMAGE' }, 'NONE', 'CONTENT'),
    image: inside('image', readLocalizedString),
    title: inside('title', readLocalizedString),
    body: inside('body', readLocalizedString),
    isCancellable: flag('cancellable', true),
    color: text('bg_card'),
    titleColor: text('color_title'),
    bodyColor: text('color_body'),
  }),
)

type PopUp = NonNullable<ReturnType<typeof readPopUp>>

interface Props {
  popUp: PopUp
  /** Nothing where it couldn't be had. */
  picture: string | undefined
  onClose: () => void
}

const PopUpBanner = ({ popUp, picture, onClose }: Props) => {
  const { view, title, body, color, titleColor, bodyColor } = popUp
  return (
    <div style={{ backgroundColor: toColor(color, '#FFFFFF') }} data-testid="home_pop_up">
      <Pressable
        id="close_pop_up"
        label={getString('close')}
        onTap={onClose}
        class="float-right m-2 -mb-10 flex size-8 items-center justify-center rounded-full bg-white text-ink shadow-sm shadow-shadow"
      >
        <X size={24} strokeWidth={1.5} />
      </Pressable>
      {picture && <img src={picture} alt={view === 'IMAGE' ? getDisplayName(title) : ''} class="w-full" />}
      {view === 'CONTENT' && (
        <div class="flex flex-col gap-2 p-6 text-center">
          <h2 class="subTitle1_16ptBold" style={{ color: toColor(titleColor, '#0F0F0F') }}>
            {getDisplayName(title)}
          </h2>
          <p class="caption12ptRegular" style={{ color: toColor(bodyColor, '#0F0F0F') }}>
            {getDisplayName(body)}
          </p>
        </div>
      )}
    </div>
  )
}

/**
 * Puts what the operator has to announce in front of the home screen, once in a run. Its picture is there by then: on a
 * bad connection it would come long after the words.
 */
export async function showPopUp(config: JsonMap) {
  const popUp = inside('pop_up', readPopUp)(config)
  if (!popUp || popUp.view === 'NONE' || !startPrompts.mayShowPopUp) return
  const session = currentSession()
  startPrompts.mayShowPopUp = false
  const address = getDisplayName(popUp.image)
  const picture = await loadPicture(address).then(
    () => address,
    () => undefined,
  )
  if (!picture && popUp.view === 'IMAGE') return
  await untilHome()
  if (session.isOver) return
  const dialog = openDialog(<PopUpBanner popUp={popUp} picture={picture} onClose={() => dialog.close()} />, {
    closesOnTapOutside: popUp.isCancellable,
  })
}
