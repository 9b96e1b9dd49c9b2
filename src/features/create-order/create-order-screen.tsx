import { Component } from 'preact'
import type { CreatedOrder } from '../../backend/orders/order-post-model'
import type { UserAgentModel } from '../../backend/records/user-agent-model'
import { AppPreferences } from '../../core/app-preferences'
import type { UploadFileModel } from '../../core/upload-list'
import { LazyScreen } from '../../navigation/lazy-screen'
import {
  type AddPhotoProps,
  addPhotoPickerIntent,
  type CreateOrderProps,
  createdOrderIntent,
  loadAddPhotoScreen,
  tellOrderCreated,
} from '../../navigation/order-intents'
import { type AnyPage, PageContext, pageStack } from '../../navigation/page-stack'
import { loadPartyPicker } from '../../navigation/party-intents'
import { beginForm } from '../../ui/pages/begin-form'
import { ConfirmOrderDetail } from './confirm-order-detail'
import { CreateOrderController } from './create-order-controller'
import { EnterZorviDetails } from './enter-zorvi-details'

/** Records an order in four steps: with whom, its photos, how much of what and when, and all of it once more. */
export class CreateOrder extends Component<CreateOrderProps> {
  static override contextType = PageContext
  declare context: AnyPage | undefined

  private readonly controller = beginForm(this, () => new CreateOrderController(this.props), 'orderLeftWithoutFiles')

  override componentDidMount() {
    this.goBackTo(this.props.kept?.steps ?? 0)
    void this.controller.load()
    // By the time when the trader has found his counterparty, the next step is there.
    void loadAddPhotoScreen().catch(() => {})
  }

  /** Opens the steps at which he was when the phone threw the page away. */
  private goBackTo(steps: number) {
    const { userAgentModel, images } = this.controller
    const all = [
      () => this.selectPhoto(userAgentModel.peek()!),
      () => this.enterZorviDetails(images.peek()),
      this.confirmOrderDetails,
    ]
    const first = this.props.userAgentModel ? 1 : 0
    for (const open of all.slice(first, first + steps)) open()
  }

  private readonly selectPhoto = (party: UserAgentModel) => {
    this.controller.userAgentModel.value = party
    void this.controller.kept.countStep(addPhotoPickerIntent(this.photoStep))
  }

  private readonly enterZorviDetails = (images: readonly UploadFileModel[]) => {
    const { controller } = this
    controller.images.value = images
    const onContinue = this.confirmOrderDetails
    const page = pageStack.open(<EnterZorviDetails controller={controller} onContinue={onContinue} />)
    void controller.kept.countStep(page.closed)
  }

  private readonly photoStep: AddPhotoProps = {
    screen: 'order_zorvi',
    images: this.controller.images,
    maximum: AppPreferences.maxImagesAllowed,
    onImageAdded: this.enterZorviDetails,
  }

  private readonly confirmOrderDetails = () => {
    const { closed } = pageStack.open(
      <ConfirmOrderDetail
        controller={this.controller}
        onCreated={this.createOrderCompleted}
        onLeave={this.closeFlow}
      />,
    )
    void this.controller.kept.countStep(closed)
  }

  /** With all its steps, whichever of them is in front. */
  private readonly closeFlow = () => {
    pageStack.remove([this.context!, ...pageStack.getAbove(this.context!)], true)
  }

  private readonly createOrderCompleted = ({ orderId, orderNumber }: CreatedOrder) => {
    if (this.props.source === 'dsfeed') {
      pageStack.remove(pageStack.getAbove(this.context!))
      createdOrderIntent(orderId, orderNumber)
    } else this.closeFlow()
    tellOrderCreated()
  }

  override render({ userAgentModel }: CreateOrderProps) {
    return userAgentModel ? (
      <LazyScreen load={loadAddPhotoScreen} props={this.photoStep} />
    ) : (
      <LazyScreen
        load={loadPartyPicker}
        props={{ screenKey: 'order_party_picker', onAgentSelected: this.selectPhoto }}
      />
    )
  }
}
