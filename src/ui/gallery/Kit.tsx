import {
  Archive,
  Ban,
  CalendarDays,
  Check,
  Copy,
  FileText,
  FolderInput,
  Link,
  ListTodo,
  Merge,
  Mic,
  Settings,
  Star,
  Trash2,
  User,
} from 'lucide-react';
import { type MouseEvent, useState } from 'react';
import { Button, IconButton } from '../Button';
import { boxOf } from '../floating';
import {
  type AccionDeMenu,
  type Ancla,
  AvisoParaDeshacer,
  AyudaRapida,
  BarraDePestanas,
  BotonDeOpcion,
  ConfirmarAccionModal,
  DialogoDeConfirmacion,
  EstadoVacio,
  GrupoDeOpciones,
  IconoArchivo,
  IconoCalendario,
  IconoDocumento,
  IconoPersona,
  IconoTareaHecha,
  IconoTarjeta,
  MarcoDeModal,
  MenuDeOpciones,
  type MenuDeOpcionesProps,
  ModalConSecciones,
  mostrarError,
  NoSePudoLeer,
  ofrecerDeshacer,
  PanelLateral,
  PilaDeAvisos,
  PildoraDeEstado,
  SinTareas,
  TrashDialog,
  useAnchoRedimensionable,
  useToggleGuardado,
  VisorDeCaptura,
} from '../kit';
import { usePosicionFlotante } from '../posicionFlotante';
import styles from './Gallery.module.css';
import { Row, Section } from './Section';

export function Kit() {
  return (
    <>
      <Menus />
      <KitDialogs />
      <Notices />
      <Panels />
      <Options />
      <Empty />
      <Viewer />
      <AvisoParaDeshacer />
      <PilaDeAvisos />
    </>
  );
}

const BAR: AccionDeMenu[] = [
  { key: 'hecha', label: 'Hecha', Icono: Check, color: '#16a34a', activo: true },
  { key: 'urgente', label: 'Urgente', Icono: Star, color: '#dc2626' },
  { key: 'vence', label: 'Vence', Icono: CalendarDays, fecha: { value: '', onChange: () => {} } },
  {
    key: 'mover',
    label: 'Mover a…',
    Icono: FolderInput,
    submenu: [
      { key: 'norte', label: 'Norte' },
      { key: 'sur', label: 'Sur' },
    ],
  },
  { key: 'backlog', label: 'Backlog', Icono: Archive, disabled: true },
];

const LIST: AccionDeMenu[] = [
  { key: 'abrir', label: 'Abrir en otra pestaña', Icono: FileText, grupo: 'a', detalle: '⌘↵' },
  { key: 'copiar', label: 'Copiar enlace', Icono: Link, grupo: 'a' },
  { key: 'duplicar', label: 'Duplicar', Icono: Copy, grupo: 'b', color: '#863EEB', activo: true },
  {
    key: 'mover',
    label: 'Mover a…',
    Icono: FolderInput,
    grupo: 'b',
    submenu: [
      { key: 'entidad', label: 'Proyecto u organización…', grupo: 'destino' },
      { key: 'carpeta', label: 'Documento o carpeta…', grupo: 'destino' },
    ],
  },
  { key: 'combinar', label: 'Combinar', Icono: Merge, disabled: true, grupo: 'b' },
  {
    key: 'eliminar',
    label: 'Eliminar',
    Icono: Trash2,
    peligro: true,
    grupo: 'borrar',
    submenu: [{ key: 'si', label: 'Sí, eliminar', Icono: Trash2, peligro: true, grupo: 'borrar' }],
  },
];

const LONG: AccionDeMenu[] = Array.from({ length: 60 }, (_, index) => ({
  key: String(index),
  label: `Workspace ${index + 1}`,
}));

type MenuKind = Omit<MenuDeOpcionesProps, 'ancla' | 'onCerrar'>;

const MENUS: Record<string, MenuKind> = {
  Barra: { acciones: BAR, etiqueta: 'Acciones de la tarea' },
  Lista: { acciones: LIST, forma: 'lista', aviso: { texto: 'Estado: en curso' } },
  Larga: { acciones: LONG, forma: 'lista' },
};

function useMenu() {
  const [open, setOpen] = useState<{ ancla: Ancla; kind: MenuKind } | null>(null);
  return {
    openFrom: (kind: MenuKind) => (event: MouseEvent) =>
      setOpen({ ancla: event.currentTarget.getBoundingClientRect(), kind }),
    openAt: (kind: MenuKind) => (event: MouseEvent) => {
      event.preventDefault();
      setOpen({ ancla: { x: event.clientX, y: event.clientY }, kind });
    },
    menu: open && (
      <MenuDeOpciones {...open.kind} ancla={open.ancla} onCerrar={() => setOpen(null)} />
    ),
  };
}

const EDGES = ['middleTop', 'middleRight', 'middleBottom', 'middleLeft'] as const;

function Menus() {
  const { openFrom, openAt, menu } = useMenu();
  const hover: MenuKind = { acciones: BAR, modoHover: true };
  return (
    <Section title="Menus">
      <Row>
        {Object.entries(MENUS).map(([name, kind]) => (
          <Button key={name} onClick={openFrom(kind)}>
            {name}
          </Button>
        ))}
        <Button onMouseEnter={openFrom(hover)}>Al pasar</Button>
        <Button onContextMenu={openAt({ acciones: LIST, forma: 'lista' })}>Click derecho</Button>
        <Popover />
      </Row>
      {EDGES.map((edge) => (
        <div key={edge} className={styles[edge]} data-edge={edge}>
          {Object.entries(MENUS).map(([name, kind]) => (
            <IconButton key={name} label={name} size="sm" onClick={openFrom(kind)}>
              <ListTodo size={14} />
            </IconButton>
          ))}
        </div>
      ))}
      {menu}
    </Section>
  );
}

function Popover() {
  const [anchor, setAnchor] = useState<ReturnType<typeof boxOf> | null>(null);
  const [ref, style] = usePosicionFlotante(anchor, { lado: 'costado' });
  return (
    <>
      <Button onClick={(event) => setAnchor(anchor ? null : boxOf(event.currentTarget))}>
        Flotante
      </Button>
      {anchor && (
        <div ref={ref} className={styles.popover} style={style}>
          Queda siempre adentro de la ventana.
        </div>
      )}
    </>
  );
}

const SECTIONS = [
  { id: 'perfil', label: 'Perfil', icon: User },
  { id: 'apariencia', label: 'Apariencia', icon: Settings, badge: <small>2</small> },
  { id: 'voz', label: 'Mi voz y las de quienes participan', icon: Mic },
] as const;

function KitDialogs() {
  const [open, setOpen] = useState('');
  const [section, setSection] = useState<string>('perfil');
  const [choice, setChoice] = useState('esta');
  const { openFrom, menu } = useMenu();
  const close = () => setOpen('');
  const names = [
    'Advertencia',
    'Elección',
    'Eliminar',
    'Con frase',
    'Secciones',
    'Marco',
    'Papelera',
  ];
  return (
    <Section title="Dialogs of the kit">
      <Row>
        {names.map((name) => (
          <Button key={name} onClick={() => setOpen(name)}>
            {name}
          </Button>
        ))}
      </Row>
      <DialogoDeConfirmacion
        isOpen={open === 'Advertencia'}
        title="Completar 7 tareas"
        message="Van a salir de la lista del día."
        items={['Uno', 'Dos', 'Tres', 'Cuatro', 'Cinco', 'Seis', 'Siete'].map(
          (name) => `${name}: preparar la propuesta para la reunión con el equipo de producto`,
        )}
        onCancel={close}
        onConfirm={async () => {
          await new Promise((resolve) => setTimeout(resolve, 1200));
          throw new Error('No se pudieron completar.');
        }}
      />
      <DialogoDeConfirmacion
        isOpen={open === 'Elección'}
        tone="info"
        title="¿Qué repeticiones mover?"
        onCancel={close}
        onConfirm={close}
      >
        <GrupoDeOpciones
          etiqueta="Repeticiones"
          opciones={[
            { v: 'esta', label: 'Solo esta' },
            { v: 'siguientes', label: 'Esta y las siguientes' },
            { v: 'todas', label: 'Todas' },
          ]}
          valor={choice}
          onCambiar={setChoice}
        />
      </DialogoDeConfirmacion>
      <ConfirmarAccionModal
        isOpen={open === 'Eliminar'}
        title="¿Eliminar documento?"
        message="Se moverá a la papelera. Podés restaurarlo después."
        itemName="Plan de lanzamiento"
        childCount={4}
        childLabel="documentos adentro"
        onCancel={close}
        onConfirm={close}
      />
      <ConfirmarAccionModal
        isOpen={open === 'Con frase'}
        title="Eliminar workspace"
        message="Se borra todo lo que tiene adentro, para siempre."
        confirmPhrase="Norte"
        primaryButtonLabel="Eliminar workspace"
        onCancel={close}
        onConfirm={close}
      />
      <ModalConSecciones
        open={open === 'Secciones'}
        onClose={close}
        icon={Settings}
        title="Ajustes de la cuenta"
        subtitle="Tu perfil, cómo se ve la aplicación y lo que sabe de tu voz"
        headerExtra={<small>v2</small>}
        items={SECTIONS}
        active={section}
        onSelect={setSection}
      >
        <div className={styles.form}>
          <Button onClick={openFrom(MENUS.Lista ?? {})}>Menú en el diálogo</Button>
          <Button onClick={() => setOpen('Eliminar')}>Otro diálogo</Button>
        </div>
      </ModalConSecciones>
      <MarcoDeModal
        abierto={open === 'Marco'}
        onCerrar={close}
        Icono={FolderInput}
        titulo="Mover a otro workspace"
        bajada="Se mudan también sus adjuntos."
        pie={{ onConfirmar: close, confirmar: 'Mover' }}
      >
        <div className={styles.form}>
          <BotonDeOpcion activa titulo="Norte" detalle="12 miembros" onElegir={() => {}} />
          <BotonDeOpcion activa={false} titulo="Sur" onElegir={() => {}} />
          <BotonDeOpcion activa={false} titulo="Este" disabled onElegir={() => {}} />
        </div>
      </MarcoDeModal>
      <TrashDialog isOpen={open === 'Papelera'} onClose={close} workspaceId="gallery" />
      {menu}
    </Section>
  );
}

function Notices() {
  const slowly = (fails: boolean) => async () => {
    await new Promise((resolve) => setTimeout(resolve, 1500));
    if (fails) throw new Error('El documento ya no está en la papelera.');
  };
  return (
    <Section title="Notices">
      <Row>
        <Button
          onClick={() => ofrecerDeshacer({ message: '«Plan» eliminado', onUndo: slowly(false) })}
        >
          Deshacer lento
        </Button>
        <Button
          onClick={() => ofrecerDeshacer({ message: '«Notas» eliminado', onUndo: slowly(true) })}
        >
          Deshacer que falla
        </Button>
        <Button onClick={() => mostrarError()}>Error</Button>
      </Row>
      <Row>
        <PildoraDeEstado status="generating" label="Generando resumen…" onDismiss={() => {}} />
        <PildoraDeEstado
          status="done"
          label="Generando resumen…"
          doneLabel="Resumen listo · Reunión de producto"
          onNavigate={() => {}}
          onDismiss={() => {}}
        />
        <PildoraDeEstado status="error" label="No se pudo generar" />
      </Row>
    </Section>
  );
}

function Panels() {
  const { width, onResizeMouseDown } = useAnchoRedimensionable({ storageKey: 'gallery_width' });
  const [isFolded, toggle] = useToggleGuardado('gallery_folded');
  return (
    <Section title="Side panel and quick help">
      <div className={`${styles.workbench} qv-ayuda-rapida`}>
        <AyudaRapida />
        <PanelLateral
          titulo="Documentos"
          Icono={FileText}
          cerrada={isFolded}
          onAlternar={toggle}
          ancho={width}
          onAgrandar={onResizeMouseDown}
          acciones={<Button size="sm">Nuevo</Button>}
          pie={
            <IconButton label="Papelera" size="sm">
              <Trash2 size={14} />
            </IconButton>
          }
        >
          <EstadoVacio compact title="Sin documentos" icon={<IconoDocumento size={28} />} />
        </PanelLateral>
        <p data-ayuda="El título entero de una tarea que no entra en su renglón" title="Corto">
          Con ayuda
        </p>
      </div>
    </Section>
  );
}

function Options() {
  const [tab, setTab] = useState('completed');
  return (
    <Section title="Tabs">
      <Row>
        <BarraDePestanas
          tabs={[
            { key: 'completed', label: 'Tasks Completed', icon: Check },
            { key: 'cancelled', label: 'Tasks Cancelled', icon: Ban },
            { key: 'definitions', label: 'Decisiones' },
          ]}
          value={tab}
          onChange={setTab}
        />
      </Row>
    </Section>
  );
}

function Empty() {
  return (
    <Section title="Empty states">
      <div className={styles.columns}>
        <EstadoVacio
          title="Sin documentos"
          subtitle="Escribí el primero, o traé los que ya tenés."
          action={{ label: 'Nuevo documento', onClick: () => {} }}
          accionSecundaria={{ label: 'Importar', onClick: () => {} }}
        />
        <EstadoVacio title="Sin resultados" icon={<IconoPersona />} />
        <SinTareas />
        <NoSePudoLeer grande texto="No se pudieron leer los documentos" onReintentar={() => {}} />
      </div>
      <NoSePudoLeer texto="No se pudieron leer los documentos." onReintentar={() => {}} />
      <Row>
        {[
          IconoTareaHecha,
          IconoDocumento,
          IconoCalendario,
          IconoArchivo,
          IconoTarjeta,
          IconoPersona,
        ].map((Icono) => (
          <Icono key={Icono.name} />
        ))}
      </Row>
    </Section>
  );
}

function Viewer() {
  const [src, setSrc] = useState('');
  return (
    <Section title="Image viewer">
      <Row>
        <Button onClick={() => setSrc(drawScreen())}>Ver captura</Button>
      </Row>
      {src && (
        <VisorDeCaptura
          src={src}
          alt="Captura"
          caption="Captura de 12:40 · Reunión de producto"
          onClose={() => setSrc('')}
        />
      )}
    </Section>
  );
}

/** A large picture with a number in each of its fields. */
function drawScreen(): string {
  const canvas = document.createElement('canvas');
  canvas.width = 2400;
  canvas.height = 1500;
  const pen = canvas.getContext('2d');
  if (!pen) return '';
  pen.font = '28px sans-serif';
  for (let index = 0; index < 240; index += 1) {
    const [x, y] = [(index % 20) * 120, Math.floor(index / 20) * 125];
    pen.fillStyle = `hsl(${index * 7} 60% 88%)`;
    pen.fillRect(x, y, 118, 123);
    pen.fillStyle = '#223';
    pen.fillText(String(index), x + 40, y + 70);
  }
  return canvas.toDataURL('image/jpeg');
}
