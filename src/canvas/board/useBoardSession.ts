import { useEffect, useEffectEvent, useMemo, useRef, useState } from 'react';
import { getCanvas } from '../../backend/calls/canvases';
import { useAuth } from '../../backend/session';
import { mergeElements } from '../../records/mergeScenes';
import { colorDeNombre } from '../../ui/coloursByText';
import { fitText } from '../geometry/fitText';
import { ChangesOfBoard } from '../scene/changes';
import { Coediting, type Pointer } from '../scene/coediting';
import { initialScene } from '../scene/initialScene';
import { spareOthersWords } from '../scene/othersWords';
import { addChanges, openUnsavedChanges } from '../scene/saving';
import type {
  AppState,
  BinaryFileData,
  BinaryFiles,
  ExcalidrawElement,
  ExcalidrawImperativeAPI,
  ExcalidrawTextElement,
} from '../scene/types';
import { besidePress, type Press, placeWords } from './besidePress';
import { writeInField } from './labelField';
import { CaptureUpdateAction, newElementWith } from './library';
import { MissingPictures } from './MissingPictures';
import { editorBehind } from './native';
import type { CanvasEditorProps } from './props';

/** Others know by then where somebody here has left a shape. */
const HEARD_MS = 500;

/** Keeps an open board in step with the server and with whoever draws on it at the same time. */
export function useBoardSession(
  { canvas, canEdit, onSaveStateChange }: CanvasEditorProps,
  own: Record<string, unknown>,
  container: Element | null,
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

  /** The field in which a word is being composed, which would break if its text changed. */
  const composing = useRef<Element>(null);
  const waiting = useRef<ExcalidrawElement[]>([]);

  /** What somebody else drew; the editor goes on writing into what the person is drawing just now. */
  const takeIn = useEffectEvent((received: readonly ExcalidrawElement[]) => {
    waiting.current.push(...received);
    if (!api || composing.current?.isConnected) return;
    const { newElement, editingTextElement: written, selectedElementIds } = api.getAppState();
    const local = api.getSceneElementsIncludingDeleted();
    const all = waiting.current.splice(0);
    const { current: pressed } = press;
    const news = pressed ? besidePress(pressed, all, local, selectedElementIds) : all;
    const field = local.find(({ id }) => id === written?.id);
    if (field) changes.labels.read(field);
    const held = newElement && newElement.id !== field?.id ? [newElement.id] : [];
    const merged = mergeElements(local, news, new Set(held));
    // This page hears what it saved, too.
    if (merged.length === local.length && merged.every((one, at) => one === local[at])) {
      return void pictures?.bring();
    }
    const shown = new Set(merged);
    changes.take({ elements: all.filter((element) => shown.has(element)) });
    const known = new Set([...local, ...news]);
    for (const element of merged) if (!known.has(element)) changes.labels.take(element);
    const joined = fitJoined(field ? withWritten(merged, field) : merged, known);
    const elements = pressed ? placeWords(pressed, all, joined) : joined;
    api.updateScene({ elements, captureUpdate: CaptureUpdateAction.NEVER });
    const text = elements.find(({ id }) => id === field?.id);
    if (text?.type === 'text') writeInField(container, text.originalText);
    void pictures?.bring();
  });
  useEffect(() => {
    const follow = ({ type, target }: Event) => {
      composing.current = type === 'compositionstart' ? (target as Element) : null;
      // Once the editor has the whole word.
      if (!composing.current) setTimeout(() => takeIn([]));
    };
    const events = ['compositionstart', 'compositionend'];
    for (const event of events) container?.addEventListener(event, follow);
    return () => {
      for (const event of events) container?.removeEventListener(event, follow);
    };
  }, [container]);

  useEffect(() => {
    if (api && container) spareOthersWords(editorBehind(api, container).history, changes.labels);
  }, [api, container, changes]);

  const press = useRef<Press>(null);
  useEffect(() => {
    const stops = [
      api?.onPointerDown((_tool, { originalElements: beginning }) => {
        press.current = { beginning, isOver: false };
      }),
      api?.onPointerUp(() => {
        const ended = press.current;
        setTimeout(() => {
          if (ended) ended.isOver = true;
        }, HEARD_MS);
      }),
    ];
    return () => {
      for (const stop of stops) stop?.();
    };
  }, [api]);

  const readPictures = useEffectEvent(async (ids: string[]) => {
    const { files } = (await getCanvas(canvas.id, getToken(), ids))?.content ?? {};
    changes.take({ elements: [], files });
    return Object.values(files ?? {}) as BinaryFileData[];
  });
  const pictures = useMemo(
    () => api && new MissingPictures(api, (ids) => readPictures(ids)),
    [api],
  );
  useEffect(() => {
    if (!api || !pictures) return;
    void pictures.bring();
    // The component may not have taken in the scene yet.
    const stop = api.onChange(({ length }) => {
      if (length === 0) return;
      stop();
      void pictures.bring();
    });
    return () => {
      stop();
      pictures.leave();
    };
  }, [api, pictures]);

  /** Brings in what is stored, after a break. */
  const catchUp = useEffectEvent(async () => {
    const stored = (await getCanvas(canvas.id, getToken(), []))?.content;
    if (stored) takeIn(stored.elements as ExcalidrawElement[]);
    await pictures?.bringAgain();
  });

  const person = useMemo(
    () => ({
      name: user?.full_name || user?.email?.split('@')[0] || 'Alguien',
      color: colorDeNombre(user?.id),
    }),
    [user],
  );
  useEffect(() => {
    if (!api || !pictures) return;
    const session = new Coediting({
      canvasId: canvas.id,
      canEdit,
      user: person,
      changedSince: (time) =>
        api.getSceneElementsIncludingDeleted().filter(({ updated }) => updated >= time),
      onScene: takeIn,
      onPictures: (ids) => void pictures.bringAgain(ids),
      onPointers: (collaborators) => api.updateScene({ collaborators }),
      onBack: () => void catchUp().catch(() => {}),
    });
    coediting.current = session;
    return () => {
      session.leave();
      coediting.current = null;
    };
  }, [api, pictures, canvas.id, canEdit, person]);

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

  const onChange = (
    elements: readonly ExcalidrawElement[],
    state: AppState,
    files: BinaryFiles,
  ) => {
    const drawn = canEdit && changes.read(elements, state, files);
    if (!drawn) return;
    known.current = addChanges(unsaved, drawn);
    coediting.current?.drawn(drawn.elements);
  };
  // The component tells of a letter only once it has drawn it: a page may close before.
  const readTyping = useEffectEvent(() => {
    if (api) onChange(api.getSceneElementsIncludingDeleted(), api.getAppState(), api.getFiles());
  });
  useEffect(() => {
    unsaved.readTyping = () => readTyping();
    return () => {
      unsaved.readTyping = () => {};
    };
  }, [unsaved]);

  return {
    api,
    setApi,
    pictures,
    initialData,
    onChange,
    onPointer: (pointer: Pointer) => coediting.current?.pointed(pointer),
  };
}

/** What somebody is writing in stays, whoever deletes it meanwhile. */
const withWritten = (elements: readonly ExcalidrawElement[], text: ExcalidrawElement) =>
  elements.map((one) =>
    one.isDeleted && (one.id === text.id || ('containerId' in text && one.id === text.containerId))
      ? newElementWith(one, { isDeleted: false })
      : one,
  );

/** Two wrote in one text, which has the words of both now and takes more room. */
function fitJoined(elements: readonly ExcalidrawElement[], known: Set<ExcalidrawElement>) {
  const containerOf = ({ containerId }: ExcalidrawTextElement) =>
    elements.find(({ id }) => id === containerId);
  return elements.map((one) =>
    one.type === 'text' && !known.has(one)
      ? newElementWith(one, fitText(one, containerOf(one)))
      : one,
  );
}
