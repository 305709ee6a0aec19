import type { DiarizationStage } from '../../capture/speakers/messages';
import { messageOf } from '../../platform/messageOf';
import { logDiar } from './log';

/** Tells the page how far the work is. */
export type Say = (stage: DiarizationStage, detail: string) => void;

const LONGEST_MS = 45_000;

/** One step of loading, which may hang without end: some downloads do. */
export async function loadStep<Loaded>(
  say: Say,
  label: string,
  task: () => Promise<Loaded>,
): Promise<Loaded> {
  say('load', `${label}…`);
  let timer: ReturnType<typeof setTimeout> | undefined;
  const tooLong = new Promise<never>((_, reject) => {
    const error = new Error('tardó demasiado (>45s), probablemente un fetch colgado');
    timer = setTimeout(() => reject(error), LONGEST_MS);
  });
  try {
    return await Promise.race([task(), tooLong]);
  } catch (error) {
    logDiar(label, messageOf(error));
    throw new Error(`${label} falló: ${messageOf(error)}`);
  } finally {
    clearTimeout(timer);
  }
}
