/** Something that lives outside of React, and what the interface shows of it (`useSyncExternalStore`). */
export abstract class Viewed<View extends object> {
  private readonly viewers = new Set<() => void>();

  constructor(protected view: View) {}

  readonly subscribe = (draw: () => void) => {
    this.viewers.add(draw);
    return () => this.viewers.delete(draw);
  };
  readonly getView = () => this.view;

  protected show(change: Partial<View>) {
    this.view = { ...this.view, ...change };
    for (const draw of this.viewers) draw();
  }
}
