import { type KeyboardEvent, useId, useRef, useState } from 'react';
import { traducir } from '../../../i18n';
import type { KnowledgeEntity } from '../../../records/entity';
import { indexByKey } from '../../../ui/arrowKeys';
import { TextInput } from '../../../ui/Field';
import { useOverlay } from '../../../ui/overlays';
import styles from './PersonSearch.module.css';
import { personOptions } from './personOptions';

interface PersonSearchProps {
  persons: readonly KnowledgeEntity[];
  /** Names that were heard or summed up, and may be in no atlas. */
  detectedNames: readonly string[];
  placeholder?: string;
  disabled?: boolean;
  onPick: (person: KnowledgeEntity) => void;
  onCreate: (name: string) => void;
}

/** Finds a person of the atlas, or takes a new one into it. */
export function PersonSearch({
  persons,
  detectedNames,
  placeholder = traducir('Buscar o crear persona…'),
  disabled,
  onPick,
  onCreate,
}: PersonSearchProps) {
  const [query, setQuery] = useState('');
  const [isOpen, setOpen] = useState(false);
  const [chosen, setChosen] = useState(0);
  const box = useRef<HTMLDivElement>(null);
  const listId = useId();
  useOverlay({ open: isOpen, inside: box, press: 'pass', onClose: () => setOpen(false) });
  const options = isOpen ? personOptions(query, persons, detectedNames) : [];

  function choose(option: (typeof options)[number] | undefined) {
    if (!option) return;
    if (option.person) onPick(option.person);
    else onCreate(option.name);
    setQuery('');
    setOpen(false);
  }
  function onKeyDown(event: KeyboardEvent) {
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Enter') choose(options[chosen]);
    else if (event.key === 'ArrowDown' || event.key === 'ArrowUp') {
      setOpen(true);
      const next = indexByKey(event.key, chosen, options.length) ?? 0;
      // Neither end leads to the other.
      if (Math.abs(next - chosen) === 1) setChosen(next);
    } else return;
    event.preventDefault();
  }
  return (
    <div ref={box} className={styles.search}>
      <TextInput
        role="combobox"
        aria-expanded={isOpen}
        aria-controls={listId}
        aria-label={placeholder}
        autoComplete="off"
        placeholder={placeholder}
        disabled={disabled}
        value={query}
        onFocus={() => setOpen(true)}
        onChange={({ target }) => {
          setQuery(target.value);
          setChosen(0);
          setOpen(true);
        }}
        onKeyDown={onKeyDown}
      />
      {options.length > 0 && (
        <div id={listId} role="listbox" className={styles.list}>
          {options.map(({ kind, name }, index) => (
            <div
              key={`${kind} ${name}`}
              role="option"
              tabIndex={-1}
              aria-selected={index === chosen}
              data-kind={kind}
              title={kind === 'detected' ? traducir(DETECTED, { name }) : undefined}
              onMouseMove={() => setChosen(index)}
              // The field keeps the focus.
              onMouseDown={(event) => {
                event.preventDefault();
                choose(options[index]);
              }}
            >
              {kind === 'person' && (
                <span className={styles.badge}>{name.charAt(0).toUpperCase() || '?'}</span>
              )}
              {kind === 'detected' && '✦ '}
              <span className={styles.name}>
                {kind === 'create' ? traducir('+ Crear «{{name}}» en el Atlas', { name }) : name}
              </span>
              {kind === 'detected' && <small>{traducir('detectado · crear')}</small>}
            </div>
          ))}
        </div>
      )}
    </div>
  );
}

const DETECTED =
  '«{{name}}» fue detectado en la conversación pero no está en el Atlas — crear y asociar';
