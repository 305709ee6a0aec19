import type { Callers } from '.';

export default {
  'app-assistant': ['readers', { texto: 'x' }],
  'assistant-state': 'signedIn',
  'palette-names': 'readers',
  'palette-search': 'readers',
  'search-documents': 'readers',
} satisfies Callers;
