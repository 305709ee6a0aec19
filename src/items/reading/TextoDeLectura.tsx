import { lazy, Suspense, useMemo } from 'react';
import { bloquesDeMarkdown } from '../../records/markdown';
import { parsearBloques } from '../../records/richContent';
import { Bloques } from './Bloques';
import { type Lectura, LecturaContext } from './context';
import styles from './Lectura.module.css';
import { withResults } from './withResults';

/** Only older texts are HTML: what cleans it comes with the first one. */
const TextoHtml = lazy(async () => ({ default: (await import('./TextoHtml')).TextoHtml }));

interface TextoDeLecturaProps {
  content: string;
  isMarkdown?: boolean;
  lectura: Lectura;
}

/** A stored text for somebody who only reads it, without the editor and all that it loads. */
export function TextoDeLectura({ content, isMarkdown = false, lectura }: TextoDeLecturaProps) {
  const blocks = useMemo(() => {
    // Braces in Markdown are the author's own, such as those of a template.
    if (isMarkdown) return bloquesDeMarkdown(content);
    const stored = parsearBloques(content);
    return stored && withResults(stored);
  }, [content, isMarkdown]);
  return (
    <LecturaContext value={lectura}>
      <div className={styles.text}>
        {blocks ? (
          <Bloques blocks={blocks} />
        ) : (
          <Suspense>
            <TextoHtml html={content} />
          </Suspense>
        )}
      </div>
    </LecturaContext>
  );
}
