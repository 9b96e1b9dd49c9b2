import { CirclePlus } from 'lucide-preact'
import { Component, type ComponentChildren, createRef } from 'preact'
import type { UploadFileModel } from '../../core/upload-list'
import { getString } from '../../texts/localization'
import { Pressable } from '../buttons/pressable'
import { DashedBox } from './dashed-box'

interface Props {
  files: readonly UploadFileModel[]
  /** Without it there is no tile for adding. */
  onAdd?: (() => unknown) | undefined
  addId?: string
  /** What the tile for adding says. */
  prompt?: string
  promptId?: string
  /** Size of the tile for adding beside photos, and its height where it stands alone. */
  addSize: string
  aloneSize: string
  children: (upload: UploadFileModel) => ComponentChildren
}

/** Attached files in a row, newest in sight; the tile that adds to them stays at its beginning. */
export class PhotoStrip extends Component<Props> {
  private readonly row = createRef<HTMLUListElement>()

  override componentDidUpdate({ files }: Props) {
    const row = this.row.current
    if (this.props.files.length > files.length) row?.scrollTo({ left: row.scrollWidth, behavior: 'smooth' })
  }

  private addTile(size: string) {
    const { onAdd, addId, prompt, promptId } = this.props
    return (
      <Pressable id={addId} onTap={onAdd} label={prompt || getString('textAddPhoto')} class={`block ${size}`}>
        <DashedBox class="size-full gap-3 p-2 text-green-dark">
          <CirclePlus size={40} strokeWidth={1.25} />
          {prompt && (
            <span class="body2_14ptMedium line-clamp-3 text-center" data-testid={promptId}>
              {prompt}
            </span>
          )}
        </DashedBox>
      </Pressable>
    )
  }

  override render({ files, onAdd, addSize, aloneSize, children }: Props) {
    if (files.length === 0) return onAdd && <div class="px-4 py-2">{this.addTile(`w-full ${aloneSize}`)}</div>
    return (
      <ul
        ref={this.row}
        class={`flex gap-3 overflow-x-auto overscroll-x-contain bg-inherit py-2 pr-4 [scrollbar-width:none] ${onAdd ? '' : 'justify-center-safe'}`}
      >
        <li class={onAdd ? 'sticky left-0 z-10 -mr-2 shrink-0 bg-inherit pr-2 pl-4' : 'w-1 shrink-0'}>
          {onAdd && this.addTile(addSize)}
        </li>
        {files.map((upload) => (
          <li key={upload.id} class="shrink-0">
            {children(upload)}
          </li>
        ))}
      </ul>
    )
  }
}
