import { traducir } from '../../i18n';
import { type BlockViewProps, goOnBelow, useSourceOpen } from '../schema/blockView';
import { useIsEditable } from '../schema/editable';
import { SourceForm } from '../schema/SourceForm';
import styles from './DiagramBlockView.module.css';
import { DiagramFrame } from './DiagramFrame';
import { normalizeDiagramCode } from './normalizeDiagramCode';

const SYNTAX_REFERENCE = 'https://mermaid.js.org/intro/syntax-reference.html';

const sample = () =>
  traducir(
    'graph TD\n  A[Inicio] --> B{¿Decisión?}\n  B -->|Sí| C[Hacer esto]\n  B -->|No| D[Hacer aquello]',
  );

/** A diagram that is drawn from a text. */
export function DiagramBlockView({
  block,
  editor,
}: BlockViewProps<{ code: string; width: number }>) {
  const code = normalizeDiagramCode(block.props.code);
  const isEditable = useIsEditable();
  const { isOpen, takesFocus, setOpen } = useSourceOpen(editor, code);
  const change = (props: { code?: string; width?: number }) =>
    editor.updateBlock(block.id, { props });

  const close = () => {
    setOpen(false);
    goOnBelow(editor, block.id);
  };

  const drawing = (
    <DiagramFrame
      code={code}
      width={block.props.width}
      onEdit={isEditable ? () => setOpen(true) : undefined}
      onWidth={(width) => change({ width })}
    />
  );
  if (!isEditable || (code && !isOpen)) return drawing;
  return (
    <SourceForm
      key={code}
      blockId={block.id}
      label={traducir('Texto del diagrama')}
      source={code}
      placeholder={sample()}
      minLines={4}
      growing
      takesFocus={takesFocus}
      header={
        <header className={styles.header}>
          <span>{traducir('MERMAID')}</span>
          <a href={SYNTAX_REFERENCE} target="_blank" rel="noopener noreferrer">
            {traducir('sintaxis')}
          </a>
        </header>
      }
      saveLabel={traducir('Renderizar')}
      onSave={(text) => {
        change({ code: normalizeDiagramCode(text) });
        close();
      }}
      onCancel={close}
      shown={code && drawing}
      canCancel={code !== ''}
    />
  );
}
