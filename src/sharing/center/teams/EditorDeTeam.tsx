import { useState } from 'react';
import { traducir } from '../../../i18n';
import { PermisoConmutable } from '../../../items/share';
import type { DetalleDeTeam, Permission } from '../../../records/sharing';
import { ConfirmarAccionModal } from '../../../ui/kit';
import { BotonDePeligro, Subpestanias } from '../../piezas';
import type { Centro } from '../tipos';
import { CampoDeTeam } from './CampoDeTeam';
import { CosasDelTeam } from './CosasDelTeam';
import styles from './EditorDeTeam.module.css';
import { mensajeDeBorrado } from './mensajeDeBorrado';
import { PersonasDelTeam } from './PersonasDelTeam';
import { useEditorDeTeam } from './useEditorDeTeam';
import { NOMBRE_NUEVO } from './useTeams';

type Lado = 'personas' | 'compartidos';

interface EditorDeTeamProps {
  detalle: DetalleDeTeam;
  miPermiso: Permission;
  centro: Centro;
  onEliminar: (team: DetalleDeTeam['team']) => Promise<void>;
  onSalir: (team: DetalleDeTeam['team']) => Promise<void>;
}

/** One team: its owner changes it, its members look and may leave. */
export function EditorDeTeam({
  detalle,
  miPermiso,
  centro,
  onEliminar,
  onSalir,
}: EditorDeTeamProps) {
  const { team, es_duenio: isOwner, miembros, compartidos } = detalle;
  const edicion = useEditorDeTeam(team, centro);
  const [lado, setLado] = useState<Lado>('personas');
  const [isAsking, setAsking] = useState(false);
  const asked = { itemName: team.nombre, onCancel: () => setAsking(false) };
  const isNew = isOwner && team.nombre === NOMBRE_NUEVO && miembros.length === 0;
  return (
    <>
      <header className={styles.head}>
        {isOwner ? (
          <>
            <CampoDeTeam
              className={styles.name}
              placeholder={traducir('Nombre del team')}
              maxLength={80}
              guardado={team.nombre}
              elegido={isNew}
              forma={(text) => text.trim().replace(/\s+/g, ' ') || null}
              onGuardar={(nombre) => edicion.guardar({ nombre })}
            />
            <CampoDeTeam
              multilinea
              className={styles.description}
              placeholder={traducir(
                'Descripción (opcional): para qué es este team, quiénes están…',
              )}
              maxLength={1000}
              guardado={team.descripcion}
              forma={(text) => text.trim()}
              onGuardar={(descripcion) => edicion.guardar({ descripcion })}
            />
          </>
        ) : (
          <>
            <h3>{team.nombre}</h3>
            {team.descripcion && <p className={styles.told}>{team.descripcion}</p>}
            <p className={styles.of}>
              {traducir('Lo armó')} {team.de || traducir('otra persona')} ·{' '}
              {traducir('Tu permiso:')} <PermisoConmutable permission={miPermiso} />
            </p>
          </>
        )}
      </header>
      <Subpestanias<Lado>
        opciones={[
          { id: 'personas', label: traducir('Personas'), n: miembros.length },
          {
            id: 'compartidos',
            label: traducir('Compartido con el team'),
            n: compartidos.length,
          },
        ]}
        elegida={lado}
        onElegir={setLado}
      />
      {lado === 'personas' ? (
        <PersonasDelTeam miembros={miembros} esDuenio={isOwner} edicion={edicion} />
      ) : (
        <CosasDelTeam compartidos={compartidos} esDuenio={isOwner} edicion={edicion} />
      )}
      <footer className={styles.foot}>
        <BotonDePeligro onClick={() => setAsking(true)}>
          {isOwner ? traducir('Eliminar team') : traducir('Salir del team')}
        </BotonDePeligro>
      </footer>
      {isOwner ? (
        <ConfirmarAccionModal
          {...asked}
          isOpen={isAsking}
          title={traducir('¿Eliminar el team?')}
          message={mensajeDeBorrado(miembros.length, compartidos.length)}
          confirmPhrase={team.nombre}
          primaryButtonLabel={traducir('Eliminar team')}
          onConfirm={() => onEliminar(team)}
        />
      ) : (
        <ConfirmarAccionModal
          {...asked}
          isOpen={isAsking}
          title={traducir('¿Salir del team?')}
          message={traducir(
            'Vas a dejar de ver lo que te llegaba por este team. Para volver, te tiene que invitar de nuevo quien lo armó.',
          )}
          primaryButtonLabel={traducir('Salir')}
          onConfirm={() => onSalir(team)}
        />
      )}
    </>
  );
}
