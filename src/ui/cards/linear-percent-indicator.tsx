import '../overlays/progress-bar.css'

/** A thick bar that fills to a share between 0 and 1, anew with each change. `label` says of what. */
export const LinearPercentIndicator = ({ percent, label }: { percent: number; label: string }) => {
  const share = Math.min(1, Math.max(0, percent || 0))
  return (
    <div
      role="progressbar"
      aria-label={label}
      aria-valuemin={0}
      aria-valuemax={100}
      aria-valuenow={Math.round(share * 100)}
      class="h-3 w-full overflow-hidden rounded-full bg-shadow"
    >
      <div
        key={share}
        class="h-full overflow-hidden rounded-full"
        style={{ width: share > 0 ? `max(12px, ${share * 100}%)` : 0 }}
      >
        <div class="fills h-full bg-sun" style={{ animationDuration: '500ms' }} />
      </div>
    </div>
  )
}
