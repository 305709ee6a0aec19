import {
  type ReactNode,
  type RefObject,
  useEffect,
  useEffectEvent,
  useId,
  useRef,
  useState,
} from 'react';
import { onWindowEvent, sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { getCssZoom } from '../../platform/detect';
import type { KnowledgeEntity } from '../../records/entity';
import { LAYERS } from '../../ui/layers';
import { useOverlay } from '../../ui/overlays';
import { Portal } from '../../ui/Portal';
import { usePosicionFlotante } from '../../ui/posicionFlotante';
import { Spoken } from '../../ui/Spoken';
import { caretText, textCaret, variableBefore, variablesIn } from './caretText';
import styles from './EntityAutocomplete.module.css';
import { type ClaseDePropuesta, claseDePropuesta } from './proposalKinds';
import { proposeNames } from './proposeNames';
import { formaCanonica } from './taggable';

interface EntityAutocompleteProps {
  knowledgeEntities?: readonly KnowledgeEntity[];
  /** Characters before and after the cursor to replace, and what to write there. */
  onInsert: (before: number, after: number, name: string) => void;
  /** Choosing somebody whom the atlas only supposes confirms them. */
  onElegirProbable?: (entity: KnowledgeEntity) => void;
  /** The area that it serves: others may have one of their own. */
  scopeRef?: RefObject<HTMLElement | null>;
}

interface Row {
  id: string;
  name: string;
  matchLen: number;
  clase: ClaseDePropuesta;
  entity?: KnowledgeEntity;
}

interface Open {
  rows: readonly Row[];
  /** Somebody asked for names or variables, by an "@" or by braces: Enter takes one at once. */
  isAsked: boolean;
  /** The arrow keys have chosen. Until then Enter begins a new line, as at the end of any other. */
  isByKeys: boolean;
  chosen: number;
  tail: string;
  ancla: { top: number; bottom: number; left: number; right: number };
}

type Found = Pick<Open, 'rows' | 'isAsked' | 'tail'>;

/** Names of the atlas, and variables between braces, that what is being typed may become. */
export function EntityAutocomplete({
  knowledgeEntities = [],
  onInsert,
  onElegirProbable,
  scopeRef,
}: EntityAutocompleteProps) {
  const id = useId();
  const box = useRef<HTMLDivElement>(null);
  const [open, setOpen] = useState<Open | null>(null);

  const follow = useEffectEvent(() => {
    const caret = textCaret(scopeRef?.current);
    const found = caret && proposalsAt(caret, scopeRef?.current, knowledgeEntities);
    if (!caret || !found?.rows.length) return open && setOpen(null);
    setOpen({ ...withChoice(found, open), ancla: edgesOf(caret) });
    sendWindowEvent('qv:entity-autocomplete-show', { id });
  });

  function choose({ name, matchLen, entity }: Row) {
    onInsert(matchLen, open?.tail.length ?? 0, name);
    if (entity && isProbable(entity)) onElegirProbable?.(entity);
    setOpen(null);
  }

  const onKeyDown = useEffectEvent((event: KeyboardEvent) => {
    if (!open || event.isComposing || !KEYS.has(event.key)) return;
    const caret = textCaret(scopeRef?.current);
    if (!caret) return;
    // Whoever types quickly is ahead of the list, and means the key for the text. The arrows mean the list also then.
    const found = proposalsAt(caret, scopeRef?.current, knowledgeEntities);
    const isForList = event.key.startsWith('Arrow')
      ? found.rows.length > 0
      : isSameList(found, open);
    if (!isForList) return setOpen(null);
    const now = { ...open, ...withChoice(found, open) };
    const { rows, chosen } = now;
    const row = rows[chosen];
    if (event.key === 'ArrowDown') {
      // The first press takes the row that already offers itself.
      const next = takesEnter(now) ? chosen + 1 : chosen;
      setOpen({ ...now, isByKeys: true, chosen: Math.min(next, rows.length - 1) });
    } else if (event.key === 'ArrowUp') {
      setOpen({ ...now, isByKeys: true, chosen: Math.max(chosen - 1, 0) });
    } else if (row && !event.shiftKey && (event.key === 'Tab' || takesEnter(now))) choose(row);
    else if (event.key === 'Enter') return setOpen(null);
    else return;
    event.preventDefault();
    event.stopPropagation();
  });

  useEffect(() => {
    const listening = new AbortController();
    const { signal } = listening;
    document.addEventListener('selectionchange', () => follow(), { signal });
    document.addEventListener('keydown', (event) => onKeyDown(event), { signal, capture: true });
    const stop = onWindowEvent('qv:entity-autocomplete-show', (shown) => {
      if (shown.id !== id) setOpen(null);
    });
    return () => {
      listening.abort();
      stop();
    };
  }, [id]);

  useOverlay({ open: open !== null, inside: box, press: 'pass', onClose: () => setOpen(null) });

  const chosen = open?.rows[open.chosen];
  return (
    <>
      <Spoken>
        {chosen &&
          traducir('{{nombre}}, {{clase}}: {{tecla}} lo escribe, Escape lo deja.', {
            nombre: chosen.name,
            clase: chosen.clase.etiqueta,
            tecla: takesEnter(open) ? 'Enter' : 'Tab',
          })}
      </Spoken>
      {open && (
        <List ancla={open.ancla} box={box}>
          {open.rows.map((row, index) => (
            <Option
              key={row.id}
              row={row}
              isChosen={row === chosen}
              takesEnter={row === chosen && takesEnter(open)}
              onPoint={() => setOpen({ ...open, isByKeys: false, chosen: index })}
              onChoose={() => choose(row)}
            />
          ))}
        </List>
      )}
    </>
  );
}

const KEYS = new Set(['ArrowDown', 'ArrowUp', 'Enter', 'Tab']);

const takesEnter = ({ isAsked, isByKeys }: Open) => isAsked || isByKeys;

const isSameList = (one: Found, other: Found) =>
  one.tail === other.tail &&
  one.rows.length === other.rows.length &&
  one.rows.every(
    ({ id, matchLen }, index) =>
      other.rows[index]?.id === id && other.rows[index].matchLen === matchLen,
  );

/** The browser also tells of a cursor that stays where it was: what is chosen in the same list stays, too. */
const withChoice = (found: Found, open: Open | null) => {
  const { isByKeys, chosen } = open && isSameList(found, open) ? open : FIRST;
  return { ...found, isByKeys, chosen };
};

const FIRST = { isByKeys: false, chosen: 0 };

const isProbable = ({ probable, confianza }: KnowledgeEntity) =>
  probable === true && confianza === 'sombra';

type Caret = NonNullable<ReturnType<typeof textCaret>>;

function proposalsAt(
  caret: Caret,
  scope: Element | null | undefined,
  entities: readonly KnowledgeEntity[],
): Found {
  const variable = variableBefore(caret);
  if (variable) {
    const names = (scope ? variablesIn(scope) : []).filter(
      (name) => name.startsWith(variable) && name !== variable,
    );
    const clase = claseDePropuesta('variable');
    const rows = names.map((name) => ({ id: name, name, clase, matchLen: variable.length }));
    return { rows, isAsked: true, tail: '' };
  }
  const text = caretText(caret);
  const rows = proposeNames(text, entities).map(({ entity, matchLen }) => ({
    id: String(entity.id),
    name: formaCanonica(entity),
    clase: claseDePropuesta(entity.type ?? entity.entity_type),
    matchLen,
    entity,
  }));
  const isAsked = text.before.at(-1 - (rows[0]?.matchLen ?? 0)) === '@';
  return { rows, isAsked, tail: text.tail };
}

/** The list begins where the last letter ends. */
function edgesOf({ node, offset }: Caret): Open['ancla'] {
  const range = document.createRange();
  range.setStart(node, Math.max(0, offset - 1));
  range.setEnd(node, offset);
  const zoom = getCssZoom();
  const { top, bottom, right } = range.getBoundingClientRect();
  return { top: top / zoom, bottom: bottom / zoom, left: right / zoom, right: right / zoom };
}

interface ListProps {
  ancla: Open['ancla'];
  box: RefObject<HTMLDivElement | null>;
  children: ReactNode;
}

function List({ ancla, box, children }: ListProps) {
  const [place, style] = usePosicionFlotante(ancla, { margen: 4 });
  return (
    <Portal>
      <div ref={place} style={{ ...style, zIndex: LAYERS.editorToolbar }}>
        <div ref={box} role="listbox" className={styles.list}>
          {children}
        </div>
      </div>
    </Portal>
  );
}

interface OptionProps {
  row: Row;
  isChosen: boolean;
  takesEnter: boolean;
  onPoint: () => void;
  onChoose: () => void;
}

function Option({ row, isChosen, takesEnter, onPoint, onChoose }: OptionProps) {
  const { name, clase, entity } = row;
  const probable = entity && isProbable(entity);
  const { Icono, etiqueta, color } = clase;
  const dias = entity?.dias_con_mencion ?? 0;
  const hint = 'Sin confirmar: la nombraste en {{dias}} días. Elegirla la confirma.';
  return (
    <div
      role="option"
      tabIndex={-1}
      aria-selected={isChosen}
      className={styles.option}
      data-probable={probable || undefined}
      title={probable ? traducir(hint, { dias }) : undefined}
      onMouseMove={isChosen ? undefined : onPoint}
      // The text keeps the focus and the cursor.
      onMouseDown={(event) => {
        event.preventDefault();
        onChoose();
      }}
    >
      <Icono size={13} />
      <span className={styles.name}>{name}</span>
      <span
        className={styles.badge}
        style={probable ? undefined : { color, background: `${color}1a` }}
      >
        {probable ? traducir('sin confirmar') : etiqueta}
      </span>
      {isChosen && !takesEnter && <kbd className={styles.key}>Tab</kbd>}
    </div>
  );
}
