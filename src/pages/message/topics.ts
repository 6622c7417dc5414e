import type { TextKey } from '@/lang'

type Colours = readonly [ground: string, border: string]

export interface Topic {
  name: TextKey
  icon: string
  /** The message service filters by this tag. */
  tag: string
  chip: Colours
  label: Colours
}

/** The topics of messages, in the order of the filter. */
export const TOPICS = {
  visit: {
    name: 'pages.messageList.messageTypeInviteVisitor',
    icon: 'add-guest-invitation',
    tag: 'invite_visitor',
    chip: ['#CDDBE8', '#064C8A'],
    label: ['#A0CAE5', '#127BBD'],
  },
  repair: {
    name: 'pages.messageList.messageTypeRepair',
    icon: 'repairs',
    tag: 'repair',
    chip: ['#D4D9EF', '#5F6BAC'],
    label: ['#BFC4DE', '#5F6BAC'],
  },
  bill: {
    name: 'pages.messageList.messageTypeBill',
    icon: 'my-bill',
    tag: 'bill',
    chip: ['#99D5CF', '#009688'],
    label: ['#99D5CF', '#009688'],
  },
  parking: {
    name: 'pages.messageList.messageTypeParking',
    icon: 'monthly-parking',
    tag: 'month_parking',
    chip: ['#D7E4DA', '#387A47'],
    label: ['#AFCAB5', '#387A47'],
  },
  activity: {
    name: 'pages.messageList.messageTypeActivityNotice',
    icon: 'activities',
    tag: 'activity',
    chip: ['#F0DAD4', '#B5482A'],
    label: ['#E1B6AA', '#B5482A'],
  },
  application: {
    name: 'pages.messageList.messageTypeCustomizedProcessNotice',
    icon: 'service-application',
    tag: 'customized_process',
    chip: ['#F5E0CD', '#D17622'],
    label: ['#F5E0CD', '#D17622'],
  },
  space: {
    name: 'pages.messageList.messageTypeSpace',
    icon: 'felxible-space',
    tag: 'flexible_space',
    chip: ['#E5F0D9', '#7BB342'],
    label: ['#CAE1B3', '#7BB342'],
  },
  identity: {
    name: 'pages.messageList.messageTypeIdentity',
    icon: 'authentication',
    tag: 'tenant_staff_audit',
    chip: ['#CDDBE8', '#064C8A'],
    label: ['#CDDBE8', '#064C8A'],
  },
} as const satisfies Record<string, Topic>
