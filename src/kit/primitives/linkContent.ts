import { Comment, Text, type VNode } from 'vue'

/** Whether a node shows nothing: a place held for something, or the space between two others. */
export const isBlank = ({ type, children }: VNode) =>
  type === Comment || (type === Text && !(children as string).trim())

export const isBarePicture = ({ type }: VNode) => type === 'img' || type === 'i'
