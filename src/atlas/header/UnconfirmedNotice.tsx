import { useQuery } from '@tanstack/react-query';
import { candidatasDeSombra } from '../../backend/calls/atlas';
import { useAuth } from '../../backend/session';
import { entityTypeColors } from '../../entities/colours';
import { ICONOS_DE_TIPO } from '../../entities/types';
import { traducir } from '../../i18n';
import type { CandidataDeSombra } from '../../records/atlas';
import { type KnowledgeEntity, normalizarTipoDeEntidad } from '../../records/entity';
import { Button } from '../../ui/Button';
import { useAtlasActions, useAtlasData, useAtlasHost } from '../contexts';
import { useIsUnderWay } from '../operations/underWay';
import styles from './EntityHeader.module.css';

interface UnconfirmedNoticeProps {
  entity: KnowledgeEntity;
  isMerging: boolean;
  /** With a target, it is asked about at once. */
  onMerge: (target: KnowledgeEntity | null) => void;
}

/** The atlas supposed somebody or something: asks what it is. */
export function UnconfirmedNotice({ entity, isMerging, onMerge }: UnconfirmedNoticeProps) {
  const { workspaceId, canWrite } = useAtlasHost();
  const { entityById } = useAtlasData();
  const { onConfirmarSombra } = useAtlasActions();
  const { getToken } = useAuth();
  const isSaving = useIsUnderWay(`entity ${entity.id}`);
  const { data: candidates = [] } = useQuery({
    queryKey: ['shadow candidates', workspaceId, String(entity.id)],
    queryFn: () => candidatasDeSombra(workspaceId, entity.id, getToken()),
  });
  return (
    <div className={styles.notice}>
      <p>
        {traducir(
          'Esta entidad todavía no es real: nadie la creó ni la confirmó. El Atlas la supuso porque el nombre apareció en',
        )}{' '}
        {entity.evidencia ?? 0} {traducir('menciones sueltas. ¿Qué es?')}
      </p>
      {canWrite && (
        <div className={styles.choices}>
          <Button
            variant="primary"
            size="sm"
            disabled={isSaving}
            onClick={() => void onConfirmarSombra(entity)}
          >
            {traducir('Hacerla real')}
          </Button>
          <Button
            size="sm"
            disabled={isSaving}
            aria-pressed={isMerging}
            onClick={() => onMerge(null)}
          >
            {traducir('Es una que ya existe…')}
          </Button>
          {candidates.length > 0 && <span>{traducir('¿Es…?')}</span>}
          {candidates.map((candidate) => {
            const type = normalizarTipoDeEntidad(candidate.type);
            const Icono = ICONOS_DE_TIPO[type];
            return (
              <button
                key={candidate.id}
                type="button"
                className={styles.choice}
                title={why(candidate)}
                disabled={isSaving}
                onClick={() => onMerge(entityById.get(String(candidate.id)) ?? null)}
              >
                <Icono size={13} style={{ color: entityTypeColors[type] }} aria-hidden="true" />
                {candidate.canonical_name}
              </button>
            );
          })}
        </div>
      )}
    </div>
  );
}

const why = ({ motivo }: CandidataDeSombra): string =>
  ({
    tema: traducir('se habla de lo mismo'),
    nombre: traducir('nombre parecido'),
    ambos: traducir('nombre parecido y se habla de lo mismo'),
  })[motivo];
