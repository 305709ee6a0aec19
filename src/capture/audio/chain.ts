/** Audio nodes one after the other. One that fails is taken out, and its neighbours are joined. */
export class Chain {
  private readonly nodes: AudioNode[] = [];

  /** What can't be made is left out. */
  add(...nodes: (AudioNode | null)[]): this {
    for (const node of nodes) {
      if (!node) continue;
      this.nodes.at(-1)?.connect(node);
      this.nodes.push(node);
    }
    return this;
  }

  bypass(failed: AudioNode): void {
    const at = this.nodes.indexOf(failed);
    const [before, after] = [this.nodes[at - 1], this.nodes[at + 1]];
    if (at < 0) return;
    this.nodes.splice(at, 1);
    before?.disconnect(failed);
    failed.disconnect();
    if (after) before?.connect(after);
  }
}
