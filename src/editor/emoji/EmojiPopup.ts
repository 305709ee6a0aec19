import type { EditorView } from 'prosemirror-view';
import { getCssZoom } from '../../platform/detect';
import { boxOf, windowSize } from '../../ui/floating';
import { LAYERS } from '../../ui/layers';
import { openOverlay } from '../../ui/overlays';
import { posicionFlotante } from '../../ui/posicionFlotante';
import styles from './EmojiPopup.module.css';
import { insertEmoji, type OpenEmojiQuery } from './trigger';

const GAP = 6;

/** The row of emojis beside the word that is being typed. */
export class EmojiPopup {
  #box: HTMLElement | null = null;
  #offOverlays = () => {};
  #shown: OpenEmojiQuery | null = null;

  constructor(
    readonly view: EditorView,
    readonly onEscape: () => void,
  ) {}

  show(open: OpenEmojiQuery | null) {
    if (open === this.#shown) return;
    this.#shown = open;
    if (!open) {
      this.#offOverlays();
      this.#box?.remove();
      this.#box = null;
      return;
    }
    this.#box ??= this.#open();
    this.#box.replaceChildren(...open.items.map((emoji, index) => this.#button(emoji, index)));
    this.#place(this.#box, open.from);
  }

  #open(): HTMLElement {
    const box = document.createElement('div');
    box.dataset.qvEmojiPop = '';
    box.className = styles.popup ?? '';
    box.style.zIndex = String(LAYERS.emojiPicker);
    box.setAttribute('role', 'listbox');
    // The focus, and with it the cursor, stays in the text.
    box.addEventListener('mousedown', (event) => event.preventDefault());
    document.body.append(box);
    this.#offOverlays = openOverlay({
      inside: [{ current: box }, { current: this.view.dom }],
      press: 'pass',
      onClose: (how) => {
        if (how === 'escape') this.onEscape();
      },
    });
    return box;
  }

  #button(emoji: string, index: number): HTMLElement {
    const button = document.createElement('button');
    button.type = 'button';
    button.tabIndex = -1;
    button.textContent = emoji;
    button.setAttribute('role', 'option');
    button.setAttribute('aria-selected', String(index === this.#shown?.index));
    button.addEventListener('click', () => {
      if (this.#shown) insertEmoji(this.view, this.#shown, emoji);
    });
    return button;
  }

  #place(box: HTMLElement, from: number) {
    const zoom = getCssZoom();
    const line = this.view.coordsAtPos(from);
    const [top, bottom, left] = [line.top / zoom, line.bottom / zoom, line.left / zoom];
    const { width: ancho, height: alto } = boxOf(box);
    const page = windowSize();
    const place = posicionFlotante(
      { top, bottom, left, right: left },
      { ancho, alto },
      { ancho: page.width, alto: page.height },
      { separacion: GAP, margen: GAP },
    );
    box.style.top = `${place.top}px`;
    box.style.left = `${place.left}px`;
  }
}
