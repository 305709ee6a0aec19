/** Marks the root element while scroll bars take room, as they do for people who use a mouse. */
export function installScrollBarProbe(): void {
  if (!document.body) return;
  let frame = 0;
  const probeSoon = () => {
    cancelAnimationFrame(frame);
    frame = requestAnimationFrame(probeScrollBars);
  };
  probeScrollBars();
  window.addEventListener('focus', probeSoon);
  window.addEventListener('resize', probeSoon);
}

export function probeScrollBars(): void {
  const probe = document.createElement('div');
  probe.className = 'qv-sonda-scroll';
  probe.style.cssText =
    'position:absolute;top:-9999px;width:100px;height:100px;overflow:scroll;visibility:hidden';
  document.body.append(probe);
  const taken = probe.offsetWidth - probe.clientWidth;
  probe.remove();
  document.documentElement.toggleAttribute('data-barras-clasicas', taken > 0);
}
