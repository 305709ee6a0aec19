/*
 * Shows suggested parent and child pairs of projects, each with the number of shared meetings
 * behind it, and lets the user save or decline them. The hints and the two ways of dropping one
 * come from useSuggestedHierarchy; saving also goes through onManageHardRelation, which adds a
 * hierarchy relation.
 */
import { Check, FolderTree } from 'lucide-react';
import { traducir } from '../../i18n';
import type { KnowledgeEntity } from '../../records/entity';
import { Button } from '../../ui/Button';
import { useAtlasActions, useAtlasData, useAtlasHost } from '../contexts';
import styles from './HierarchyHints.module.css';
import { SectionCard } from './SectionCard';
import { keyOfHint, useSuggestedHierarchy } from './useSuggestedHierarchy';

/** Asks whether a project is part of another one, where nearly all its meetings were with that. */
export function HierarchyHints({ entity }: { entity: KnowledgeEntity }) {
  const { canWrite } = useAtlasHost();
  const { entityById } = useAtlasData();
  const { onSelectEntity, onManageHardRelation } = useAtlasActions();
  const { sugerencias, sacar, descartar } = useSuggestedHierarchy(entity);
  // Both buttons settle a hint, so someone without write access sees no card at all. The return
  // has to stay below the hooks, which must run on every render.
  if (sugerencias.length === 0 || !canWrite) return null;
  // Ids are compared as strings, and undefined leaves data-own off the button of the other
  // project. An id that entityById doesn't know selects null.
  const project = ({ id, nombre }: { id: number; nombre: string }) => (
    <button
      type="button"
      data-own={String(id) === String(entity.id) || undefined}
      onClick={() => onSelectEntity(entityById.get(String(id)) ?? null)}
    >
      {nombre}
    </button>
  );
  return (
    <SectionCard
      titulo={traducir('¿Es parte de otro proyecto?')}
      n={sugerencias.length}
      Icono={FolderTree}
      color="var(--purple)"
      ayuda={traducir(
        'Casi todas las reuniones de uno fueron con el otro. Guardalo si de verdad es parte.',
      )}
    >
      {sugerencias.map((hint) => (
        <div key={keyOfHint(hint)} className={styles.hint} title={hint.ejemplos?.join(' · ')}>
          <div>
            <p className={styles.names}>
              {project(hint.hijo)} {traducir('parece parte de')} {project(hint.padre)}
            </p>
            <p>
              {traducir(
                '{{juntas}} de sus {{total}} reuniones fueron con {{otro}} (últimos 90 días)',
                { juntas: hint.juntas, total: hint.del_hijo, otro: hint.padre.nombre },
              )}
            </p>
          </div>
          <Button
            size="sm"
            icon={<Check size={13} />}
            onClick={() => {
              // The hint is handed to sacar before the request starts, and the result of the
              // request isn't awaited here.
              sacar(hint);
              // A hierarchy runs from the child to the parent; swapping the ends would make the
              // parent a part of its child.
              const ends = { from: hint.hijo.id, to: hint.padre.id };
              void onManageHardRelation({ action: 'add', ...ends, type: 'hierarchy' });
            }}
          >
            {traducir('Guardar')}
          </Button>
          <Button
            size="sm"
            variant="quiet"
            title={traducir('No sugerir más')}
            onClick={() => descartar(hint)}
          >
            {traducir('No')}
          </Button>
        </div>
      ))}
    </SectionCard>
  );
}
