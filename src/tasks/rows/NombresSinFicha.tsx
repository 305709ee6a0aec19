import { MentionChip } from '../../entities/MentionChip';
import { DIMENSIONES } from '../../records/board';
import type { GhostTask } from '../../records/task';
import { LISTAS_DE_DIMENSION } from '../../records/taskRelations';
import { TIPO_DE_DIMENSION } from '../../taskPieces/ChipsDeEntidades';

/** What a line of a note names that isn't in the atlas yet. */
export const NombresSinFicha = ({ task }: { task: GhostTask }) =>
  DIMENSIONES.flatMap((dimension) =>
    (task.related_entities?.[LISTAS_DE_DIMENSION[dimension][0]] ?? []).map(
      (item) =>
        typeof item === 'string' && (
          <MentionChip
            key={`${dimension}-${item}`}
            tipo={TIPO_DE_DIMENSION[dimension]}
            nombre={item}
            confirmado={false}
          />
        ),
    ),
  );
