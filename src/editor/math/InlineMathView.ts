import { messageOf } from '../../platform/messageOf';
import { sanitizeHtml } from '../../ui/sanitizeHtml';
import type { LineView } from '../schema/chips';
import styles from '../schema/chips.module.css';
import { loadTypesetter } from './typesetter';

/** A formula within a line. Until it is set, and where it can't be, its source stands there. */
export class InlineMathView implements LineView {
  readonly dom = document.createElement('span');

  constructor(code: string) {
    this.dom.contentEditable = 'false';
    this.dom.className = styles.formula ?? '';
    this.dom.textContent = `$${code}$`;
    this.dom.dataset.state = 'source';
    if (code.trim()) void this.set(code.trim());
  }

  private async set(code: string) {
    try {
      this.dom.innerHTML = sanitizeHtml((await loadTypesetter())(code, false), 'formula');
      this.dom.dataset.state = 'set';
    } catch (error) {
      this.dom.dataset.state = 'failed';
      this.dom.title = messageOf(error);
    }
  }
}
