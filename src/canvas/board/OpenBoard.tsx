import { useMemo, useState } from 'react';
import { useIdioma } from '../../i18n';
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
import {
  CaptureUpdateAction,
  Excalidraw,
  sceneCoordsToViewportCoords,
  viewportCoordsToSceneCoords,
} from './library';
import { useBoardSession } from './useBoardSession';
import { useNotice } from './useNotice';

/** An open board with its controls over it. */
export function OpenBoard(props: CanvasEditorProps) {
  const { canvas, workspaceId, isActive = true, takesFocus, onOpenRef } = props;
  const canEdit = props.canEdit && !props.isGone;
  const preferences = useDrawingPreferences();
  const { isDark } = useTheme();
  const [container, setContainer] = useState<HTMLElement | null>(null);
  const { api, setApi, initialData, onChange, onPointer } = useBoardSession(
    props,
    { objectsSnapModeEnabled: preferences.iman, gridModeEnabled: preferences.grilla },
    container,
  );
  const { notice, notify } = useNotice();

  const board = useMemo<Board | null>(() => {
    if (!api || !container) return null;
    return {
      api,
      container,
      canEdit,
      workspaceId,
      notify,
      canvasId: canvas.id,
      openRef: onOpenRef,
      change({ capture = CaptureUpdateAction.IMMEDIATELY, ...change }: SceneChange) {
        if (canEdit) api.updateScene({ ...change, captureUpdate: capture } as never);
      },
      toScene: (clientX, clientY) =>
        viewportCoordsToSceneCoords({ clientX, clientY }, api.getAppState()),
      toContainer(sceneX, sceneY) {
        const at = sceneCoordsToViewportCoords({ sceneX, sceneY }, api.getAppState());
        const { left, top } = container.getBoundingClientRect();
        return { x: at.x - left, y: at.y - top };
      },
    };
  }, [api, container, canEdit, workspaceId, canvas.id, notify, onOpenRef]);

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
          initialData={initialData}
          onChange={onChange}
          onPointerUpdate={({ pointer, button }) => onPointer({ ...pointer, button })}
          viewModeEnabled={!canEdit}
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

const UI_OPTIONS = {
  canvasActions: { saveToActiveFile: false, loadScene: false, export: false, toggleTheme: false },
} as const;
