import { useTasksBoards, useTasksData } from '../screen/contexts';
import { AvisoCambiosSinCompartir } from './AvisoCambiosSinCompartir';
import { AvisoConexionCaida } from './AvisoConexionCaida';
import { AvisoConexionDelDueno } from './AvisoConexionDelDueno';

/** What is to be known of the outside tools in which tasks of the screen live. */
export function Avisos() {
  const { tareas } = useTasksData();
  const { conGente, recibido } = useTasksBoards();
  if (recibido) {
    return recibido.permiso === 'view' ? null : <AvisoConexionDelDueno boardId={recibido.id} />;
  }
  return (
    <>
      <AvisoConexionCaida tareas={tareas} />
      {conGente && <AvisoCambiosSinCompartir boardId={conGente} />}
    </>
  );
}
