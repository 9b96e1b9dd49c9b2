import { MapPin, Search } from 'lucide-preact'
import type { LocationPickerController } from '../../backend/places/location-picker-controller'
import { ClearButton } from './clear-button'
import { TextField } from './text-field'

interface Props {
  controller: LocationPickerController
  hint: string
  error?: string | undefined
  id?: string
}

/** The field in which a place is searched for, and which shows the chosen one. */
export const PlaceField = ({ controller, hint, error, id = 'etSearch' }: Props) => {
  const Icon = controller.selectedLocation.value ? MapPin : Search
  return (
    <TextField
      controller={controller.searchText}
      labelText={hint}
      id={id}
      error={error}
      autoCapitalize="words"
      enterKeyHint="done"
      prefixIcon={<Icon size={24} strokeWidth={1.5} class="shrink-0 text-green" />}
      suffixIcon={controller.searchText.value && <ClearButton onTap={controller.clear} id="btnClearText" />}
      onChanged={controller.search}
    />
  )
}
