import { BaseState } from '../../ui/base-state'

/** A page that so far only says which it is. */
export const plainPage = (name: string) =>
  class extends BaseState {
    override getBuildWidget() {
      return <h1 class="p-4 h4_20ptMedium">{name}</h1>
    }
  }
