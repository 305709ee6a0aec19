import { useLecturaDeTablero } from '../../backend/lists';
import { entreComillas, traducir } from '../../i18n';
import type { CrearEn } from '../../records/outsideTools';
import { nombreDeHerramienta, pedirConexionDeIdentidad } from '../../taskPieces/tools';
import { Checkbox } from '../../ui/Field';
import { useCrearTambien } from '../boards/alsoInTool';
import { Aviso } from './Aviso';

/** Where else the new tasks go of a board that somebody shares. `boardId` is the server's. */
export function AvisoConexionDelDueno({ boardId }: { boardId: string }) {
  const crearEn = useLecturaDeTablero(boardId)?.crearEn;
  return crearEn ? <Destino key={boardId} boardId={boardId} crearEn={crearEn} /> : null;
}

interface DestinoProps {
  boardId: string;
  crearEn: CrearEn;
}

function Destino({ boardId, crearEn }: DestinoProps) {
  const [activo, cambiar] = useCrearTambien(boardId);
  const { herramienta, estado } = crearEn;
  const nombre = nombreDeHerramienta(herramienta);
  const donde = crearEn.nombre ? entreComillas(crearEn.nombre) : nombre;
  if (estado === 'caida') {
    return (
      <Aviso herramientas={[herramienta]} tono="neutro">
        {traducir(
          'La conexión con {{nombre}} del dueño del tablero está caída: las tareas nuevas quedan sólo en Quorvanelle.',
          { nombre },
        )}
      </Aviso>
    );
  }
  if (estado === 'conectar') {
    return (
      <Aviso
        herramientas={[herramienta]}
        tono="neutro"
        respuestas={[
          [
            traducir('Conectar mi cuenta de {{nombre}}', { nombre }),
            () => pedirConexionDeIdentidad(herramienta),
          ],
        ]}
      >
        {traducir(
          'Las tareas que escribas quedan sólo en Quorvanelle. Para crearlas también en {{donde}}, conectá tu cuenta de {{nombre}}.',
          { donde, nombre },
        )}
      </Aviso>
    );
  }
  return (
    <Aviso herramientas={[herramienta]} tono="neutro">
      <Checkbox checked={activo} onChange={cambiar}>
        {traducir('Crear las tareas nuevas también en {{donde}}, con tu cuenta de {{nombre}}', {
          donde,
          nombre,
        })}
      </Checkbox>
    </Aviso>
  );
}
