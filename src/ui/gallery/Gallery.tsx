import { Bell, FileText, FolderPlus, Mic, Plus, Settings, Trash2 } from 'lucide-react';
import { type ReactNode, useEffect, useState } from 'react';
import { AppearanceSettings } from '../appearance';
import { Button, IconButton } from '../Button';
import { CampoHora } from '../CampoHora';
import { CreateMenuButton } from '../CreateMenuButton';
import { DragHandleIcon, installDragMarkers, setDraggedConcept } from '../drag';
import { ErrorBoundary } from '../ErrorBoundary';
import { Checkbox, Field, PasswordInput, TextInput } from '../Field';
import { FormLabel } from '../FormLabel';
import { MarcoDeModal } from '../kit';
import { ListaDeOpciones } from '../ListaDeOpciones';
import {
  AuthLoadingScreen,
  LoadingScreen,
  UpdateFailedNotice,
  UpdateFailedScreen,
} from '../LoadingScreens';
import { Logo } from '../Logo';
import { Modal } from '../Modal';
import { SelectorDeOpciones } from '../SelectorDeOpciones';
import { Spinner } from '../Spinner';
import { useTheme } from '../theme';
import styles from './Gallery.module.css';
import { Kit } from './Kit';
import { Row, Section } from './Section';

const FEW = ['Diario', 'Tareas', 'Recaps'].map((label, id) => ({
  id,
  label,
  icon: <FileText size={13} />,
  count: id * 4,
}));
const MANY = [
  'Norte',
  'Sur',
  'Este',
  'Oeste',
  'Marketing y comunicación institucional',
  'Producto',
  'Ventas',
  'Legal',
  'Soporte',
  'Datos',
].map((label, index) => ({
  id: String(index),
  label,
  color: ['#0067E4', '#863EEB', '#16a34a'][index % 3],
  icon: <FolderPlus size={13} />,
  disabled: index === 3,
  title: index === 3 ? 'Ya está ahí' : undefined,
}));

const SCREENS: Record<string, ReactNode> = {
  '#loading': <LoadingScreen />,
  '#auth': <AuthLoadingScreen />,
  '#failed': <UpdateFailedScreen />,
};

export function Gallery() {
  useEffect(() => installDragMarkers(), []);
  return (
    SCREENS[location.hash] ?? (
      <main className={styles.gallery}>
        <Logos />
        <Buttons />
        <Fields />
        <Choices />
        <Dialogs />
        <Drags />
        <Kit />
        <Section title="Appearance">
          <AppearanceSettings guardarEnServidor={false} />
        </Section>
        <Section title="Failures">
          <ErrorBoundary>
            <Broken />
          </ErrorBoundary>
          <UpdateFailedNotice />
        </Section>
      </main>
    )
  );
}

function Broken(): ReactNode {
  throw new Error('No se pudo leer la lista de tareas');
}

function Logos() {
  const { isDark } = useTheme();
  return (
    <Section title="Logo">
      <Row>
        <Logo dark={isDark} size="lg" />
        <Logo dark={isDark} />
        <Logo dark={isDark} size="sm" mono />
        <Logo dark={isDark} mark />
      </Row>
    </Section>
  );
}

function Buttons() {
  const [busy, setBusy] = useState(false);
  return (
    <Section title="Buttons">
      {(['lg', 'md', 'sm'] as const).map((size) => (
        <Row key={size}>
          <Button variant="primary" size={size} busy={busy} onClick={() => setBusy(true)}>
            Continuar
          </Button>
          <Button size={size} icon={<Plus size={15} />}>
            Crear
          </Button>
          <Button variant="quiet" size={size}>
            Cancelar
          </Button>
          <Button variant="danger" size={size}>
            Eliminar
          </Button>
          <Button variant="primary" size={size} disabled>
            Continuar
          </Button>
          <IconButton label="Ajustes" size={size}>
            <Settings size={16} />
          </IconButton>
          <IconButton label="Avisos" size={size} variant="secondary">
            <Bell size={16} />
          </IconButton>
        </Row>
      ))}
      <Row>
        <Spinner size="xs" />
        <Spinner size="sm" color="green" />
        <Spinner color="red" />
        <Spinner size="lg" color="neon" label="Cargando" />
      </Row>
    </Section>
  );
}

function Fields() {
  const { theme, isDark } = useTheme();
  const [accepted, setAccepted] = useState(true);
  const [time, setTime] = useState('09:00');
  return (
    <Section title="Fields">
      <div className={styles.form}>
        <Field label="Email" hint="Te mandamos un enlace para confirmar.">
          <TextInput type="email" placeholder="vos@empresa.com" />
        </Field>
        <Field
          label="Contraseña"
          error="Necesita al menos 8 caracteres."
          aside={<a href="#top">¿La olvidaste?</a>}
        >
          <PasswordInput defaultValue="hola" />
        </Field>
        <Field label="Workspace">
          <TextInput disabled value="Norte" />
        </Field>
        <Checkbox checked={accepted} onChange={setAccepted}>
          Leí y acepto los <a href="#terms">Términos y Condiciones</a>
        </Checkbox>
        <Checkbox checked={false} onChange={() => {}} error="Falta aceptar los términos.">
          Sin aceptar
        </Checkbox>
        <div>
          <FormLabel dark={isDark} required>
            Hora
          </FormLabel>
          <CampoHora value={time} onChange={setTime} theme={theme} />
        </div>
      </div>
    </Section>
  );
}

const ITEMS = [
  { id: 'doc', label: 'Documento', icon: FileText, color: '#0067E4', hint: '⌘N' },
  { id: 'folder', label: 'Carpeta', icon: FolderPlus, color: '#ca8a04' },
  { id: 's', separator: true },
  { id: 'rec', label: 'Grabación', icon: Mic, color: '#dc2626', disabled: true },
  { id: 'trash', label: 'Papelera', icon: Trash2 },
] as const;

function Choices() {
  const { theme, isDark } = useTheme();
  const [few, setFew] = useState<string | number>(1);
  const [many, setMany] = useState<string>('');
  const menu = { items: ITEMS, theme, isDark };
  const selector = (
    <SelectorDeOpciones
      opciones={MANY}
      valor={many || null}
      onChange={setMany}
      theme={theme}
      vacio={{ label: 'Sin proyecto' }}
      ancho={150}
    />
  );
  return (
    <Section title="Choices">
      <Row>
        <SelectorDeOpciones
          opciones={FEW}
          valor={few}
          onChange={setFew}
          theme={theme}
          ancho={150}
        />
        {selector}
        <SelectorDeOpciones theme={theme} ancho={150} disabled />
        <CreateMenuButton {...menu} menuAlign="left" />
        <CreateMenuButton theme={theme} accent={theme.functional.red} label="Grabar" icon={Mic} />
        <CreateMenuButton {...menu} compact />
      </Row>
      <div className={styles.box}>
        <ListaDeOpciones opciones={MANY} valor="2" theme={theme} autoFoco={false} altoMax={180} />
      </div>
      {['topLeft', 'topRight', 'bottomLeft', 'bottomRight'].map((corner) => (
        <div key={corner} className={styles[corner]} data-corner={corner}>
          {selector}
          <CreateMenuButton {...menu} menuAlign={corner.endsWith('Left') ? 'left' : 'right'} />
        </div>
      ))}
    </Section>
  );
}

function Dialogs() {
  const { theme, isDark } = useTheme();
  const [open, setOpen] = useState(false);
  const [isSimple, setSimple] = useState(false);
  const [value, setValue] = useState<string | number>(0);
  const [many, setMany] = useState('0');
  return (
    <Section title="Dialog">
      <Row>
        <Button onClick={() => setOpen(true)}>Abrir</Button>
        <Button onClick={() => setSimple(true)}>Vidrio</Button>
      </Row>
      <Modal
        isOpen={isSimple}
        onClose={() => setSimple(false)}
        title="Acerca de"
        theme={theme}
        isDark={isDark}
      >
        <p>Versión 1.0</p>
      </Modal>
      <MarcoDeModal abierto={open} onCerrar={() => setOpen(false)} titulo="Nuevo evento">
        <div className={styles.form}>
          <Field label="Título">
            <TextInput defaultValue="Reunión de equipo" />
          </Field>
          <SelectorDeOpciones
            opciones={FEW}
            valor={value}
            onChange={setValue}
            theme={theme}
            alto={36}
          />
          <SelectorDeOpciones
            opciones={MANY}
            valor={many}
            onChange={setMany}
            theme={theme}
            alto={36}
          />
          <Button variant="primary" onClick={() => setOpen(false)}>
            Guardar
          </Button>
        </div>
      </MarcoDeModal>
    </Section>
  );
}

const TASKS = Array.from({ length: 30 }, (_, index) => index);

function Drags() {
  const [dropped, setDropped] = useState('');
  return (
    <Section title="Drag">
      <div className={styles.columns}>
        <ul className={styles.column} data-suelta="tarea">
          {TASKS.map((index) => (
            <li
              key={index}
              draggable
              data-arrastra="tarea"
              onDragStart={({ dataTransfer }) =>
                setDraggedConcept(dataTransfer, {
                  tipo: 'tarea',
                  id: index,
                  titulo: `Tarea ${index}`,
                })
              }
            >
              <DragHandleIcon alPasar={index % 2 === 0} /> Tarea {index}
            </li>
          ))}
        </ul>
        {/* biome-ignore lint/a11y/noStaticElementInteractions: a drop zone. */}
        <div
          className={styles.column}
          data-suelta="tarea recap"
          onDragOver={(event) => event.preventDefault()}
          onDrop={(event) => setDropped(event.dataTransfer.getData('text/plain'))}
        >
          Acepta tareas: <output>{dropped}</output>
        </div>
        <div className={styles.column} data-suelta="archivo">
          Acepta archivos
        </div>
      </div>
    </Section>
  );
}
