import { X } from 'lucide-react';
import { type KeyboardEvent, useState } from 'react';
import { traducir } from '../../../i18n';
import type { KnowledgeEntity } from '../../../records/entity';
import { Button, IconButton } from '../../../ui/Button';
import { TextInput } from '../../../ui/Field';
import type { NameCandidate } from '../../summaryText/detectPersonNames';
import styles from './ConfirmSpeakerLabels.module.css';

interface NameAnswers {
  onResolve: (rawName: string, entity: KnowledgeEntity) => void;
  onSkip: (rawName: string) => void;
  onAddNew: (rawName: string, name: string, type: string) => void;
}

interface ConfirmSpeakerLabelsProps extends NameAnswers {
  items: readonly NameCandidate[];
  onDismissAll: () => void;
}

/** Asks who is meant by names of the summary, one after the other. */
export function ConfirmSpeakerLabels({
  items,
  onDismissAll,
  ...answers
}: ConfirmSpeakerLabelsProps) {
  const [position, setPosition] = useState(0);
  const at = Math.min(position, items.length - 1);
  const item = items[at];
  if (!item) return null;
  return (
    <section className={styles.strip} aria-label={traducir('Confirmar etiquetas')}>
      <header>
        <h3>{traducir('Confirmar etiquetas')}</h3>
        <span>{traducir('{{n}} de {{total}}', { n: at + 1, total: items.length })}</span>
        <Button size="sm" variant="quiet" onClick={onDismissAll}>
          {traducir('Descartar todas')}
        </Button>
      </header>
      <ConfirmNameItem key={item.id} item={item} {...answers} />
      {items.length > 1 && (
        <footer>
          <Button size="sm" variant="quiet" disabled={at === 0} onClick={() => setPosition(at - 1)}>
            {traducir('← Anterior')}
          </Button>
          <progress value={at + 1} max={items.length} />
          <Button
            size="sm"
            variant="quiet"
            disabled={at === items.length - 1}
            onClick={() => setPosition(at + 1)}
          >
            {traducir('Siguiente →')}
          </Button>
        </footer>
      )}
    </section>
  );
}

function ConfirmNameItem({
  item: { rawName, candidates, type },
  onResolve,
  onSkip,
  onAddNew,
}: NameAnswers & { item: NameCandidate }) {
  const [fullName, setFullName] = useState<string | null>(null);
  return (
    <div className={styles.item}>
      <p>{traducir('¿Quién es “{{name}}”?', { name: rawName })}</p>
      <div className={styles.answers}>
        {candidates.map((candidate) => (
          <Button
            key={candidate.id}
            size="sm"
            variant="primary"
            onClick={() => onResolve(rawName, candidate)}
          >
            {candidate.canonical_name}
          </Button>
        ))}
        {fullName === null ? (
          <>
            <Button size="sm" onClick={() => onAddNew(rawName, rawName, type)}>
              {traducir('Crear')}
            </Button>
            <Button size="sm" onClick={() => setFullName(rawName)}>
              {traducir('+ Nombre completo')}
            </Button>
          </>
        ) : (
          <FullName
            name={fullName}
            onName={setFullName}
            onCreate={(name) => onAddNew(rawName, name, type)}
          />
        )}
        <Button size="sm" variant="quiet" onClick={() => onSkip(rawName)}>
          {traducir('Dejar así')}
        </Button>
      </div>
    </div>
  );
}

interface FullNameProps {
  name: string;
  /** Null closes the field. */
  onName: (name: string | null) => void;
  onCreate: (name: string) => void;
}

function FullName({ name, onName, onCreate }: FullNameProps) {
  const create = () => name.trim() && onCreate(name.trim());
  const onKeyDown = (event: KeyboardEvent) => {
    if (event.nativeEvent.isComposing) return;
    if (event.key === 'Enter') create();
    if (event.key === 'Escape') onName(null);
  };
  return (
    <span className={styles.fullName}>
      <TextInput
        autoFocus
        value={name}
        placeholder={traducir('Nombre completo…')}
        aria-label={traducir('Nombre completo…')}
        onChange={({ target }) => onName(target.value)}
        onKeyDown={onKeyDown}
      />
      <Button size="sm" disabled={!name.trim()} onClick={create}>
        {traducir('Crear')}
      </Button>
      <IconButton size="sm" label={traducir('Cerrar')} onClick={() => onName(null)}>
        <X size={14} />
      </IconButton>
    </span>
  );
}
