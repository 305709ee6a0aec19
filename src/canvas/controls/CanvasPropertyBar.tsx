/*
 * Renders the toolbar for the current selection, through a portal. What it offers and shows as
 * chosen comes from the summary `ctxBar`, and every change leaves through a callback of
 * `PropertyActions`, either as a named action or as a patch of element fields. The bar holds no
 * state: the open popover is a single id owned by the parent, so opening one closes another. The
 * components further down are the contents of the popovers and the small marks on the buttons that
 * open them.
 */
import {
  AlignCenter,
  AlignCenterHorizontal,
  AlignCenterVertical,
  AlignEndHorizontal,
  AlignEndVertical,
  AlignHorizontalDistributeCenter,
  AlignStartHorizontal,
  AlignStartVertical,
  AlignVerticalDistributeCenter,
  Copy,
  Group,
  Layers,
  Lock,
  type LucideIcon,
  MoveRight,
  Paintbrush,
  Trash2,
  Ungroup,
  Waypoints,
} from 'lucide-react';
import type { ReactNode, Ref } from 'react';
import { traducir } from '../../i18n';
import { LAYERS } from '../../ui/layers';
import { Portal } from '../../ui/Portal';
import type { NativeAction } from '../board/native';
import type { Values } from './changing';
import styles from './controls.module.css';
import { Choices, ColourChoice, FontSize } from './popovers';
import type { SelectionSummary } from './selection';
import { isTransparent } from './transparent';

/**
 * One id stands for a button and its popover. `opener` compares it with the id that is open now.
 */
export type PopoverId =
  | 'align'
  | 'border'
  | 'fill'
  | 'arrowrouting'
  | 'arrowhead'
  | 'opacity'
  | 'textColor'
  | 'fontSize'
  | 'textAlign'
  | 'capas';

/**
 * The `applyTo` callbacks take a patch holding just the fields to change, such as `{ strokeWidth:
 * 2 }`, and differ in which part of the selection they are for. Fields left out of the patch are
 * not being asked to change.
 */
export interface PropertyActions {
  /**
   * Most actions are told by their name alone; the connector type also sends a value, 'elbow' or
   * 'sharp'.
   */
  accionNativa: (action: NativeAction, value?: unknown) => void;
  applyToSelected: (values: Values) => void;
  applyToShapes: (values: Values) => void;
  applyToText: (values: Values) => void;
  applyToArrows: (values: Values) => void;
  /**
   * One button serves both copying a format and pasting it. The callback isn't told which, so its
   * owner has to decide by the same state that it reports in `hasCopiedFormat`.
   */
  usarPincel: () => void;
  bloquearSeleccion: () => void;
}

interface CanvasPropertyBarProps extends PropertyActions {
  ctxBar: SelectionSummary;
  /**
   * Null while all are closed.
   */
  popover: PopoverId | null;
  setPopover: (id: PopoverId | null) => void;
  /**
   * Changes the title of the brush button from copying to pasting and shows it as pressed.
   */
  hasCopiedFormat: boolean;
  /** The board places it beside the selection. */
  ref: Ref<HTMLDivElement>;
}

/** What can be changed of what is selected, right beside it. */
export function CanvasPropertyBar({ ref, ...bar }: CanvasPropertyBarProps) {
  // `ref` is split off because `bar` is spread whole into the popover contents, which must not
  // receive the toolbar's ref.
  const { ctxBar, accionNativa, popover, setPopover } = bar;
  // Aligning and grouping are offered from two elements on. Distributing needs a third, which
  // `Alignment` checks by the count.
  const isMany = ctxBar.ids.length > 1;

  // `content` is a function so that the elements of a closed popover are never built. `opener`
  // itself is called, not used as a tag: a component defined during rendering would be a new type
  // each time, and React would remount the open popover at every update, for instance in the
  // middle of dragging the opacity slider. Pressing the button of the open popover sends null and
  // closes it.
  const opener = (id: PopoverId, title: string, icon: ReactNode, content: () => ReactNode) => (
    <span className={styles.property}>
      <button
        type="button"
        title={title}
        aria-label={title}
        aria-expanded={popover === id}
        onClick={() => setPopover(popover === id ? null : id)}
      >
        {icon}
      </button>
      {popover === id && (
        <div className={styles.popover} role="dialog" aria-label={title}>
          {content()}
        </div>
      )}
    </span>
  );
  // `more` is spread last, so its attributes win over the ones before it. It carries what only
  // some buttons have, such as `disabled`, `aria-pressed` or the mark for danger.
  const action = (title: string, Icono: LucideIcon, onClick: () => void, more: object = {}) => (
    <button type="button" title={title} aria-label={title} onClick={onClick} {...more}>
      <Icono size={16} aria-hidden="true" />
    </button>
  );
  // For buttons that do nothing but run a named action. `Alignment` receives this function too, so
  // its buttons look and behave like those of the bar.
  const native = (name: NativeAction, title: string, Icono: LucideIcon, disabled = false) =>
    action(title, Icono, () => accionNativa(name), { disabled, key: name });

  // The sections are independent of each other: a selection with a shape and text shows both, with
  // a rule between them. Opacity appears only with a shape, yet goes to the whole selection
  // through `applyToSelected`. A connector counts as orthogonal unless `elbowed` is exactly false,
  // and a `fontSize` of null shows as a dash. Brush, layers, locking, duplicating and deleting are
  // there for any selection.
  return (
    <Portal>
      <div
        ref={ref}
        className={styles.propertyBar}
        role="toolbar"
        aria-label={traducir('Propiedades de la selección')}
        data-qv-panel-canvas
        style={{ zIndex: LAYERS.editorToolbar }}
      >
        {isMany &&
          opener('align', traducir('Alinear'), <AlignStartVertical size={16} />, () => (
            <Alignment native={native} count={ctxBar.ids.length} />
          ))}
        {isMany && <hr />}
        {ctxBar.hasShape &&
          opener('border', traducir('Borde'), <BorderMark {...ctxBar} />, () => (
            <Border {...bar} />
          ))}
        {ctxBar.hasFill &&
          opener('fill', traducir('Fondo'), <FillMark {...ctxBar} />, () => <Fill {...bar} />)}
        {ctxBar.hasArrow &&
          opener('arrowrouting', traducir('Tipo de conector'), <Waypoints size={16} />, () => (
            <Choices
              options={[
                { value: true, label: traducir('Ortogonal (90°)') },
                { value: false, label: traducir('Recto') },
              ]}
              chosen={ctxBar.elbowed !== false}
              onChoose={(elbowed) => accionNativa('tipoDeConector', elbowed ? 'elbow' : 'sharp')}
            />
          ))}
        {ctxBar.hasArrow &&
          opener('arrowhead', traducir('Puntas de flecha'), <MoveRight size={16} />, () => (
            <Arrowheads {...bar} />
          ))}
        {ctxBar.hasShape &&
          opener('opacity', traducir('Opacidad'), <OpacityMark opacity={ctxBar.opacity} />, () => (
            <label className={styles.opacity}>
              {traducir('Opacidad:')} {ctxBar.opacity}%
              <input
                type="range"
                min={0}
                max={100}
                value={ctxBar.opacity}
                onChange={({ target }) => bar.applyToSelected({ opacity: Number(target.value) })}
              />
            </label>
          ))}
        {ctxBar.hasShape && ctxBar.hasTxt && <hr />}
        {ctxBar.hasTxt && (
          <>
            {opener(
              'textColor',
              traducir('Color texto'),
              <span className={styles.letter}>
                A<i style={{ background: ctxBar.textColor }} />
              </span>,
              () => (
                <ColourChoice
                  title={traducir('Color texto')}
                  colour={ctxBar.textColor}
                  fallback="#000000"
                  onChoose={(strokeColor) => bar.applyToText({ strokeColor })}
                />
              ),
            )}
            {opener(
              'fontSize',
              traducir('Tamaño texto'),
              <span className={styles.number}>
                {ctxBar.fontSize === null ? '—' : Math.round(ctxBar.fontSize)}
              </span>,
              () => (
                <FontSize
                  size={ctxBar.fontSize}
                  onChoose={(fontSize) => bar.applyToText({ fontSize })}
                />
              ),
            )}
            {opener('textAlign', traducir('Alineación'), <AlignCenter size={16} />, () => (
              <TextAlignment {...bar} />
            ))}
          </>
        )}
        <hr />
        {action(
          bar.hasCopiedFormat
            ? traducir('Pegar formato acá')
            : traducir('Copiar el formato de esto'),
          Paintbrush,
          bar.usarPincel,
          { 'aria-pressed': bar.hasCopiedFormat },
        )}
        {opener('capas', traducir('Capas'), <Layers size={16} />, () => (
          <Choices
            isList
            title={traducir('Capas')}
            options={[
              { value: 'alFrente', label: traducir('Traer al frente') },
              { value: 'unoAdelante', label: traducir('Subir una') },
              { value: 'unoAtras', label: traducir('Bajar una') },
              { value: 'alFondo', label: traducir('Enviar al fondo') },
            ]}
            onChoose={accionNativa}
          />
        ))}
        {isMany && native('agrupar', traducir('Agrupar (Ctrl+G)'), Group)}
        {ctxBar.enGrupo && native('desagrupar', traducir('Desagrupar'), Ungroup)}
        {action(traducir('Bloquear para que no se mueva'), Lock, bar.bloquearSeleccion)}
        {native('duplicar', traducir('Duplicar (Ctrl+D)'), Copy)}
        {action(traducir('Borrar (Supr)'), Trash2, () => accionNativa('borrar'), {
          'data-danger': true,
        })}
      </div>
    </Portal>
  );
}

type Native = (
  name: NativeAction,
  title: string,
  Icono: LucideIcon,
  disabled?: boolean,
) => ReactNode;

/**
 * The icons are named after the line that things are lined up on, the actions after the direction
 * in which they move. Aligning to the left therefore takes `AlignStartVertical`, whose line is
 * vertical; swapping the names to match would show the wrong pictures.
 */
function Alignment({ native, count }: { native: Native; count: number }) {
  // Between two elements there is no third to space out. With a count of 2 both distributing
  // buttons are disabled and the hint below appears; with 3 both work.
  const isFew = count < 3;
  return (
    <>
      <h4>{traducir('Alinear')}</h4>
      <div className={styles.choices}>
        {native('alinearIzquierda', traducir('Alinear a la izquierda'), AlignStartVertical)}
        {native('centrarHorizontal', traducir('Centrar horizontal'), AlignCenterVertical)}
        {native('alinearDerecha', traducir('Alinear a la derecha'), AlignEndVertical)}
        {native(
          'repartirHorizontal',
          traducir('Repartir horizontal'),
          AlignHorizontalDistributeCenter,
          isFew,
        )}
      </div>
      <div className={styles.choices}>
        {native('alinearArriba', traducir('Alinear arriba'), AlignStartHorizontal)}
        {native('centrarVertical', traducir('Centrar vertical'), AlignCenterHorizontal)}
        {native('alinearAbajo', traducir('Alinear abajo'), AlignEndHorizontal)}
        {native(
          'repartirVertical',
          traducir('Repartir vertical'),
          AlignVerticalDistributeCenter,
          isFew,
        )}
      </div>
      {isFew && <p>{traducir('Repartir necesita tres o más.')}</p>}
    </>
  );
}

/**
 * What the popover contents rely on. Spreading `bar` hands them the popover state as well, but
 * this type keeps them from using it.
 */
type Of = Pick<CanvasPropertyBarProps, 'ctxBar'> & PropertyActions;

/**
 * Each choice patches one field and leaves the others alone. Corners are offered only for what can
 * be filled; there null means straight, and any object counts as curved, whatever its type, while
 * choosing curves writes type 3. A width of 0 is offered as no border and shown as a cross.
 */
const Border = ({ ctxBar, applyToShapes }: Of) => (
  <>
    <Choices
      title={traducir('Estilo línea')}
      options={[
        { value: 'solid', label: '──' },
        { value: 'dashed', label: '╌╌' },
        { value: 'dotted', label: '┈┈' },
      ]}
      chosen={ctxBar.strokeStyle}
      onChoose={(strokeStyle) => applyToShapes({ strokeStyle })}
    />
    <Choices
      title={traducir('Grosor')}
      options={[0, 1, 2, 4].map((value) => ({ value, label: value === 0 ? '✕' : String(value) }))}
      chosen={ctxBar.strokeWidth}
      onChoose={(strokeWidth) => applyToShapes({ strokeWidth })}
    />
    {ctxBar.hasFill && (
      <Choices
        title={traducir('Esquinas')}
        options={[
          { value: false, label: traducir('□ Rectas') },
          { value: true, label: traducir('⌒ Curvas') },
        ]}
        chosen={ctxBar.roundness !== null}
        onChoose={(isRound) => applyToShapes({ roundness: isRound ? { type: 3 } : null })}
      />
    )}
    <ColourChoice
      title={traducir('Color borde')}
      colour={ctxBar.strokeColor}
      fallback="#000000"
      onChoose={(strokeColor) => applyToShapes({ strokeColor })}
    />
  </>
);

/**
 * 'none' is not a stored style but is read off the colour: a transparent background with the style
 * 'hachure' shows the cross as chosen. The second list has a single option, which is marked while
 * there is no filling and otherwise leaves nothing chosen. Picking a colour sends the colour
 * alone, so the style that the element already has applies to it.
 */
const Fill = ({ ctxBar, applyToShapes }: Of) => (
  <>
    <Choices
      title={traducir('Estilo relleno')}
      options={[
        { value: 'none', label: '✕' },
        { value: 'solid', label: '■' },
        { value: 'hachure', label: '▨' },
        { value: 'cross-hatch', label: '▩' },
      ]}
      chosen={isTransparent(ctxBar.backgroundColor) ? 'none' : ctxBar.fillStyle}
      // The component knows no style without a filling.
      onChoose={(fillStyle) => applyToShapes(fillingOf(fillStyle, ctxBar.backgroundColor))}
    />
    <Choices
      title={traducir('Color fondo')}
      options={[{ value: 'transparent', label: traducir('✕ Sin fondo') }]}
      chosen={isTransparent(ctxBar.backgroundColor) ? 'transparent' : null}
      onChoose={(backgroundColor) => applyToShapes({ backgroundColor })}
    />
    <ColourChoice
      colour={ctxBar.backgroundColor}
      fallback="#ffffff"
      onChoose={(backgroundColor) => applyToShapes({ backgroundColor })}
    />
  </>
);

/** A style shows only in a colour. */
function fillingOf(fillStyle: string, colour: string | null): Values {
  // Only the colour is taken away. The element keeps its `fillStyle`, which shows again once it
  // gets a colour.
  if (fillStyle === 'none') return { backgroundColor: 'transparent' };
  // Choosing 'hachure' on a transparent shape also sends the grey '#e6e6e6', as the pattern would
  // otherwise stay invisible. On a shape filled with '#ffffff' it sends the style alone and the
  // colour remains.
  return isTransparent(colour) ? { fillStyle, backgroundColor: '#e6e6e6' } : { fillStyle };
}

/**
 * Shared by both ends of an arrow. The values go unchanged into `endArrowhead` or
 * `startArrowhead`, with null for an end without a head.
 */
const HEADS = [
  { value: null, label: '✕' },
  { value: 'arrow', label: '→' },
  { value: 'triangle', label: '▶' },
  { value: 'dot', label: '●' },
  { value: 'bar', label: '|' },
  { value: 'diamond', label: '◆' },
];

/**
 * The two ends are separate fields, so choosing a head for one leaves the other as it is.
 */
const Arrowheads = ({ ctxBar, applyToArrows }: Of) => (
  <>
    <Choices
      title={traducir('Punta final')}
      options={HEADS}
      chosen={ctxBar.endArrowhead}
      onChoose={(endArrowhead) => applyToArrows({ endArrowhead })}
    />
    <Choices
      title={traducir('Punta inicial')}
      options={HEADS}
      chosen={ctxBar.startArrowhead}
      onChoose={(startArrowhead) => applyToArrows({ startArrowhead })}
    />
  </>
);

/**
 * Both directions go through `applyToText`, each with a patch of its own field.
 */
const TextAlignment = ({ ctxBar, applyToText }: Of) => (
  <>
    <Choices
      title={traducir('Horizontal')}
      options={[
        { value: 'left', label: traducir('Izquierda') },
        { value: 'center', label: traducir('Centro') },
        { value: 'right', label: traducir('Derecha') },
      ]}
      chosen={ctxBar.textAlign}
      onChoose={(textAlign) => applyToText({ textAlign })}
    />
    <Choices
      title={traducir('Vertical')}
      options={[
        { value: 'top', label: traducir('Arriba') },
        { value: 'middle', label: traducir('Al medio') },
        { value: 'bottom', label: traducir('Abajo') },
      ]}
      chosen={ctxBar.verticalAlign}
      onChoose={(verticalAlign) => applyToText({ verticalAlign })}
    />
  </>
);

/**
 * Without a visible colour, `data-none` leaves the look to the stylesheet and no inline colour
 * gets in its way.
 */
const BorderMark = ({ strokeColor }: SelectionSummary) => (
  <span
    className={styles.borderMark}
    data-none={isTransparent(strokeColor) || undefined}
    style={isTransparent(strokeColor) ? undefined : { borderColor: strokeColor ?? '' }}
  />
);

const FillMark = ({ backgroundColor }: SelectionSummary) => (
  <span
    className={styles.fillMark}
    data-none={isTransparent(backgroundColor) || undefined}
    style={isTransparent(backgroundColor) ? undefined : { background: backgroundColor ?? '' }}
  />
);

/**
 * A pie filled as far as the opacity: 25 colours the first quarter. A stop at 0 after a later one
 * is moved up to it, which gives a sharp edge instead of a fade.
 */
const OpacityMark = ({ opacity }: { opacity: number }) => (
  <span
    className={styles.opacityMark}
    style={{ background: `conic-gradient(currentcolor ${opacity}%, transparent 0)` }}
  />
);
