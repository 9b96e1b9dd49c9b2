/** Scales a photo down, beside the page: decoding twelve megapixels would freeze it for a second. */
export interface PictureOrder {
  picture: Blob | ImageBitmap
  longestSide: number
  quality: number
}

async function scaleDown({ picture, longestSide, quality }: PictureOrder): Promise<Blob> {
  const whole = picture instanceof Blob ? await createImageBitmap(picture) : picture
  const scale = Math.min(1, longestSide / Math.max(whole.width, whole.height))
  const canvas = new OffscreenCanvas(Math.round(whole.width * scale), Math.round(whole.height * scale))
  const context = canvas.getContext('2d', { alpha: false })!
  // A see-through picture would turn black.
  context.fillStyle = 'white'
  context.fillRect(0, 0, canvas.width, canvas.height)
  context.imageSmoothingQuality = 'high'
  context.drawImage(whole, 0, 0, canvas.width, canvas.height)
  return canvas.convertToBlob({ type: 'image/jpeg', quality })
}

addEventListener('message', ({ data }: MessageEvent<PictureOrder>) => {
  scaleDown(data).then(
    (smaller) => postMessage(smaller),
    () => postMessage(undefined),
  )
})
