import { useRef } from 'react';
import { traducir } from '../../i18n';
import { SafeHtml } from '../../ui/SafeHtml';
import styles from './DiagramBlockView.module.css';
import { fitDiagramSvg } from './fitDiagramSvg';
import { useDiagram } from './useDiagram';
import { useResize } from './useResize';

interface DiagramFrameProps {
  code: string;
  /** 0 is automatic. */
  width: number;
  /** Absent where the text can't be edited. */
  onEdit?: () => void;
  onWidth: (width: number) => void;
}

/** The drawing, or why there is none, with its edge to drag. */
export function DiagramFrame({ code, width, onEdit, onWidth }: DiagramFrameProps) {
  const { svg, error } = useDiagram(code);
  const box = useRef<HTMLDivElement>(null);
  const { dragged, onResizeStart } = useResize(box, onWidth);
  const shown = dragged ?? width;
  return (
    <div className={styles.frame} contentEditable={false}>
      <div
        ref={box}
        className={styles.box}
        style={{ width: shown || '100%' }}
        title={onEdit && traducir('Click para editar · arrastrá el borde para redimensionar')}
      >
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard has the block's own menu. */}
        {/* biome-ignore lint/a11y/noStaticElementInteractions: see above. */}
        <div data-opens={onEdit ? '' : undefined} onClick={onEdit}>
          <Drawing svg={svg && fitDiagramSvg(svg, shown === 0)} error={error} />
        </div>
        {onEdit && (
          <>
            <div className={styles.edge} onPointerDown={onResizeStart} />
            <div
              className={styles.corner}
              title={traducir('Redimensionar')}
              onPointerDown={onResizeStart}
            />
          </>
        )}
      </div>
    </div>
  );
}

function Drawing({ svg, error }: { svg: string; error: string }) {
  if (error) {
    return (
      <p role="alert" className={styles.error}>
        {traducir('⚠ Error de Mermaid:')} {error}
      </p>
    );
  }
  if (svg) return <SafeHtml markup="drawing" html={svg} className={styles.drawing} />;
  return (
    <p className={styles.waiting} aria-busy="true">
      {traducir('Renderizando…')}
    </p>
  );
}
