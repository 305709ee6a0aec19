import { Plus, X } from 'lucide-react';
import { type FormEvent, useState } from 'react';
import { entityPillStyle } from '../../entities/pillStyle';
import { traducir } from '../../i18n';
import { Button, IconButton } from '../../ui/Button';
import { TextInput } from '../../ui/Field';
import { useTheme } from '../../ui/theme';
import { tipoDe } from './atlasIndex';
import styles from './DisambiguationCard.module.css';
import type { NameKind, PendingDisambiguation, Respuesta } from './matchNames';

const QUESTIONS: Record<NameKind, string> = {
  person: traducir('¿Quién es “{{nombre}}”?'),
  project: traducir('¿Qué proyecto es “{{nombre}}”?'),
  organization: traducir('¿Qué organización es “{{nombre}}”?'),
};

interface DisambiguationCardProps {
  pregunta: PendingDisambiguation;
  /** It may be somebody whom the atlas doesn't have yet. */
  canCreate: boolean;
  onResponder: (respuesta: Respuesta) => void;
}

/** Asks who of several a name of the note means. */
export function DisambiguationCard({ pregunta, canCreate, onResponder }: DisambiguationCardProps) {
  const { rawName, type, candidates } = pregunta;
  const { isDark } = useTheme();
  const [nuevo, setNuevo] = useState<string | null>(null);
  const [before = '', after = ''] = QUESTIONS[type].split('{{nombre}}');

  const crear = (event: FormEvent) => {
    event.preventDefault();
    const canonical_name = nuevo?.trim();
    if (canonical_name) onResponder({ canonical_name, type });
  };
  return (
    <fieldset className={styles.card}>
      <legend>
        {before}
        <strong>{rawName}</strong>
        {after}
      </legend>
      {candidates.map((entity) => (
        <button
          key={entity.id}
          type="button"
          style={entityPillStyle(tipoDe(entity), isDark, { tamano: 'lg', destino: true })}
          onClick={() => onResponder(entity)}
        >
          {entity.canonical_name}
        </button>
      ))}
      {canCreate && nuevo === null && (
        <button type="button" className={styles.new} onClick={() => setNuevo(rawName)}>
          <Plus size={11} aria-hidden="true" />
          {traducir('Nuevo')}
        </button>
      )}
      <button type="button" className={styles.skip} onClick={() => onResponder('skipped')}>
        {traducir('Saltear')}
      </button>
      {nuevo !== null && (
        <form className={styles.form} onSubmit={crear}>
          <TextInput
            autoFocus
            aria-label={traducir('Nombre completo…')}
            placeholder={traducir('Nombre completo…')}
            value={nuevo}
            onChange={(event) => setNuevo(event.target.value)}
            onKeyDown={(event) => event.key === 'Escape' && setNuevo(null)}
          />
          <Button size="sm" type="submit" variant="primary" disabled={!nuevo.trim()}>
            {traducir('Crear')}
          </Button>
          <IconButton size="sm" label={traducir('Cancelar')} onClick={() => setNuevo(null)}>
            <X size={13} />
          </IconButton>
        </form>
      )}
    </fieldset>
  );
}
