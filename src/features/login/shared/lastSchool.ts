import { stored } from '@/core/utils/stored'

/** The short link of the school at which somebody signed in last. Other windows change it too. */
export const lastSchool = () => stored('slink', '')
