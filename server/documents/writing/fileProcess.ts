import { TEXT } from '../../limits';
import { fileText } from './fileText';
import type { ForeignFile, ForeignText } from './foreignFiles';

process.once('disconnect', () => process.exit());
process.on('message', async ({ path, name }: ForeignFile) => {
  const text = await fileText(path, name).catch((error) => {
    console.error('[documents] unreadable file', name, error);
    return null;
  });
  process.send?.((text?.slice(0, TEXT) ?? null) satisfies ForeignText);
});
