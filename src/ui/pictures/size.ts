/** Width and height in pixels as a style; what is not given is left to the page. */
export const getSize = (width?: number, height?: number) => ({
  width: width === undefined ? undefined : `${width}px`,
  height: height === undefined ? undefined : `${height}px`,
})
