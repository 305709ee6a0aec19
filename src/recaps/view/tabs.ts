export const RECAP_TABS = [
  'summary',
  'accionables',
  'mi-parte',
  'transcription',
  'speakers',
  'screen',
  'notes',
] as const;

export type RecapTab = (typeof RECAP_TABS)[number];

export const isRecapTab = (name: string | null | undefined): name is RecapTab =>
  RECAP_TABS.some((tab) => tab === name);
