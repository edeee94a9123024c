/*
 * Ties each name of a profile dialog to its title, its component and the props made from the user
 * being edited. The small helpers build these entries, so that most need just a title and a
 * component. The keys are also the type of valid form names, and as addresses carry them, renaming
 * one breaks existing links.
 */
import type { Component } from 'vue'
import { laterPart } from '@/core/text/laterPart'
import { allTexts, t } from '@/core/text/texts'
import type { User } from '@/models/people/users'
import SettingsEditGrade from '../shared/SettingsEditGrade.vue'
import SettingsEditLanguage from '../shared/SettingsEditLanguage.vue'
import SettingsEditShortcut from '../shared/SettingsEditShortcut.vue'
import SettingsChangeSchool from './SettingsChangeSchool.vue'
import SettingsConnectChild from './SettingsConnectChild.vue'
import SettingsEditEmail from './SettingsEditEmail.vue'
import SettingsEditKeepAlive from './SettingsEditKeepAlive.vue'
import SettingsEditName from './SettingsEditName.vue'
import SettingsEditPassword from './SettingsEditPassword.vue'
import SettingsEditPhone from './SettingsEditPhone.vue'
import SettingsEditUsername from './SettingsEditUsername.vue'
import TeachingGradesForm from './TeachingGradesForm.vue'

const texts = () => allTexts('management')
/**
 * The import sits in a function, so this form is not bundled with the others; it is handed over
 * together with the loader of the management texts it needs.
 */
const UserRightsForm = laterPart(() => import('@/management/users/rights/UserRightsForm.vue'), { texts })

interface Form {
  /**
   * A function, so that the text is looked up when the title is shown and not once when the module
   * loads.
   */
  title: () => string
  component: Component
  /**
   * Without it there is nothing to pass to the component.
   */
  props?: (user: User) => object
  centered?: boolean
}
const ofUser = (user: User) => ({ user })
/**
 * What is given in more comes last and wins over the defaults, even an explicit undefined: that is
 * how changeSchool ends up without props instead of getting the user.
 */
const form = (title: () => string, component: Component, more: Partial<Form> = {}): Form => ({
  title,
  component,
  props: ofUser,
  ...more,
})
const centered = { centered: true }
/**
 * One component serves both dialogs, and kind tells it whether roles or permissions are meant.
 */
const rights = (kind: 'roles' | 'permissions') => ({ props: (user: User) => ({ kind, user }) })
/**
 * This form takes the id instead of the whole user. For user 7, teaching(false) gives userId 7 and
 * isTeachingGrade false, the list of classes he helps to lead.
 */
const teaching = (isTeachingGrade: boolean) => ({
  props: ({ id }: User) => ({ userId: id, isTeachingGrade }),
})

/** What can be changed in a profile. Addresses of the page name these too, as `modal`. */
export const forms = {
  changeName: form(() => t('settings.profile.name.modal.title'), SettingsEditName),
  changeEmail: form(() => t('settings.profile.mail.modal.title'), SettingsEditEmail, centered),
  changePhone: form(() => t('settings.profile.phone.modal.title'), SettingsEditPhone, centered),
  changeUsername: form(() => t('settings.profile.username.modal.title'), SettingsEditUsername, centered),
  changePassword: form(() => t('settings.profile.password.modal.title'), SettingsEditPassword, centered),
  changeKeepAlive: form(() => t('settings.profile.keep_alive.modal.title'), SettingsEditKeepAlive, centered),
  changeShortcut: form(() => t('settings.profile.modals.change_shortcut.title'), SettingsEditShortcut),
  changeGrade: form(() => t('settings.profile.grade.modal.title'), SettingsEditGrade),
  changeSchool: form(() => t('settings.profile.modals.change_school.title'), SettingsChangeSchool, {
    props: undefined,
  }),
  changeLanguage: form(() => t('settings.profile.modals.change_language.title'), SettingsEditLanguage),
  changePermissions: form(
    () => t('settings.profile.modals.change_permissons.title'),
    UserRightsForm,
    rights('permissions'),
  ),
  changeRoles: form(() => t('settings.profile.modals.change_roles.title'), UserRightsForm, rights('roles')),
  connectChild: form(() => t('settings.add_child.link_child'), SettingsConnectChild),
  addTeachingGrades: form(() => t('settings.profile.teacher.grade.title'), TeachingGradesForm, teaching(true)),
  addCoTeachingGrades: form(() => t('settings.profile.teacher.co_grade.title'), TeachingGradesForm, teaching(false)),
} satisfies Record<string, Form>

/**
 * A union of the exact keys. It stays that narrow because the object is checked with satisfies;
 * annotated as a Record it would widen to string.
 */
export type FormName = keyof typeof forms
