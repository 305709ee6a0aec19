import { basename, join } from 'node:path';
import type { Settings } from '../settings';

/** A file for the engine, and where it comes from when it isn't there. */
export interface Model {
  file: string;
  source: { address: string; sum: string } | null;
}

const PUBLISHED =
  'https://huggingface.co/ggerganov/whisper.cpp/resolve/5359861c739e955e79d9a303bcbc70fb988958b1/';

/** Both know many languages. The small one hears better, the base one is three times as quick. */
const known: Record<string, { name: string; sum: string }> = {
  small: {
    name: 'ggml-small-q5_1.bin',
    sum: 'ae85e4a935d7a567bd102fe55afc16bb595bdb618e11b2fc7591bc08120411bb',
  },
  base: {
    name: 'ggml-base-q5_1.bin',
    sum: '422f1ae452ade6f30a004d7e5c6a43195e4433bc370bf23fac9cc591f01a8898',
  },
};

export function modelOf({
  speechModel,
  dataDir,
}: Pick<Settings, 'speechModel' | 'dataDir'>): Model {
  const folder = join(dataDir, 'models');
  const wanted = speechModel ?? 'small';
  const published = known[wanted];
  if (published) {
    const { name, sum } = published;
    return { file: join(folder, name), source: { address: PUBLISHED + name, sum } };
  }
  const [, address, sum] = /^(https?:.+)#sha256=([0-9a-f]{64})$/i.exec(wanted) ?? [];
  if (!address || !sum) return { file: wanted, source: null };
  const name = basename(new URL(address).pathname) || 'model.bin';
  return { file: join(folder, name), source: { address, sum: sum.toLowerCase() } };
}
