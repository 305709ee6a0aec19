import { useEffect, useState } from 'react';
import { traducir } from '../../i18n';
import { shortcutLabel } from '../../platform/detect';
import { messageOf } from '../../platform/messageOf';
import { SafeHtml } from '../../ui/SafeHtml';
import { type BlockViewProps, goOnBelow, useSourceOpen } from '../schema/blockView';
import { useIsEditable } from '../schema/editable';
import { SourceForm } from '../schema/SourceForm';
import styles from './MathBlockView.module.css';
import { loadTypesetter } from './typesetter';

/** A formula on its own. */
export function MathBlockView({ block, editor }: BlockViewProps<{ code: string }>) {
  const { code } = block.props;
  const isEditable = useIsEditable();
  const { isOpen, takesFocus, setOpen } = useSourceOpen(editor, code);
  const close = () => {
    setOpen(false);
    goOnBelow(editor, block.id);
  };
  if (isEditable && isOpen) {
    return (
      <SourceForm
        key={code}
        blockId={block.id}
        label={traducir('Fórmula en LaTeX')}
        source={code}
        placeholder={traducir('Expresión LaTeX, e.g. \\frac{a}{b}')}
        minLines={3}
        selected
        takesFocus={takesFocus}
        saveLabel={`${traducir('Guardar')} ${shortcutLabel('↵')}`}
        onSave={(text) => {
          editor.updateBlock(block.id, { props: { code: text } });
          close();
        }}
        onCancel={close}
        canCancel
        shown={
          <div className={styles.formula}>
            <Formula code={code} />
          </div>
        }
      />
    );
  }
  const open = isEditable ? () => setOpen(true) : undefined;
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the keyboard has the block's own menu.
    // biome-ignore lint/a11y/useKeyWithClickEvents: see above.
    <div
      contentEditable={false}
      className={styles.formula}
      data-opens={open ? '' : undefined}
      title={open && traducir('Doble clic para editar')}
      onClick={open}
    >
      <Formula code={code} isEditable={isEditable} />
    </div>
  );
}

function Formula({ code, isEditable = true }: { code: string; isEditable?: boolean }) {
  const { html, error } = useFormula(code);
  if (html) return <SafeHtml markup="formula" html={html} />;
  if (error) return <p className={styles.error}>{error}</p>;
  if (code.trim()) return <span aria-busy="true" />;
  if (!isEditable) return null;
  return <p className={styles.empty}>{traducir('Bloque matemático vacío — clic para editar')}</p>;
}

const NOTHING = { html: '', error: '' };

function useFormula(code: string) {
  const [set, setSet] = useState(NOTHING);
  useEffect(() => {
    let isOvertaken = false;
    const show = (next: typeof NOTHING) => !isOvertaken && setSet(next);
    if (!code.trim()) show(NOTHING);
    else {
      loadTypesetter()
        .then((typeset) => show({ html: typeset(code, true), error: '' }))
        .catch((error) =>
          show({ html: '', error: messageOf(error) || traducir('Error al renderizar LaTeX') }),
        );
    }
    return () => {
      isOvertaken = true;
    };
  }, [code]);
  return set;
}
