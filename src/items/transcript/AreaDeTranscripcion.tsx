import type { ComponentProps } from 'react';
import { TextoDeTranscripcion } from './TextoDeTranscripcion';
import styles from './transcript.module.css';

type Field = Pick<
  ComponentProps<'textarea'>,
  'ref' | 'placeholder' | 'onSelect' | 'onKeyUp' | 'onClick' | 'aria-label'
>;

/**
 * A transcript in which a cursor can stand. A text area knows one colour alone: it lies over the drawn text,
 * as high as that, and shows its cursor and selection.
 */
export function AreaDeTranscripcion({ value, ...field }: Field & { value: string }) {
  return (
    <div className={styles.area}>
      <div aria-hidden="true">
        <TextoDeTranscripcion texto={value} />
      </div>
      <textarea {...field} readOnly spellCheck={false} className={styles.text} value={value} />
    </div>
  );
}
