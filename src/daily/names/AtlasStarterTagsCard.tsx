import { Plus, Tags, X } from 'lucide-react';
import { entityPillStyle } from '../../entities/pillStyle';
import { typeLabel } from '../../entities/types';
import { traducir } from '../../i18n';
import { IconButton } from '../../ui/Button';
import { useTheme } from '../../ui/theme';
import styles from './AtlasStarterTagsCard.module.css';
import type { useAtlasStarterTags } from './useAtlasStarterTags';

interface AtlasStarterTagsCardProps {
  starter: ReturnType<typeof useAtlasStarterTags>;
  /** The tags can be added below the card already: it only says how. */
  soloPista?: boolean;
}

/** Proposes what an empty atlas could begin with. */
export function AtlasStarterTagsCard({ starter, soloPista = false }: AtlasStarterTagsCardProps) {
  const { tags, adding, addEntity, dismiss } = starter;
  const { isDark } = useTheme();
  if (tags.length === 0) return null;
  return (
    <aside className={styles.card}>
      <strong>
        <Tags size={13} aria-hidden="true" />
        {titular(tags.length, soloPista)}
      </strong>
      <IconButton size="sm" label={traducir('No mostrar más')} onClick={dismiss}>
        <X size={12} />
      </IconButton>
      {soloPista ? (
        <p>
          {traducir(
            'Hacé clic en una de las de abajo y elegí «Crear ficha» para sumarla a tu Atlas.',
          )}
        </p>
      ) : (
        <div className={styles.tags}>
          {tags.map((tag) => (
            <button
              key={tag.canonical_name}
              type="button"
              title={typeLabel(tag.type)}
              disabled={adding.has(tag.canonical_name)}
              style={entityPillStyle(tag.type, isDark, { tamano: 'lg', destino: true })}
              onClick={() => void addEntity(tag)}
            >
              <Plus size={11} aria-hidden="true" />
              {adding.has(tag.canonical_name) ? '...' : tag.canonical_name}
            </button>
          ))}
        </div>
      )}
    </aside>
  );
}

function titular(n: number, ofNotes: boolean): string {
  if (!ofNotes) {
    return n === 1
      ? traducir('1 etiqueta detectada')
      : traducir('{{n}} etiquetas detectadas', { n });
  }
  return n === 1
    ? traducir('1 etiqueta detectada en tus notas')
    : traducir('{{n}} etiquetas detectadas en tus notas', { n });
}
