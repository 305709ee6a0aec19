import type { Plugin } from 'vite';

/** What the drawing component says in English though it is asked for Spanish, by its own names. */
const TEXTS: Record<string, Record<string, string>> = {
  labels: {
    changeStroke: 'Cambiar el color del trazo',
    changeBackground: 'Cambiar el color de fondo',
    clearCanvas: 'Limpiar el lienzo',
    toggleGrid: 'Grilla',
    zoomToFitViewport: 'Ajustar a la vista',
    zoomToFitSelection: 'Ajustar a lo seleccionado',
    zoomToFit: 'Ver todo',
    autoResize: 'Ajustar el ancho al texto',
    imageCropping: 'Recortar imagen',
    unCroppedDimension: 'Tamaño sin recortar',
    wrapSelectionInFrame: 'Poner lo seleccionado en un marco',
  },
  search: {
    title: 'Buscar en el tablero',
    noMatch: 'Sin resultados',
    singleResult: 'resultado',
    multipleResults: 'resultados',
    placeholder: 'Buscar texto en el tablero…',
  },
  toolBar: { frame: 'Marco' },
  element: {
    rectangle: 'Rectángulo',
    diamond: 'Rombo',
    ellipse: 'Elipse',
    arrow: 'Flecha',
    line: 'Línea',
    freedraw: 'Dibujo',
    text: 'Texto',
    image: 'Imagen',
    group: 'Grupo',
    frame: 'Marco',
    embeddable: 'Tarjeta',
    selection: 'Selección',
  },
  hints: {
    dismissSearch: 'Escape cierra la búsqueda',
    enterCropEditor: 'Doble clic en la imagen, o Enter, para recortarla',
    leaveCropEditor: 'Clic fuera de la imagen, Enter o Escape para terminar de recortar',
  },
  helpDialog: {
    click: 'clic',
    createFlowchart: 'Crear un diagrama de flujo desde una figura',
    navigateFlowchart: 'Recorrer un diagrama de flujo',
    cropStart: 'Recortar imagen',
    cropFinish: 'Terminar de recortar',
  },
  stats: {
    shapes: 'Figuras',
    fullTitle: 'Propiedades del lienzo y de las figuras',
    elementProperties: 'Propiedades de la figura',
  },
  toast: {
    copyToClipboardAsSvg:
      'Se copió {{exportSelection}} al portapapeles como SVG\n({{exportColorScheme}})',
  },
  colorPicker: { shades: 'Tonos', noShades: 'Este color no tiene tonos' },
};

/** What the component can't be told in any other way, by its own code. */
const CHANGES: [find: string | RegExp, replace: string][] = [
  // A frame without a name has none in any language's texts.
  [
    '"Frame":"AI Frame"',
    '(document.documentElement.lang.startsWith("es")?"Marco":"Frame"):"AI Frame"',
  ],
  // Cards have a button that opens them, and need no arrow above them.
  [
    /\b(\w+)\.link&&!(\w+)\.selectedElementIds/,
    '$1.link&&!$1.customData?.qvRef&&!$2.selectedElementIds',
  ],
];

/** Completes the component's Spanish in a build. */
export const boardTexts = (): Plugin => ({
  name: 'board-texts',
  apply: 'build',
  transform: {
    filter: { id: /@excalidraw\/excalidraw\/dist\/\w+\/(locales\/es-ES|chunk)-/ },
    handler(code, id) {
      if (!id.includes('/locales/')) {
        const changed = CHANGES.reduce(
          (text, [find, replace]) => text.replace(find, replace),
          code,
        );
        return changed === code ? null : { code: changed, map: null };
      }
      const exported = [...code.matchAll(/([\w$]+) as (\w+)/g)];
      const local = new Map(exported.map(([, name, section]) => [section, name]));
      const more = Object.entries(TEXTS).map(([section, texts]) => {
        const there = local.get(section);
        const value = JSON.stringify(texts);
        return there ? `Object.assign(${there}, ${value});` : `export const ${section} = ${value};`;
      });
      return { code: [code, ...more].join('\n'), map: null };
    },
  },
});
