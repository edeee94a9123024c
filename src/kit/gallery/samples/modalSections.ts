/**
 * Holds the texts and buttons of the modal gallery as constant data, and derives from it the keys
 * by which modals are opened. A section names its component, sometimes the parameters, and maps a
 * key to the label of each button. Since the types are read off the data, a new button brings its
 * key into ModalKey by itself, and the record of open modals accepts it.
 */
const confirm = 'kivo-confirm-modal'
const modal = 'kivo-modal'

/** The kinds of modals, and the buttons that open one. */
export const modalSections = [
  {
    title: 'Confirm modals',
    component: confirm,
    description: 'Confirm modals are used for yes/no questions',
    buttons: { confirm: 'Confirm Modal 1', logout: 'Confirm Modal 2' },
  },
  {
    title: 'Confirm modals with toggle',
    component: confirm,
    parameters: ':toggle-name, :local-storage-toggle-name',
    description:
      'A simple confirm modal with a switch that sets a value of the local storage to true or false. It is useful where people may skip a step from then on, as with “Don’t show me again”.',
    buttons: { confirmWithToggle: 'Confirm Modal with Toggle' },
  },
  {
    title: 'Default Modals',
    component: modal,
    parameters: ':title, no-footer',
    description: 'Default info modals in application, without buttons.',
    buttons: { default: 'Default Modal' },
  },
  {
    title: 'Modals with confirm button',
    component: modal,
    parameters: ':title, no-footer, (.fixed-bottom class on the container of buttons)',
    description:
      'Default modal with single/multiple buttons at the bottom. Should have fixed-bottom class on the container of buttons',
    buttons: {
      infoCard: 'Modal with button 1',
      profile: 'Modal with button 2',
      datePicker: 'Modal with button 3',
      schoolLink: 'Modal with button 4',
      translations: 'Modal with single button 5',
      permissions: 'Modal with button 6',
      roles: 'Modal with button 7',
    },
  },
  {
    title: 'Modals with custom header',
    component: modal,
    parameters:
      ':title, no-footer, no-header, (.modal-header on custom header element with .modal-header-pseudo and custom close)',
    description:
      'Modal with custom header. Whenever we need custom header or dynamic elements in header. Custom header inside modal should have .modal-header class and close button that emits close event.',
    buttons: {
      chooseEntity: 'Custom header Modal 1',
      notice: 'Custom header Modal 2',
      survey: 'Custom header Modal 3',
    },
  },
] as const

/**
 * The condition makes TypeScript take the sections of the union one by one. A plain keyof would
 * give only the keys that all sections share, and there are none; this way confirm and logout of
 * one section and default of another all count.
 */
type KeyOf<Part> = Part extends unknown ? keyof Part : never
/**
 * No button in the sections has the key fileUpload, so it is added by hand.
 */
export type ModalKey = KeyOf<(typeof modalSections)[number]['buttons']> | 'fileUpload'
/** which of them are open */
export type OpenModals = Partial<Record<ModalKey, boolean>>
