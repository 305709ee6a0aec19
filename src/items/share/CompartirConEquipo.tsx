import { Trash2, Users } from 'lucide-react';
import { useState } from 'react';
import { sendWindowEvent } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import type { Permission, TeamDeRecurso } from '../../records/sharing';
import { Button, IconButton } from '../../ui/Button';
import { RowName } from '../../ui/rowName';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { Spinner } from '../../ui/Spinner';
import { useTheme } from '../../ui/theme';
import styles from './Compartir.module.css';
import { InicialRedonda } from './InicialRedonda';
import { PermisoConmutable } from './Permiso';
import { type ConTeams, type PorConfirmar, useCompartirConTeam } from './useCompartirConTeam';
import { useTeamsDeRecurso } from './useTeamsDeRecurso';

interface CompartirConEquipoProps extends ConTeams {
  /** Before the sharing center opens, where teams are made. */
  alAbrirTeams?: () => void;
}

/** The foot of every share dialog: whole groups of people at once. */
export function CompartirConEquipo({ alAbrirTeams, ...thing }: CompartirConEquipoProps) {
  const teams = useTeamsDeRecurso(thing.recurso, thing.recursoId);
  const { compartir, ocupado, error, porConfirmar, olvidar, ...actions } = useCompartirConTeam(
    thing,
    teams,
  );
  const { theme } = useTheme();
  const [chosen, setChosen] = useState('');
  const [permission, setPermission] = useState<Permission>('edit');
  const team = teams.ofrecidos.find(({ id }) => id === chosen);
  const isSharing = ocupado === 'compartir';

  if (!teams.listo || !teams.permitido) return null;

  async function share(confirmed?: PorConfirmar['opciones']) {
    if (team && !isSharing && (await compartir(team, permission, confirmed))) setChosen('');
  }
  const administrar = () => {
    alAbrirTeams?.();
    sendWindowEvent('qv:abrir-teams');
  };

  return (
    <div className={styles.teams}>
      <header className={styles.title}>
        <Users size={15} aria-hidden="true" />
        <h4>{traducir('Con un team')}</h4>
        <button
          type="button"
          className={styles.textLink}
          title={traducir('Armar y administrar tus teams')}
          onClick={administrar}
        >
          {traducir('Administrar teams')}
        </button>
      </header>
      {teams.mios.length === 0 && (
        <p className={styles.help}>
          {traducir('Un team es un grupo de personas: compartís una vez y lo ven todos.')}{' '}
          <button type="button" className={styles.textLink} onClick={administrar}>
            {traducir('Crear un team')}
          </button>
        </p>
      )}
      {teams.cargando && <Spinner size="sm" label={traducir('Cargando…')} />}
      {teams.ofrecidos.length > 0 && (
        <div className={styles.invite}>
          <SelectorDeOpciones
            theme={theme}
            alto={36}
            placeholder={traducir('Elegí un team…')}
            opciones={teams.ofrecidos.map(({ id, nombre, miembros }) => ({
              id,
              label: `${nombre} — ${personas(miembros)}`,
            }))}
            valor={chosen}
            onChange={(id) => {
              setChosen(id);
              olvidar();
            }}
          />
          <PermisoConmutable
            permission={permission}
            title={
              permission === 'view'
                ? traducir('El team sólo lo ve')
                : traducir('El team puede editar')
            }
            onClick={() => setPermission(permission === 'view' ? 'edit' : 'view')}
          />
          <Button disabled={!team} busy={isSharing} onClick={() => share()}>
            {traducir('Compartir')}
          </Button>
        </div>
      )}
      {porConfirmar && (
        <div role="alert" className={styles.warning}>
          <p>{porConfirmar.mensaje}</p>
          <button
            type="button"
            className={styles.textLink}
            onClick={() => share(accepted(porConfirmar))}
          >
            {porConfirmar.code === 'sin_alcance'
              ? traducir('Entiendo: compartir igual todas las tareas del espacio con el team')
              : traducir('Entiendo: compartir también las tareas de ClickUp/Jira con el team')}
          </button>
        </div>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      {teams.compartidos.length > 0 && (
        <ul className={styles.list}>
          {teams.compartidos.map((row) => (
            <TeamConAcceso
              key={row.team_id}
              team={row}
              quitando={ocupado === row.team_id}
              onPermiso={() => actions.alternarPermiso(row)}
              onQuitar={() => actions.quitar(row)}
            />
          ))}
        </ul>
      )}
    </div>
  );
}

interface TeamConAccesoProps {
  team: TeamDeRecurso;
  quitando: boolean;
  onPermiso: () => void;
  onQuitar: () => void;
}

function TeamConAcceso({ team, quitando, onPermiso, onQuitar }: TeamConAccesoProps) {
  const { nombre, miembros, permission, es_mio: isMine } = team;
  return (
    <RowName value={nombre}>
      <li className={styles.row} data-dimmed={quitando || undefined}>
        <InicialRedonda texto={nombre} cuadrada />
        <span className={styles.name} title={nombre}>
          {nombre} <span className={styles.count}>· {personas(miembros)}</span>
        </span>
        <PermisoConmutable
          permission={permission}
          title={isMine ? titleOf(permission) : AJENO}
          onClick={isMine ? onPermiso : undefined}
        />
        <IconButton
          label={traducir('Dejar de compartir con este team')}
          size="sm"
          disabled={quitando}
          onClick={onQuitar}
        >
          {quitando ? <Spinner size="xs" color="current" /> : <Trash2 size={14} />}
        </IconButton>
      </li>
    </RowName>
  );
}

const AJENO = traducir('Es el team de otra persona: lo podés sacar, no cambiarle el permiso');

const titleOf = (permission: Permission) =>
  permission === 'view' ? traducir('Sólo lectura') : traducir('Pueden editar');

const personas = (count: number) =>
  count === 1 ? traducir('1 persona') : `${count} ${traducir('personas')}`;

/** Both questions may come, one after the other: what was agreed to stays so. */
const accepted = ({ code, opciones }: PorConfirmar): PorConfirmar['opciones'] => ({
  confirmarTodo: opciones.confirmarTodo || code === 'sin_alcance',
  confirmarExternas: opciones.confirmarExternas || code === 'con_externas',
});
