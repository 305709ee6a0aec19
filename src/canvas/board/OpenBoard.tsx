import { useMemo, useState } from 'react';
import { traducir, useIdioma } from '../../i18n';
import { useTheme } from '../../ui/theme';
import { ReferenceCard } from '../cards/ReferenceCard';
import { Controls } from '../controls/Controls';
import { useDrawingPreferences } from '../controls/preferences';
import { REF_URL_BASE, referenceOf } from '../scene/references';
import { BoardMenu } from './BoardMenu';
import styles from './CanvasEditor.module.css';
import type { CanvasEditorProps } from './props';
import './editor.css';
import { type Board, BoardContext, type SceneChange } from './context';
import { CaptureUpdateAction, Excalidraw, viewportCoordsToSceneCoords } from './library';
import { useBoardSession } from './useBoardSession';
import { useNotice } from './useNotice';

/** An open board with its controls over it. */
export function OpenBoard(props: CanvasEditorProps) {
  const { canvas, workspaceId, isActive = true, takesFocus, onOpenRef } = props;
  const canEdit = props.canEdit && !props.isGone;
  const preferences = useDrawingPreferences();
  const { isDark, uiZoom } = useTheme();
  const [container, setContainer] = useState<HTMLElement | null>(null);
  const { api, setApi, pictures, initialData, onChange, onPointer } = useBoardSession(
    props,
    { objectsSnapModeEnabled: preferences.iman, gridModeEnabled: preferences.grilla },
    container,
  );
  const { notice, notify } = useNotice();

  const board = useMemo<Board | null>(() => {
    if (!api || !pictures || !container) return null;
    return {
      api,
      container,
      pictures,
      canEdit,
      workspaceId,
      notify,
      openRef: onOpenRef,
      change({ capture = CaptureUpdateAction.IMMEDIATELY, ...change }: SceneChange) {
        if (canEdit) api.updateScene({ ...change, captureUpdate: capture } as never);
      },
      toScene: (clientX, clientY) =>
        viewportCoordsToSceneCoords({ clientX, clientY }, api.getAppState()),
      toContainer(x, y) {
        const { scrollX, scrollY, zoom } = api.getAppState();
        const scale = zoom.value / uiZoom;
        return { x: (x + scrollX) * scale, y: (y + scrollY) * scale };
      },
      onPage() {
        const { offsetLeft, offsetTop, width, height } = api.getAppState();
        return {
          left: offsetLeft / uiZoom,
          top: offsetTop / uiZoom,
          width: width / uiZoom,
          height: height / uiZoom,
        };
      },
    };
  }, [api, container, pictures, canEdit, workspaceId, notify, onOpenRef, uiZoom]);

  return (
    <div
      ref={setContainer}
      className={`qv-canvas-editor ${styles.container}`}
      data-qv-canvas-id={canvas.id}
      data-suelta="referencia referencia-lienzo arbol"
    >
      {notice && (
        <div role="status" className={styles.notice} data-kind={notice.kind}>
          {notice.text}
        </div>
      )}
      <div className={styles.drawing}>
        <Excalidraw
          excalidrawAPI={setApi}
          // What is exported is saved under it.
          name={canvas.name || traducir('Sin título')}
          initialData={initialData}
          onChange={onChange}
          onPointerUpdate={({ pointer, button }) => onPointer({ ...pointer, button })}
          viewModeEnabled={!canEdit}
          // It would put away undoing, and little else.
          zenModeEnabled={false}
          theme={isDark ? 'dark' : 'light'}
          langCode={useIdioma() === 'en' ? 'en' : 'es-ES'}
          UIOptions={UI_OPTIONS}
          validateEmbeddable={isOwnLink}
          renderEmbeddable={(element) => {
            const qvRef = referenceOf(element);
            return qvRef ? (
              <ReferenceCard
                {...element}
                qvRef={qvRef}
                workspaceId={canvas.workspace_id}
                onOpen={onOpenRef}
              />
            ) : null;
          }}
          onLinkOpen={(element, event) => {
            const qvRef = referenceOf(element);
            if (!qvRef) return;
            event.preventDefault();
            onOpenRef(qvRef);
          }}
          autoFocus={takesFocus}
        >
          <BoardMenu board={board} />
        </Excalidraw>
      </div>
      {board && (
        <BoardContext value={board}>
          <Controls preferences={preferences} isActive={isActive} />
        </BoardContext>
      )}
    </div>
  );
}

/** The page frames nobody's site. */
const isOwnLink = (link: string) => link.startsWith(REF_URL_BASE);

/**
 * The property bar has these. The component would make them at every movement, though nobody sees them, and look at
 * the whole board for each.
 */
const UNSEEN_PANELS = [
  ...['changeStrokeColor', 'changeBackgroundColor', 'changeFillStyle', 'changeStrokeWidth'],
  ...['changeStrokeStyle', 'changeSloppiness', 'changeRoundness', 'changeOpacity'],
  ...['changeArrowType', 'changeArrowhead', 'changeFontFamily', 'changeFontSize'],
  ...['changeTextAlign', 'changeVerticalAlign'],
];

const UI_OPTIONS = {
  canvasActions: {
    ...Object.fromEntries(UNSEEN_PANELS.map((name) => [name, false])),
    saveToActiveFile: false,
    loadScene: false,
    export: false as const,
    toggleTheme: false,
  },
};
