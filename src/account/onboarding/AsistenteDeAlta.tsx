import { type FormEvent, useState } from 'react';
import { trackFunnelEvent } from '../../backend/analytics';
import { traducir } from '../../i18n';
import { classes } from '../../ui/classes';
import { AvisoDeEnsayo } from './AvisoDeEnsayo';
import { INTRO, ONBOARDING, type Paso, PLAIN } from './stepOrder';
import { AppearanceStep } from './steps/AppearanceStep';
import { Done } from './steps/Done';
import { ChatsStep, TareasStep, WelcomeStep } from './steps/IntroSteps';
import { NameStep } from './steps/NameStep';
import { ParaVosStep } from './steps/ParaVosStep';
import { ProjectsStep } from './steps/ProjectsStep';
import { type SetupOptions, useWorkspaceSetup } from './useWorkspaceSetup';
import styles from './Wizard.module.css';
import { WizardFooter } from './WizardFooter';
import { WizardFrame } from './WizardFrame';
import { WizardHeader } from './WizardHeader';

/** `tour` when the person finished; `cerrado` when they left an existing workspace half set up. */
export type CierreDeAlta = { tour?: boolean; cerrado?: true };

export interface AsistenteProps extends SetupOptions {
  onClose: (cierre?: CierreDeAlta) => void;
  /** With the introduction, for a person who is new here. */
  isOnboardingMode?: boolean;
}

/** Names a workspace and gives it its first projects; a new person also hears what is in it. */
export function AsistenteDeAlta(props: AsistenteProps) {
  const { onClose, isOnboardingMode = false, existente, ensayo } = props;
  const setup = useWorkspaceSetup(props);
  const pasos = isOnboardingMode ? ONBOARDING : PLAIN;
  const [index, setIndex] = useState(0);
  const paso = pasos[index];
  const isIntro = INTRO.some((intro) => intro === paso);
  const titulo = titleOf(paso, setup.workspace?.name, Boolean(existente));

  function goTo(next: number) {
    setup.clearError();
    setIndex(next);
  }

  async function advance(event: FormEvent) {
    event.preventDefault();
    if (setup.busy) return;
    setup.clearError();
    if (paso === 'nombre' && !(await setup.saveName())) return;
    if (paso === 'proyectos' && !(await setup.saveProjects())) return;
    setIndex(index + 1);
  }

  function finish(tour: boolean) {
    if (isOnboardingMode) {
      trackFunnelEvent('onboarding_done', {
        con_tour: tour,
        ...(existente && { sobre: 'existente' }),
        proyectos: setup.created.length,
      });
    }
    return onClose({ tour });
  }

  if (!paso) {
    return (
      <WizardFrame
        label={traducir('¡Workspace listo!')}
        wide={isOnboardingMode}
        onEscape={() => void finish(false)}
      >
        {ensayo && <AvisoDeEnsayo onSalir={() => onClose()} />}
        <Done name={setup.workspace?.name ?? ''} onFinish={finish} />
      </WizardFrame>
    );
  }

  const leave = () => onClose(existente && { cerrado: true });
  const goBack = () => {
    if (!setup.busy && index > 0) goTo(index - 1);
    return index > 0;
  };
  return (
    <WizardFrame
      label={titulo}
      wide={isOnboardingMode}
      onEscape={isOnboardingMode || setup.busy ? undefined : leave}
      onBack={isOnboardingMode || index > 0 ? goBack : undefined}
      unsaved={!isOnboardingMode && index === 0 && setup.name !== ''}
    >
      {ensayo && <AvisoDeEnsayo onSalir={() => onClose()} />}
      <WizardHeader
        titulo={titulo}
        pasos={pasos.length}
        actual={index}
        onClose={existente || !isOnboardingMode ? leave : undefined}
      />
      <form
        id="alta"
        key={paso}
        className={classes(styles.content, isIntro && styles.intro)}
        onSubmit={advance}
        noValidate
      >
        {paso === 'bienvenida' && <WelcomeStep />}
        {paso === 'chats' && <ChatsStep />}
        {paso === 'tareas' && <TareasStep />}
        {paso === 'nombre' && <NameStep setup={setup} />}
        {paso === 'proyectos' && <ProjectsStep setup={setup} />}
        {paso === 'paraVos' && <ParaVosStep ensayo={Boolean(ensayo)} />}
        {paso === 'apariencia' && <AppearanceStep ensayo={Boolean(ensayo)} />}
      </form>
      <WizardFooter
        paso={paso}
        isFirst={index === 0}
        isLast={index === pasos.length - 1}
        busy={setup.busy}
        creates={!setup.workspace}
        sobreExistente={Boolean(existente)}
        exit={exitFor(props)}
        onExit={leave}
        onBack={() => goTo(index - 1)}
        onSkip={() => goTo(isIntro ? INTRO.length : index + 1)}
      />
    </WizardFrame>
  );
}

/** What the first step offers instead of "back". */
function exitFor({ existente, ensayo, isOnboardingMode }: AsistenteProps) {
  if (existente) return 'ahora no' as const;
  if (!isOnboardingMode) return 'cancelar' as const;
  return ensayo ? ('terminar ensayo' as const) : ('cerrar sesión' as const);
}

function titleOf(paso: Paso | undefined, name: string | undefined, existente: boolean): string {
  switch (paso) {
    case 'nombre':
      return existente ? traducir('Tu workspace') : traducir('Nuevo workspace');
    case 'proyectos':
      return `${traducir('Configurar')} ${name ?? ''}`;
    case 'paraVos':
    case 'apariencia':
      return traducir('Para vos');
    default:
      return traducir('Bienvenida');
  }
}
