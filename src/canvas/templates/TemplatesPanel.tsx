import { useRef, useState } from 'react';
import { traducir } from '../../i18n';
import { useKeyboardWithin } from '../../ui/useKeyboardWithin';
import styles from './TemplatesPanel.module.css';
import { CANVAS_TEMPLATES, type CanvasTemplate } from './templates';

export function TemplatesPanel({
  insertarPlantilla,
}: {
  insertarPlantilla: (template: CanvasTemplate) => unknown;
}) {
  const panel = useRef<HTMLDivElement>(null);
  // After a press the keys are for the board.
  const [isByKeyboard] = useState(() => document.activeElement?.matches(':focus-visible') ?? false);
  useKeyboardWithin(panel, isByKeyboard);
  return (
    <div
      ref={panel}
      tabIndex={-1}
      className={styles.panel}
      role="dialog"
      aria-label={traducir('Plantillas')}
      data-qv-panel-canvas
    >
      <p>{traducir('Se pone en el centro de lo que estás mirando.')}</p>
      {CANVAS_TEMPLATES.map((template) => (
        <button key={template.id} type="button" onClick={() => insertarPlantilla(template)}>
          <strong>{template.nombre}</strong>
          <span>{template.resumen}</span>
        </button>
      ))}
    </div>
  );
}
