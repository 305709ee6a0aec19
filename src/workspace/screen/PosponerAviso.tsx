import { updateTaskFields } from '../../backend/calls/tasks';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { horaDeFecha, isoDay } from '../../records/days';
import { opcionesDeHora } from '../../taskPieces/menu/reminderTimes';
import { MenuDeOpciones, mostrarError } from '../../ui/kit';
import type { Dialogos } from './useDialogos';

interface PosponerAvisoProps {
  workspaceId: string;
  aviso: Dialogos['posponer'];
  onCerrar: () => void;
}

/** Asks when a reminder that has rung is to ring again. */
export function PosponerAviso({ workspaceId, aviso, onCerrar }: PosponerAvisoProps) {
  const { getToken } = useAuth();
  const posponer = async (instante: Date) => {
    const fields = { due_date: isoDay(instante), remind_time: horaDeFecha(instante) };
    await updateTaskFields(workspaceId, aviso.id, fields, getToken()).catch((error) => {
      console.error('[PosponerAviso]', error);
      mostrarError(traducir('No se pudo posponer el recordatorio.'));
    });
  };
  return (
    <MenuDeOpciones
      forma="lista"
      etiqueta={traducir('Posponer')}
      ancla={{ x: window.innerWidth / 2, y: window.innerHeight / 3 }}
      aviso={{ texto: aviso.texto || traducir('Posponer') }}
      acciones={opcionesDeHora(new Date(), { posponer: true }, posponer)}
      onCerrar={onCerrar}
    />
  );
}
