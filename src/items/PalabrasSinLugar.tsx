import { useEffect, useState } from 'react';
import { dropText, unsavedText } from '../backend/typedText';
import { traducir } from '../i18n';
import { linesOfContent } from '../records/plainText';
import { Button } from '../ui/Button';
import { BotonCopiar } from '../ui/kit';
import styles from './PalabrasSinLugar.module.css';

/**
 * What somebody wrote in something that was taken away meanwhile: it can't be saved there any more. `textos` are the
 * keys under which it was typed, one after the other.
 */
export function PalabrasSinLugar({ textos }: { textos: string }) {
  const [lines, setLines] = useState<readonly string[]>([]);
  useEffect(() => {
    let isShown = true;
    void Promise.all(textos.split(' ').map(ownLines)).then(
      (found) => isShown && setLines(found.flat()),
    );
    return () => {
      isShown = false;
    };
  }, [textos]);
  return (
    <PalabrasSueltas
      lineas={lines}
      onDescartar={async () => {
        await Promise.all(textos.split(' ').map(dropText));
        setLines([]);
      }}
    />
  );
}

interface PalabrasSueltasProps {
  lineas: readonly string[];
  onDescartar: () => unknown;
}

/** The same for words that somebody else keeps. */
export function PalabrasSueltas({ lineas, onDescartar }: PalabrasSueltasProps) {
  if (lineas.length === 0) return null;
  const text = lineas.join('\n');
  return (
    <section className={styles.words}>
      <p>{traducir('Esto lo escribiste vos y no llegó a guardarse:')}</p>
      <blockquote>{text}</blockquote>
      <footer>
        <Button size="sm" variant="quiet" onClick={onDescartar}>
          {traducir('Descartar')}
        </Button>
        <BotonCopiar texto={text} />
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
