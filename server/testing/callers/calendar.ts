import type { Callers } from '.';

export default {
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
