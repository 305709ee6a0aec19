import { createSignal } from './signal';

/** Something that lives outside of React, and what the interface shows of it (`useSyncExternalStore`). */
export abstract class Viewed<View extends object> {
  private readonly changed = createSignal();
  readonly subscribe = this.changed.listen;

  constructor(protected view: View) {}

  readonly getView = () => this.view;

  protected show(change: Partial<View>) {
    this.view = { ...this.view, ...change };
    this.changed.tell();
  }
}
