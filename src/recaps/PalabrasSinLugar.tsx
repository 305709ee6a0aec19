import { useEffect, useState } from 'react';
import type { RowId } from '../backend/events';
import { dropText, unsavedText } from '../backend/typedText';
import { traducir } from '../i18n';
import { linesOfContent } from '../records/plainText';
import { Button } from '../ui/Button';
import { BotonCopiar } from '../ui/kit';
import styles from './PalabrasSinLugar.module.css';
import { keyOfText } from './view/texts';

/** The texts of a recap in which people type. */
const TEXTS = ['notes', 'own'] as const;

/** What somebody wrote in a recap that was taken away meanwhile: it can't be saved there any more. */
export function PalabrasSinLugar({ recapId }: { recapId: RowId }) {
  const [lines, setLines] = useState<readonly string[]>([]);
  useEffect(() => {
    let isShown = true;
    void Promise.all(TEXTS.map((text) => ownLines(keyOfText(recapId, text)))).then(
      (found) => isShown && setLines(found.flat()),
    );
    return () => {
      isShown = false;
    };
  }, [recapId]);
  if (lines.length === 0) return null;
  return (
    <section className={styles.words}>
      <p>{traducir('Esto lo escribiste vos y no llegó a guardarse:')}</p>
      <blockquote>{lines.join('\n')}</blockquote>
      <footer>
        <Button
          size="sm"
          variant="quiet"
          onClick={async () => {
            await Promise.all(TEXTS.map((text) => dropText(keyOfText(recapId, text))));
            setLines([]);
          }}
        >
          {traducir('Descartar')}
        </Button>
        <BotonCopiar texto={lines.join('\n')} />
      </footer>
    </section>
  );
}

async function ownLines(key: string): Promise<string[]> {
  const unsaved = await unsavedText<string>(key);
  if (!unsaved) return [];
  const known = new Set(linesOfContent(unsaved.base));
  return linesOfContent(unsaved.value).filter((line) => !known.has(line));
}
