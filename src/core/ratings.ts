/** A rating in half steps, for the stars: 4.2 gives 4, 4.5 stays, 4.7 gives 5. What is no number gives 0. */
export function toProperRating(rating: string | null | undefined): number {
  const value = Number(rating)
  if (!Number.isFinite(value)) return 0
  return value % 1 === 0.5 ? value : Math.round(value)
}
