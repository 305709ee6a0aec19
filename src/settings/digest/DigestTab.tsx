import { useQuery, useQueryClient } from '@tanstack/react-query';
import { type FormEvent, useState } from 'react';
import { getWorkspace } from '../../backend/calls/workspaces';
import { useFlags } from '../../backend/flags';
import { useAuth } from '../../backend/session';
import { traducir } from '../../i18n';
import { esEmailValido } from '../../records/email';
import type { WorkspaceDetails, WorkspaceRecord } from '../../records/workspace';
import { Button } from '../../ui/Button';
import { Checkbox, Field, TextInput } from '../../ui/Field';
import { avisar, GrupoDeOpciones, NoSePudoLeer } from '../../ui/kit';
import { SelectorDeOpciones } from '../../ui/SelectorDeOpciones';
import { Spinner } from '../../ui/Spinner';
import { useTheme } from '../../ui/theme';
import { useConfirmacion } from '../../ui/useConfirmacion';
import styles from '../Settings.module.css';
import type { WorkspaceDraft } from '../useWorkspaceDraft';
import { EstructuraDelDigest } from './EstructuraDelDigest';
import { PlanPorDia } from './PlanPorDia';
import { PERIODOS } from './periods';
import { type Horario, readHorario, settingsOf, switched } from './schedule';

const TIMES = Array.from({ length: 48 }, (_, half) => {
  const time = `${String(Math.floor(half / 2)).padStart(2, '0')}:${half % 2 ? '30' : '00'}`;
  return { id: time, label: time };
});

interface DigestTabProps {
  workspace: WorkspaceRecord;
  draft: WorkspaceDraft;
  onClose: () => void;
}

/** What a workspace's digests are written like, and whether and when they are mailed. */
export function DigestTab({ workspace: { id }, ...form }: DigestTabProps) {
  const { getToken } = useAuth();
  const { data, error, refetch } = useQuery({
    queryKey: ['digest-settings', id],
    queryFn: () => getWorkspace(id, getToken()),
    gcTime: 0,
  });
  if (data) return <Formulario {...form} stored={data} />;
  return (
    <div className={styles.form}>
      {error ? (
        <NoSePudoLeer texto={traducir('No se pudo cargar.')} error={error} onReintentar={refetch} />
      ) : (
        <Spinner label={traducir('Cargando…')} />
      )}
    </div>
  );
}

/** A second address gets nothing before its reader has said yes. */
function extraEmailHint({ settings, extra_email_answer: answer }: WorkspaceDetails, typed: string) {
  const isStored = typed.trim() !== '' && typed.trim() === settings.momentum_extra_email;
  if (isStored && answer === 'no') return traducir('Quien lee este mail pidió no recibirlos.');
  if (isStored && answer !== 'yes')
    return traducir('Le preguntamos por mail si los quiere. Hasta que diga que sí no le llegan.');
  return traducir(
    'Los digests automáticos también le llegan a este mail, además del de tu cuenta.',
  );
}

type FormularioProps = Omit<DigestTabProps, 'workspace'> & { stored: WorkspaceDetails };

function Formulario({ draft, onClose, stored }: FormularioProps) {
  const client = useQueryClient();
  const { user } = useAuth();
  const { showPulse } = useFlags();
  const { theme } = useTheme();
  const [horario, setHorario] = useState(() => readHorario(stored.settings));
  const change = (fields: Partial<Horario>) => setHorario((now) => ({ ...now, ...fields }));
  const { enabled, time, skipWeekends, period, isByDay, extraEmail } = horario;
  const { ocupado, error, ejecutar } = useConfirmacion(async () => {
    const extra = extraEmail.trim();
    if (extra && !esEmailValido(extra)) {
      throw new Error(traducir('Ese mail no es válido. Revisalo y guardá de nuevo.'));
    }
    await draft.saveWith(settingsOf(horario));
    await client.invalidateQueries({ queryKey: ['digest-settings', stored.id] });
    draft.forgetInstructions();
    // The dialog stays open.
    avisar(traducir('Guardado'));
  }, true);

  const submit = (event: FormEvent) => {
    event.preventDefault();
    void ejecutar();
  };
  return (
    <form className={styles.form} onSubmit={submit} noValidate>
      {showPulse && <EstructuraDelDigest draft={draft} stored={stored.report_instructions ?? ''} />}
      <h3>{traducir('Digest automático por email')}</h3>
      <Checkbox checked={enabled} onChange={(on) => setHorario((now) => switched(now, on))}>
        {traducir('Activar envío automático')}
      </Checkbox>
      {enabled && (
        <>
          <Field
            label={traducir('Mail extra (opcional)')}
            hint={extraEmailHint(stored, extraEmail)}
          >
            <TextInput
              type="email"
              autoCapitalize="off"
              autoCorrect="off"
              spellCheck={false}
              placeholder={traducir('equipo@ejemplo.com')}
              value={extraEmail}
              onChange={(event) => change({ extraEmail: event.target.value })}
            />
          </Field>
          <Field label={traducir('Horario de envío (hora local, c/30 min)')}>
            <SelectorDeOpciones
              comoCampo
              etiqueta={traducir('Horario de envío (hora local, c/30 min)')}
              theme={theme}
              opciones={TIMES}
              valor={time}
              onChange={(chosen) => chosen && change({ time: chosen })}
            />
          </Field>
          <Checkbox checked={isByDay} onChange={(on) => change({ isByDay: on })}>
            {traducir('Avanzado (por día)')}
          </Checkbox>
          {isByDay ? (
            <PlanPorDia horario={horario} onChange={setHorario} />
          ) : (
            <>
              <GrupoDeOpciones
                opciones={PERIODOS.map(({ id, label }) => ({ v: id, label }))}
                valor={period}
                etiqueta={traducir('Tipo de digest')}
                ayuda={traducir('Tipo de digest')}
                onCambiar={(chosen) => change({ period: chosen })}
              />
              <Checkbox checked={skipWeekends} onChange={(on) => change({ skipWeekends: on })}>
                {traducir('No enviar los fines de semana')}
              </Checkbox>
            </>
          )}
          {user?.email && (
            <p>
              {traducir('📧 Se enviará a:')} {user.email}
            </p>
          )}
        </>
      )}
      {error && (
        <p role="alert" className={styles.error}>
          {error}
        </p>
      )}
      <footer className={styles.footer}>
        <Button disabled={ocupado} onClick={onClose}>
          {traducir('Cerrar')}
        </Button>
        <Button type="submit" variant="primary" busy={ocupado}>
          {traducir('Guardar')}
        </Button>
      </footer>
    </form>
  );
}
