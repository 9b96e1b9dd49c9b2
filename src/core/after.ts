/** `await after(500)` goes on half a second later. */
export const after = (milliseconds: number) => new Promise<void>((resolve) => setTimeout(resolve, milliseconds))
