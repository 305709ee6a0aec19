import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { getCanvas } from '../../backend/calls/canvases';
import { useAuth } from '../../backend/session';
import { mergeElements } from '../../records/mergeScenes';
import { colorDeNombre } from '../../ui/coloursByText';
import { ChangesOfBoard } from '../scene/changes';
import { Coediting, type Pointer } from '../scene/coediting';
import { initialScene } from '../scene/initialScene';
import { addChanges, openUnsavedChanges } from '../scene/saving';
import type {
  AppState,
  BinaryFileData,
  BinaryFiles,
  ExcalidrawElement,
  ExcalidrawImperativeAPI,
} from '../scene/types';
import { CaptureUpdateAction } from './library';
import type { CanvasEditorProps } from './props';

/** A colleague's picture is on the server once their page has saved it. */
const PICTURE_AFTER_MS = [500, 3_000, 8_000];

/** Keeps an open board in step with the server and with whoever draws on it at the same time. */
export function useBoardSession(
  { canvas, canEdit, onSaveStateChange }: CanvasEditorProps,
  own: Record<string, unknown>,
) {
  const { user, getToken } = useAuth();
  const [api, setApi] = useState<ExcalidrawImperativeAPI | null>(null);
  const [unsaved] = useState(() => openUnsavedChanges(canvas.workspace_id, canvas.id, getToken));
  const [initialData] = useState(() => initialScene(canvas.content, unsaved.value, own));
  const [changes] = useState(() => {
    const seen = new ChangesOfBoard();
    seen.take(initialData as Parameters<typeof seen.take>[0]);
    return seen;
  });
  const coediting = useRef<Coediting>(null);

  /** What somebody else drew; the editor goes on writing into what the person is drawing just now. */
  const takeIn = useEffectEvent((received: readonly ExcalidrawElement[]) => {
    if (!api) return;
    const { newElement, editingTextElement, resizingElement } = api.getAppState();
    const held = [newElement, editingTextElement, resizingElement].flatMap((one) => one?.id ?? []);
    const elements = mergeElements(api.getSceneElementsIncludingDeleted(), received, new Set(held));
    const shown = new Set(elements);
    changes.take({ elements: received.filter((element) => shown.has(element)) });
    api.updateScene({ elements, captureUpdate: CaptureUpdateAction.NEVER });
    fetchPictures(0);
  });

  const fetching = useRef<ReturnType<typeof setTimeout>>(undefined);
  const fetchPictures = useEffectEvent((attempt: number) => {
    const wait = PICTURE_AFTER_MS[attempt];
    if (!api || wait === undefined || missingPictures(api).length === 0) return;
    clearTimeout(fetching.current);
    fetching.current = setTimeout(async () => {
      await catchUp().catch(() => {});
      fetchPictures(attempt + 1);
    }, wait);
  });

  /** Brings in what is stored: after a break, or where a picture is missing. */
  const catchUp = useEffectEvent(async () => {
    if (!api) return;
    const stored = (await getCanvas(canvas.id, getToken(), missingPictures(api)))?.content;
    if (!stored) return;
    const files = Object.values(stored.files ?? {}) as BinaryFileData[];
    changes.take({ elements: [], files: stored.files });
    api.addFiles(files);
    takeIn(stored.elements as ExcalidrawElement[]);
  });

  const person = useMemo(
    () => ({
      name: user?.full_name || user?.email?.split('@')[0] || 'Alguien',
      color: colorDeNombre(user?.id),
    }),
    [user],
  );
  useEffect(() => {
    if (!api) return;
    const session = new Coediting({
      canvasId: canvas.id,
      canEdit,
      user: person,
      changedSince: (time) =>
        api.getSceneElementsIncludingDeleted().filter(({ updated }) => updated >= time),
      onScene: takeIn,
      onPointers: (collaborators) => api.updateScene({ collaborators }),
      onBack: () => void catchUp().catch(() => {}),
    });
    coediting.current = session;
    return () => {
      session.leave();
      clearTimeout(fetching.current);
      coediting.current = null;
    };
  }, [api, canvas.id, canEdit, person]);

  const known = useRef(unsaved.value);
  const followUnsaved = useEffectEvent(() => {
    onSaveStateChange(unsaved.state);
    if (unsaved.value === known.current) return;
    known.current = unsaved.value;
    // What an earlier page of this device had drawn is found a moment later.
    if (unsaved.isUnsaved) takeIn(unsaved.value.elements);
  });
  // It also tells while the same board is being drawn in another tab of this page, and of each stroke from here.
  useEffect(() => unsaved.subscribe(() => queueMicrotask(() => followUnsaved())), [unsaved]);

  return {
    api,
    setApi,
    initialData,
    onChange(elements: readonly ExcalidrawElement[], state: AppState, files: BinaryFiles) {
      const drawn = canEdit && changes.read(elements, state, files);
      if (!drawn) return;
      known.current = addChanges(unsaved, drawn);
      coediting.current?.drawn(drawn.elements);
    },
    onPointer: (pointer: Pointer) => coediting.current?.pointed(pointer),
  };
}

function missingPictures(api: ExcalidrawImperativeAPI): string[] {
  const there = api.getFiles();
  return api
    .getSceneElements()
    .flatMap((element) => ('fileId' in element && element.fileId ? [element.fileId] : []))
    .filter((id) => !there[id]);
}
