/*
 * Lays out the relations tab for one entity: cards in a main column and, beside them, a small map.
 * useConnections supplies the connections and useIgnored the ones waved away; what is left of both
 * feeds the suggestions and the map, while the kept ones go to RelationGroups. Decisions come
 * separately from useDossier, which has its own loading state, so the relation cards don't wait
 * for it. The same ignore callback serves removing a relation and declining a suggestion.
 */
import { Signpost, Waypoints } from 'lucide-react';
import { traducir } from '../../i18n';
import { type KnowledgeEntity, tipoDeEntidad } from '../../records/entity';
import { Button } from '../../ui/Button';
import { useAtlasActions, useAtlasHost } from '../contexts';
import { useDossier } from '../entity/useDossier';
import { EmptySection } from '../pieces/EmptySection';
import { DecisionList } from './DecisionList';
import { HierarchyHints } from './HierarchyHints';
import { NeighbourhoodMap } from './NeighbourhoodMap';
import { RelationGroups } from './RelationGroups';
import styles from './Relations.module.css';
import { SectionCard } from './SectionCard';
import { SuggestedRelations } from './SuggestedRelations';
import { useConnections } from './useConnections';
import { useIgnored } from './useIgnored';

/** What ties an entity to others, and what was decided about it. */
export function ConnectionsTab({ entity }: { entity: KnowledgeEntity }) {
  const { workspaceId, canWrite } = useAtlasHost();
  const { onAbrirGrafo } = useAtlasActions();
  const { dossier, estado } = useDossier(workspaceId, entity);
  const { all, kept } = useConnections(entity);
  const { isIgnored, ignore } = useIgnored(entity);
  // Ignoring hides suggestions alone: a saved or inherited connection stays here even if its
  // entity is ignored. The map and the suggestions both draw on this list, so they drop an ignored
  // entity together.
  const around = all.filter((each) => each.state !== 'suggested' || !isIgnored(each.entity));
  const suggested = around.filter(({ state }) => state === 'suggested');
  // connectionsOf finds nothing for a category, so the relations card is left out for it, and the
  // empty notice waits until the dossier has loaded without decisions.
  const isTheme = tipoDeEntidad(entity) === 'category';
  const decisions = dossier?.definitions ?? [];
  return (
    <div className={styles.columns}>
      <div className={styles.main}>
        {!isTheme && (
          <SectionCard titulo={traducir('Relaciones')} Icono={Waypoints}>
            {kept.length > 0 || canWrite ? (
              <RelationGroups entity={entity} kept={kept} onRemove={ignore} />
            ) : (
              <EmptySection compacto titulo={traducir('Sin relaciones detectadas')} />
            )}
          </SectionCard>
        )}
        <HierarchyHints entity={entity} />
        <SuggestedRelations entity={entity} suggested={suggested} onIgnore={ignore} />
        {estado === 'cargando' && <EmptySection cargando />}
        {decisions.length > 0 && (
          <SectionCard
            titulo={traducir('Decisiones')}
            n={decisions.length}
            Icono={Signpost}
            color="var(--purple)"
          >
            <DecisionList items={decisions} />
          </SectionCard>
        )}
        {isTheme && estado !== 'cargando' && decisions.length === 0 && (
          <EmptySection titulo={traducir('Sin relaciones detectadas')} />
        )}
      </div>
      {around.length > 0 && (
        <aside className={styles.side}>
          <SectionCard
            titulo={traducir('Mapa')}
            Icono={Waypoints}
            accion={
              <Button size="sm" variant="quiet" onClick={onAbrirGrafo}>
                {traducir('Abrir en el grafo')}
              </Button>
            }
          >
            <NeighbourhoodMap entity={entity} connections={around} />
          </SectionCard>
        </aside>
      )}
    </div>
  );
}
