import { messageOf } from '../../platform/messageOf';
import { pictureFileAt } from '../../platform/pictureFileAt';
import type { EditorParts } from '../area/useEditor';
import type { RichEditor } from '../schema';
import { flattenToTextBlocks } from '../stored/flatten';
import { insertAfter } from './insertBlocks';
import {
  chipLine,
  droppedReference,
  imageBlock,
  isImageUpload,
  REF_DRAG_TYPES,
} from './references';

const FILES = 'Files';
const LINK = 'text/uri-list';
/** What the framework puts into the drags of its own texts. */
const OWN_TEXT = 'blocknote/html';

const REPEATED_MS = 1_500;

/** What a note doesn't hold. */
const RICH_HTML = /<(?:table|img|video|audio|hr|pre|code|iframe|figure|svg)\b/i;

const hasType = (transfer: DataTransfer, ...types: string[]) =>
  types.some((type) => transfer.types.includes(type));

const carriesFiles = (transfer: DataTransfer) =>
  transfer.files.length > 0 || hasType(transfer, FILES, LINK, 'application/qv-file');

/** What is dropped into a text. Whatever these rules leave alone goes on to the framework. */
export class Drops {
  private last = { signature: '', time: 0 };
  private lastTransfer: DataTransfer | null = null;

  private readonly editor: RichEditor;

  constructor(
    private readonly parts: EditorParts,
    private readonly simple: boolean,
  ) {
    this.editor = parts.editor;
  }

  readonly onDragOver = (event: DragEvent) => {
    const { dataTransfer: transfer } = event;
    if (!transfer || this.isOwnDrag(transfer)) return;
    const isForbidden = this.simple || !this.editor.isEditable;
    const isOurs = hasType(transfer, ...REF_DRAG_TYPES, FILES, LINK);
    if (isForbidden ? !carriesFiles(transfer) : !isOurs) return;
    event.preventDefault();
    transfer.dropEffect = isForbidden ? 'none' : 'copy';
    if (isForbidden) event.stopPropagation();
  };

  readonly onDrop = (event: DragEvent) => {
    const { dataTransfer: transfer } = event;
    if (!transfer || this.isOwnDrag(transfer)) return;
    // What lands beside the lines comes twice: the framework hands it on to the nearest one.
    const isRepeated = transfer === this.lastTransfer;
    this.lastTransfer = transfer;
    if (isRepeated) return take(event);
    if (!this.editor.isEditable) {
      // The browser would open a file in place of the page.
      if (carriesFiles(transfer)) take(event);
      return;
    }
    const isTaken = this.simple ? this.dropOnNote(event, transfer) : this.drop(event, transfer);
    if (!isTaken) return;
    take(event);
    // The framework doesn't hear of the drop, and would go on showing where it is about to land.
    this.editor.prosemirrorView.dom.dispatchEvent(new Event('dragleave'));
  };

  private isOwnDrag(transfer: DataTransfer) {
    return Boolean(this.editor.prosemirrorView.dragging) || hasType(transfer, OWN_TEXT);
  }

  private drop(event: DragEvent, transfer: DataTransfer): boolean {
    const target = this.blockUnder(event);
    if (hasType(transfer, ...REF_DRAG_TYPES)) {
      const reference = droppedReference(transfer);
      if (reference) insertAfter(this.editor, target, [reference]);
      return true;
    }
    const files = [...transfer.files];
    if (files.length > 0) {
      if (!this.isRepeated(files)) {
        this.dropFiles(files, target).catch((error) => console.error('[fileDrop]', error));
      }
      return true;
    }
    const link = transfer.getData(LINK);
    if (
      !/^https?:/i.test(link) ||
      transfer.types.some((type) => type.startsWith('application/x-'))
    ) {
      return false;
    }
    void this.dropLink(link.split('\n')[0] ?? '', target);
    return true;
  }

  /** One after another, so that they stand in the order in which they were dropped. */
  private async dropFiles(files: readonly File[], target: string | null) {
    const { uploads, changeLate } = this.parts;
    let after = target;
    for (const { file, send } of uploads.announce(files)) {
      const sent = await send().catch(() => null);
      if (!sent) continue;
      const { name, type: mime } = file;
      const block = isImageUpload(mime, name)
        ? imageBlock({ url: sent.url, name })
        : chipLine({ fileId: String(sent.record?.id ?? ''), url: sent.url, name, mime });
      after = (await changeLate((text) => insertAfter(text, after, [block]))) ?? null;
    }
  }

  /** An image that was dragged from another page. */
  private async dropLink(address: string, target: string | null) {
    try {
      await this.dropFiles([await pictureFileAt(address)], target);
    } catch {
      // Other sites rarely let themselves be read.
    }
  }

  /** Some hosts deliver one drop twice. */
  private isRepeated(files: readonly File[]): boolean {
    const signature = files
      .map(({ name, size, lastModified }) => `${name}:${size}:${lastModified}`)
      .join('|');
    const before = this.last;
    this.last = { signature, time: Date.now() };
    return before.signature === signature && this.last.time - before.time < REPEATED_MS;
  }

  private dropOnNote(event: DragEvent, transfer: DataTransfer): boolean {
    if (carriesFiles(transfer)) return true;
    const html = transfer.getData('text/html');
    if (!RICH_HTML.test(html)) return false;
    try {
      const lines = flattenToTextBlocks(this.editor.tryParseHTMLToBlocks(html));
      if (lines.length > 0) insertAfter(this.editor, this.blockUnder(event), lines);
    } catch (error) {
      console.error('[dropSimple]', messageOf(error));
    }
    return true;
  }

  private blockUnder({ clientX: left, clientY: top }: DragEvent): string | null {
    const { prosemirrorView: view } = this.editor;
    const place = view.posAtCoords({ left, top });
    if (!place) return null;
    const { node } = view.domAtPos(place.pos);
    const element = node instanceof Element ? node : node.parentElement;
    return element?.closest<HTMLElement>('[data-id]')?.dataset.id ?? null;
  }
}

function take(event: Event) {
  event.preventDefault();
  event.stopPropagation();
}
