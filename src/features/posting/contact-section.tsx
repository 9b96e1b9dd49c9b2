import { getString, type TextKey } from '../../texts/localization'
import { mobileNumber } from '../../ui/fields/digit-formatters'
import { TextField, type TextFieldProps } from '../../ui/fields/text-field'
import type { PostForm } from './post-form'

type ContactField = keyof PostForm['asksFor']

const contactFields: Record<
  ContactField,
  Pick<TextFieldProps, 'id' | 'inputFormatters' | 'inputMode' | 'autoCapitalize' | 'autoComplete'> & { label: TextKey }
> = {
  organisation: { id: 'et_org', label: 'orgName', autoCapitalize: 'words', autoComplete: 'organization' },
  contactName: { id: 'et_contact_person', label: 'contactPerName', autoCapitalize: 'words', autoComplete: 'name' },
  phone: {
    id: 'et_phone',
    label: 'phoneNumber',
    inputMode: 'tel',
    autoComplete: 'tel',
    inputFormatters: [mobileNumber],
  },
  email: { id: 'et_email', label: 'emailOptional', inputMode: 'email', autoComplete: 'email' },
}

/** Whom to ask: only what the app doesn't know already. */
export const ContactSection = ({ form }: { form: PostForm }) => {
  const { asksFor, texts } = form
  const asked = (Object.keys(contactFields) as ContactField[]).filter((name) => asksFor[name])
  if (asked.length === 0) return null
  return (
    <section class="flex flex-col gap-5 p-4">
      {asked.length === Object.keys(contactFields).length && (
        <h2 class="subTitle1_16ptBold text-ink" data-testid="tv_contact_details">
          {getString('contactDetails')}
        </h2>
      )}
      {asked.map((name) => {
        const { label, ...field } = contactFields[name]
        const isLast = name === asked.at(-1)
        return (
          <TextField
            key={name}
            {...field}
            controller={texts[name]}
            labelText={getString(label)}
            enterKeyHint={isLast ? 'done' : 'next'}
          />
        )
      })}
    </section>
  )
}
