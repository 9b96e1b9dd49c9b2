import { CircleDot, MapPin } from 'lucide-preact'

/** Marks on a route where goods set out, or where they arrive. */
export const RouteMarker = ({ isSource = false }: { isSource?: boolean }) => {
  const Icon = isSource ? CircleDot : MapPin
  return (
    <span class="flex size-12 items-center justify-center rounded-full bg-blue-bright text-white">
      <Icon size={24} strokeWidth={1.5} />
    </span>
  )
}
