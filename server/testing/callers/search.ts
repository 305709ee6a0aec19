import type { Callers } from '.';

export default {
  'app-assistant': ['readers', { texto: 'x' }],
  'palette-names': 'readers',
  'palette-search': 'readers',
  'search-documents': 'readers',
} satisfies Callers;
