import { useEffect, useRef, useState } from 'react';
import { RichTextEditor, type RichTextEditorHandle } from '../../editor';
import { traducir } from '../../i18n';
import { esPunteroGrueso } from '../../platform/detect';
import { isoDay } from '../../records/days';
import { useTheme } from '../../ui/theme';
import { formatDayLong } from '../dates';
import { useEntidades } from '../entities/context';
import { useDailyEntities } from '../entities/useDailyEntities';
import { MarcasDelDia } from '../lines/MarcasDelDia';
import { useDailyScreen, useDayFact } from '../screen/context';
import type { DayNote } from '../store/DayNote';
import { recortarFinalVacio, tieneTexto } from '../text/emptiness';
import { firstEditorIsThere } from './firstEditor';
import { PalabrasDelDia } from './PalabrasDelDia';
import styles from './TextoDelDia.module.css';

interface EditorDelDiaProps {
  day: DayNote;
  isClosed: boolean;
}

/**
 * The note itself. What others write comes into it by way of `DayNote`. It can be read while its editor is
 * still on the way.
 */
export function EditorDelDia({ day, isClosed }: EditorDelDiaProps) {
  const { workspaceId, isReadOnly } = useDailyScreen();
  const { theme, isDark } = useTheme();
  const { agregar } = useEntidades();
  const { pildoras, completables } = useDailyEntities(day);
  const isLocked = useDayFact(day, (view) => view.isLocked && !view.isWrittenOn);
  const editor = useRef<RichTextEditorHandle>(null);
  const [content] = useState(() => {
    const text = day.begin();
    return isClosed ? recortarFinalVacio(text) : text;
  });
  const [isReady, setReady] = useState(false);
  const isWanted = useRef(false);
  const isEditable = !isClosed && !isLocked && !isReadOnly;
  // The device may show older words until it has heard that they are gone.
  const isBlank = useDayFact(day, ({ content }) => !day.wasTyped && !tieneTexto(content));
  useEffect(() => {
    if (!isReady) return;
    if (isWanted.current) editor.current?.focus();
    else if (isEditable && awaitsWords(day) && (isBlank || isEndInSight(day))) day.takeKeyboard();
    isWanted.current = false;
  }, [isReady, isEditable, isBlank, day]);
  useEffect(() => () => day.attach(null), [day]);

  return (
    <>
      {!isReady && (
        <PalabrasDelDia
          day={day}
          onPress={() => {
            isWanted.current = true;
          }}
        />
      )}
      <div className={isReady ? undefined : styles.loading}>
        <RichTextEditor
          ref={editor}
          simple
          noteDate={day.date}
          label={formatDayLong(day.date)}
          content={content}
          onChange={day.type}
          onReady={() => {
            day.attach(editor.current);
            setReady(true);
            firstEditorIsThere();
          }}
          onBlur={() => {
            void day.saveNow().catch(() => {});
            // Another window may have the keyboard for a moment.
            if (document.hasFocus()) day.writeOn(false);
          }}
          placeholder={traducir('Empezá a escribir notas...')}
          readOnly={!isEditable}
          workspaceId={workspaceId}
          knowledgeEntities={pildoras}
          autocompleteEntities={completables}
          onAddEntity={(entity) => void agregar(entity)}
          theme={theme}
          isDark={isDark}
          fondo="transparent"
        />
      </div>
      {isReady && <MarcasDelDia day={day} />}
    </>
  );
}

/** Today's note is there to be written on, unless the person is somewhere else, or a keyboard would come up. */
const awaitsWords = ({ date, element }: DayNote): boolean =>
  date === isoDay() &&
  !esPunteroGrueso() &&
  document.activeElement === document.body &&
  Boolean(element?.checkVisibility()) &&
  // Whoever reads older days isn't taken away from them.
  (element?.getBoundingClientRect().bottom ?? 0) > 0;

/** The cursor can go to the end of what is written there without scrolling anything. */
function isEndInSight({ element }: DayNote): boolean {
  const end = element?.querySelector('.bn-editor > .bn-block-group > :last-child');
  const { top = -1, bottom = Number.POSITIVE_INFINITY } = end?.getBoundingClientRect() ?? {};
  return top >= 0 && bottom <= window.innerHeight;
}
