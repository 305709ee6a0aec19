import { Clock } from 'lucide-react';
import { useMemo, useRef, useState } from 'react';
import { sendWindowEvent } from '../../../backend/windowEvents';
import { RichTextEditor, type RichTextEditorHandle } from '../../../editor';
import { traducir } from '../../../i18n';
import type { OwnMoment, OwnPart } from '../../../records/ownPart';
import { useTheme } from '../../../ui/theme';
import { useOpenRecap } from '../context';
import { timeOf } from '../transcript/moment';
import styles from './MiParte.module.css';
import { type SaveOwnText, useOwnText } from './useMiParte';

interface MiParteProps {
  extra: OwnPart;
  onSave: SaveOwnText;
  onIrAMomento: (momento: OwnMoment) => void;
}

/** The reader's part of a meeting: a text that is theirs to change, and the way to each moment. */
export function MiParte({ extra, onSave, onIrAMomento }: MiParteProps) {
  const { workspaceId, entities } = useOpenRecap();
  const { theme, isDark } = useTheme();
  const editor = useRef<RichTextEditorHandle>(null);
  const { text, typed, write } = useOwnText(extra, onSave, editor);
  // Later ones come into the editor around what is being typed.
  const [begun] = useState(text);
  const momentos = useMemo(
    () => [...extra.menciones, ...extra.dicho].sort((a, b) => (a.segundo ?? 0) - (b.segundo ?? 0)),
    [extra],
  );
  return (
    <div className={styles.scroll}>
      <div className={styles.sheet}>
        <div className={styles.text}>
          <RichTextEditor
            ref={editor}
            simple
            label={traducir('Vos')}
            content={begun}
            onChange={write}
            onReady={() => {
              if (typed && typed.value !== begun) editor.current?.replaceStoredContent(typed.value);
            }}
            knowledgeEntities={entities}
            theme={theme}
            isDark={isDark}
            workspaceId={workspaceId}
          />
        </div>
        {momentos.length > 0 && (
          <aside className={styles.moments}>
            <h3>{traducir('En la transcripción')}</h3>
            <ol>
              {momentos.map((momento) => (
                <li key={`${momento.segundo} ${momento.texto}`}>
                  <button type="button" onClick={() => onIrAMomento(momento)}>
                    {momento.segundo !== null && (
                      <time>
                        <Clock size={11} aria-hidden="true" /> {timeOf(momento.segundo)}
                      </time>
                    )}
                    <span>{momento.texto}</span>
                  </button>
                  {momento.de && momento.de !== 'Yo' && <Quien nombre={momento.de} />}
                </li>
              ))}
            </ol>
          </aside>
        )}
      </div>
    </div>
  );
}

const Quien = ({ nombre }: { nombre: string }) => (
  <button
    type="button"
    className={styles.who}
    onClick={() => sendWindowEvent('qv:abrir-en-atlas', { nombre })}
  >
    {nombre}
  </button>
);
