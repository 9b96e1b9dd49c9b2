/** Where prompts stand between the posts, one follows each third of them. Events tell their position among all cards. */
export const getPositionAfter = (index: number) =>
  (index + 1) % 3 === 0 ? index + 1 + Math.floor((index + 1) / 3) : undefined

/** That of the prompt after the last post; none where one stands there already. */
export function getEndPosition(count: number, standsBetween: boolean) {
  if (!standsBetween) return count + 1
  if (count < 3) return count
  return count % 3 === 0 ? undefined : count + Math.floor(count / 3) + 1
}
