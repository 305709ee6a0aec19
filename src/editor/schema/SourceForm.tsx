import { type KeyboardEvent, type ReactNode, useEffect, useRef, useState } from 'react';
import { useUnsentForm } from '../../backend/typedText';
import { traducir } from '../../i18n';
import { Button } from '../../ui/Button';
import styles from './SourceForm.module.css';

interface SourceFormProps {
  blockId: string;
  label: string;
  /** What the text starts as. */
  source: string;
  placeholder: string;
  minLines: number;
  growing?: boolean;
  /** Whether typing replaces the whole source at first. */
  selected?: boolean;
  takesFocus: boolean;
  header?: ReactNode;
  /** What the source comes to so far: on paper that stands there, and no form. */
  shown: ReactNode;
  saveLabel: ReactNode;
  onSave: (source: string) => void;
  onCancel: () => void;
  /** Cancelling leads nowhere while there is nothing to show. */
  canCancel: boolean;
}

/** Where the source of a block is written: a diagram's text, a formula. */
export function SourceForm(props: SourceFormProps) {
  const { blockId, label, source, minLines, growing, selected, takesFocus, onSave, onCancel } =
    props;
  const [begun] = useState({ text: source });
  const { form, change, forget } = useUnsentForm(`fuente_${blockId}`, begun);
  const { text } = form;
  const save = () => {
    forget();
    onSave(text);
  };
  const field = useRef<HTMLTextAreaElement>(null);
  useEffect(() => {
    if (!takesFocus) return;
    const take = () => {
      if (!field.current || document.activeElement === field.current) return;
      field.current.focus();
      if (selected) field.current.select();
      // With its buttons, which a new block at the end of a text has below the window.
      field.current.parentElement?.scrollIntoView({ block: 'nearest' });
    };
    take();
    // Whoever inserted the block may still give the focus back to the text around it.
    const timer = setTimeout(take);
    return () => clearTimeout(timer);
  }, [selected, takesFocus]);

  const cancel = () => {
    forget();
    onCancel();
  };
  const onKeyDown = (event: KeyboardEvent) => {
    const saves = event.key === 'Enter' && (event.metaKey || event.ctrlKey);
    if (!saves && event.key !== 'Escape') return;
    event.preventDefault();
    event.stopPropagation();
    if (saves) save();
    else cancel();
  };
  const lines = text.split('\n').length + 1;
  return (
    <>
      <div className={styles.onPaper} contentEditable={false}>
        {props.shown}
      </div>
      <div className={styles.form} contentEditable={false}>
        {props.header}
        <textarea
          ref={field}
          aria-label={label}
          spellCheck={false}
          rows={growing ? Math.max(minLines, lines) : minLines}
          placeholder={props.placeholder}
          value={text}
          onChange={(event) => change({ text: event.target.value })}
          onKeyDown={onKeyDown}
        />
        <footer>
          {props.canCancel && (
            <Button size="sm" variant="quiet" onClick={cancel}>
              {traducir('Cancelar')}
            </Button>
          )}
          <Button size="sm" variant="primary" onClick={save}>
            {props.saveLabel}
          </Button>
        </footer>
      </div>
    </>
  );
}
