import { sendWindowEvent, type WindowEvents } from '../../backend/windowEvents';
import { traducir } from '../../i18n';
import { isPhone } from '../../platform/detect';
import styles from './chips.module.css';
import { iconMarkup, type LineIcon } from './icons';
import { REFERENCES, type ReferenceKind } from './references';
import { lookUpReference, onRefRegistry } from './refRegistry';

/**
 * What stands inside a line besides words. Drawn as plain elements: a text can hold hundreds, and each
 * must cost nothing while somebody types.
 */

/** A piece of a line as the editor framework takes it. */
export interface LineView {
  dom: HTMLElement;
  destroy?: () => void;
}

/** A reference to a document, recap or canvas. It follows the item's name, and tells when it is gone. */
export class RefChip implements LineView {
  readonly dom = chipElement();
  readonly destroy: () => void;

  constructor(
    private readonly kind: ReferenceKind,
    private readonly id: string,
    private readonly title: string,
  ) {
    const { colour, words } = REFERENCES[kind];
    this.dom.style.setProperty('--chip', colour);
    this.dom.style.setProperty('--words-light', words.light);
    this.dom.style.setProperty('--words-dark', words.dark);
    this.draw();
    this.destroy = onRefRegistry(() => this.draw());
  }

  /** That of the text. */
  private workspaceId = () =>
    this.dom.closest<HTMLElement>('[data-workspace]')?.dataset.workspace || undefined;

  private draw() {
    const { kind, id, title, dom } = this;
    const { label, open } = REFERENCES[kind];
    const { name, isDeleted: isMissing } = lookUpReference(kind, id, this.workspaceId());
    const isDeleted = isMissing && dom.isConnected;
    // Only in its text it can be told whose it is.
    if (isMissing && !isDeleted) requestAnimationFrame(() => dom.isConnected && this.draw());
    const text = name || title || label();
    dom.classList.toggle(styles.deleted ?? '', isDeleted);
    fill(dom, isDeleted ? 'deleted' : kind, text, !isDeleted);
    dom.title = isDeleted ? traducir('Elemento eliminado') : text;
    onOpen(dom, { kind, id, title: text }, isDeleted || !id ? null : () => open(id));
  }
}

export interface StoredFile {
  fileId: string;
  url: string;
  name: string;
  mime: string;
}

export class FileChip implements LineView {
  readonly dom = chipElement(styles.file);

  constructor(file: StoredFile) {
    const name = file.name || traducir('Archivo');
    fill(this.dom, 'file', name, true);
    this.dom.title = name;
    const open = () => sendWindowEvent('qv:open-file', file);
    const item = { kind: 'file', id: file.fileId, title: name };
    onOpen(this.dom, item, file.fileId || file.url ? open : null);
  }
}

function chipElement(extra?: string) {
  const element = document.createElement('span');
  element.className = [styles.chip, extra].filter(Boolean).join(' ');
  element.contentEditable = 'false';
  return element;
}

function fill(element: HTMLElement, icon: LineIcon, text: string, opens: boolean) {
  const label = document.createElement('span');
  label.className = styles.label ?? '';
  label.textContent = text;
  element.innerHTML = iconMarkup(icon) + (opens ? iconMarkup('open') : '');
  element.firstElementChild?.after(label);
}

/** Keeps the click from the text around, also where there is nothing to open. */
function onOpen(
  element: HTMLElement,
  item: WindowEvents['qv:mobile-open-item'],
  open: (() => void) | null,
) {
  element.onclick = (event) => {
    event.preventDefault();
    event.stopPropagation();
    if (!open) return;
    if (item.id && isPhone()) sendWindowEvent('qv:mobile-open-item', item);
    open();
  };
}
