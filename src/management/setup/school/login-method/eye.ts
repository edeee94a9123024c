import { t } from '@/core/text/texts'

/** The look of a button that shows or hides a secret. */
export const eyeOf = (isShown: boolean, of: string) => ({
  icon: isShown ? 'icon-eye-off-o' : 'icon-eye-o',
  label: `${of}: ${t(`login.login_sign_in.input_password.${isShown ? 'hide_password' : 'show_password'}`)}`,
})
