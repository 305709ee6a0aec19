import type { Pestana } from '../../ui/kit';

const RECAP_TABS = [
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

/** The tab that was wanted, or the first one where the recap has nothing there. */
export const tabAmong = (tabs: readonly Pestana<RecapTab>[], wanted: RecapTab): RecapTab =>
  tabs.some(({ key, isPending }) => key === wanted && !isPending) ? wanted : 'summary';
