import type { Callers } from '.';

export default {
  'calendar-sync': 'readers',
  'manage-calendar-accounts:add_ical': ['readers', { url: 'nothing' }],
  'manage-calendar-accounts:connect': ['readers', { provider: 'google' }],
  'manage-calendar-accounts:connect_icloud': [
    'readers',
    { apple_id: 'ana@example.com', password: 'aaaa-bbbb' },
  ],
  'manage-calendar-accounts:disconnect': ['owner', { account_id: 1 }],
  'manage-calendar-accounts:feed': 'writers',
  'manage-calendar-accounts:regenerate_feed': 'writers',
  'manage-calendar-accounts:rename': ['owner', { account_id: 1 }],
  'manage-calendar-accounts:set_collection': ['owner', { collection_id: 1 }],
  'search-contacts': 'readers',
  'create-event': ['writers', { start_date: '2027-03-01' }],
  'decline-event': 'readers',
  'delete-event': 'writers',
  'get-busy-times': ['signedIn', { from: '2027-03-01', to: '2027-03-31' }],
  'get-calendar-accounts': 'readers',
  'get-events': ['readers', { from: '2027-03-01', to: '2027-03-31' }],
  'link-event-task:attach': 'writers',
  'link-event-task:detach': 'writers',
  'split-event': [
    'writers',
    {
      scope: 'this',
      from_day: '2027-03-01',
      to_day: '2027-03-02',
      start_time: '10:00',
      end_time: '11:00',
    },
  ],
  'update-event': 'writers',
} satisfies Callers;
