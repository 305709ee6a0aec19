import { Check, X } from 'lucide-react';
import type { EntitySuggestion } from '../../backend/calls/recaps';
import { entityTypeColors } from '../../entities/colours';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import type { FacetType } from './facets';
import styles from './RecapFacetSidebar.module.css';

interface SuggestionBoxProps {
  suggestions: readonly EntitySuggestion[];
  onAnswer: (suggestion: EntitySuggestion, answer: 'accept' | 'dismiss') => void;
}

const MOST = 12;

const LABELS: Record<FacetType, string> = {
  person: traducir('Persona'),
  organization: traducir('Organización'),
  project: traducir('Proyecto'),
  category: traducir('Tópico IA'),
};

/** Whom or what recaps name and the atlas doesn't have yet. */
export const SuggestionBox = ({ suggestions, onAnswer }: SuggestionBoxProps) => (
  <section className={styles.suggestions}>
    <h3>
      {traducir('Sugerencias ·')} {suggestions.length}
    </h3>
    {suggestions.slice(0, MOST).map((suggestion) => {
      const { name, count } = suggestion;
      const type = suggestion.type in LABELS ? (suggestion.type as FacetType) : 'project';
      return (
        <div key={`${suggestion.type} ${name}`} className={styles.suggestion}>
          <i className={styles.dot} style={{ color: entityTypeColors[type] }} aria-hidden="true" />
          <span className={styles.label}>
            {name}
            <small>
              {LABELS[type]}
              {count > 1 && ` · ${traducir('{{n}} recaps', { n: count })}`}
            </small>
          </span>
          <IconButton
            size="sm"
            label={traducir('Crear {{tipo}} y asociar', { tipo: LABELS[type].toLowerCase() })}
            onClick={() => onAnswer(suggestion, 'accept')}
          >
            <Check size={13} />
          </IconButton>
          <IconButton
            size="sm"
            label={traducir('Descartar sugerencia')}
            onClick={() => onAnswer(suggestion, 'dismiss')}
          >
            <X size={13} />
          </IconButton>
        </div>
      );
    })}
  </section>
);
