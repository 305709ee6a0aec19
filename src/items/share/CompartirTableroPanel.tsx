import { Check, Users } from 'lucide-react';
import { useState } from 'react';
import { traducir } from '../../i18n';
import type { Tablero } from '../../records/board';
import type { Permission } from '../../records/sharing';
import { Checkbox } from '../../ui/Field';
import { Spinner } from '../../ui/Spinner';
import { textoDeError } from '../../ui/textoDeError';
import { AvisoDeExternas } from './AvisoDeExternas';
import styles from './Compartir.module.css';
import { CompartirConEquipo } from './CompartirConEquipo';
import { FilaDeInvitar } from './FilaDeInvitar';
import { PersonaConAcceso } from './PersonaConAcceso';
import { textoDeInvitacion } from './textoDeInvitacion';
import { useGente } from './useGente';
import { FaltaConfirmarExternas, useTableroCompartido } from './useTableroCompartido';
import { useTeamsDeRecurso } from './useTeamsDeRecurso';

interface CompartirTableroPanelProps {
  tablero: Tablero;
  workspaceId: string;
  alAbrirTeams: () => void;
}

export function CompartirTableroPanel({
  tablero,
  workspaceId,
  alAbrirTeams,
}: CompartirTableroPanelProps) {
  const shared = useTableroCompartido(tablero, workspaceId);
  const { boardId, tieneCondiciones, confirmarTodo } = shared;
  const { gente, error, setError, ...people } = useGente('board', boardId);
  const teams = useTeamsDeRecurso('board', boardId);
  const [isDeciding, setDeciding] = useState(false);

  async function invitar(email: string, permission: Permission) {
    try {
      const id = await shared.preparar();
      const options = { permission, ...shared.aceptacion };
      await shared.preguntando(() => people.invitar(email, options, id));
      shared.aceptada();
      return true;
    } catch (failure) {
      // The notice above asks that by itself.
      const isAsked = failure instanceof FaltaConfirmarExternas;
      setError(isAsked ? '' : textoDeInvitacion(failure, traducir('No se pudo compartir')));
      return false;
    }
  }

  async function decidir(decision: Parameters<typeof shared.decidir>[0]) {
    setDeciding(true);
    setError('');
    try {
      await shared.decidir(decision);
    } catch (failure) {
      setError(textoDeError(failure, traducir('No se pudo guardar el cambio.')));
    }
    setDeciding(false);
  }

  const failure =
    error || (shared.ilegible && textoDeError(shared.ilegible, traducir('No se pudo cargar.')));
  return (
    <div className={styles.cards}>
      {tieneCondiciones ? (
        <p className={styles.intro}>
          {traducir(
            'Quien lo reciba va a ver las tareas que cumplan estas condiciones —y sólo ésas— en el espacio suyo que elija. Es una regla, no una foto: lo que entre después también lo va a ver.',
          )}
        </p>
      ) : (
        <div className={styles.warning}>
          <p>
            {traducir(
              'Este tablero todavía no se puede compartir: sin condiciones mostraría TODAS las tareas del espacio. Agregale al menos una condición desde «Administrar tableros».',
            )}
          </p>
          <Checkbox checked={confirmarTodo} onChange={shared.setConfirmarTodo}>
            {traducir(
              'Igual quiero compartirlo así: entiendo que la otra persona va a ver TODAS las tareas del espacio, sin filtro.',
            )}
          </Checkbox>
        </div>
      )}
      {(tieneCondiciones || confirmarTodo) && (
        <>
          <AvisoDeExternas
            resumen={shared.externas}
            confirmado={shared.confirmado}
            onConfirmado={shared.setConfirmado}
            yaCompartido={gente.length > 0 || teams.compartidos.length > 0}
            ocupado={isDeciding}
            onConfirmarAhora={() =>
              decidir({ herramientas_confirmadas: shared.externas?.herramientas ?? [] })
            }
            onSinExternas={(without) => decidir({ sin_externas: without })}
          />
          <FilaDeInvitar
            idDeEmails="qv-board-share-emails"
            rotulo={traducir('Compartir')}
            placeholder={traducir('email de la persona')}
            tituloDePermiso={(permission) =>
              permission === 'view' ? traducir('Sólo lectura') : traducir('Puede editar las tareas')
            }
            bloqueado={shared.bloqueado ? new FaltaConfirmarExternas().message : undefined}
            onInvitar={invitar}
            onEscribir={() => setError('')}
            onEmailInvalido={() => setError(traducir('Ingresá un email válido.'))}
          />
          {failure && (
            <p role="alert" className={styles.error}>
              {failure}
            </p>
          )}
          {(shared.cargando || people.cargando) && (
            <Spinner size="sm" label={traducir('Cargando…')} />
          )}
          {gente.length > 0 && (
            <div>
              <h3 className={styles.audience}>
                <Users size={14} aria-hidden="true" />
                {traducir('Lo ven')} <span className={styles.count}>{gente.length}</span>
              </h3>
              <ul className={styles.list}>
                {gente.map((persona) => (
                  <PersonaConAcceso
                    key={persona.user_id}
                    persona={persona}
                    estado={<Aceptacion acepto={persona.acepto} />}
                    tituloDeQuitar={traducir('Dejar de compartir con esta persona')}
                    onPermiso={() => people.alternarPermiso(persona)}
                    onQuitar={() => people.quitar(persona)}
                  />
                ))}
              </ul>
            </div>
          )}
          <CompartirConEquipo
            recurso="board"
            recursoId={boardId}
            antesDeCompartir={shared.preparar}
            prepararRecurso={shared.preparar}
            alAbrirTeams={alAbrirTeams}
          />
        </>
      )}
    </div>
  );
}

const Aceptacion = ({ acepto }: { acepto: boolean }) =>
  acepto ? (
    <span className={styles.accepted} title={traducir('Ya lo puso en un espacio suyo')}>
      <Check size={14} aria-label={traducir('Ya lo puso en un espacio suyo')} />
    </span>
  ) : (
    <span className={styles.mark}>{traducir('sin aceptar')}</span>
  );
