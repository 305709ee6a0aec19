/** Whole areas of the workspace that the server can switch off. */
export const TODO_ENCENDIDO = {
  showPulse: true,
  showPulseMomentum: true,
  showPulseAtlas: true,
  showMemory: true,
  showMemoryRecaps: true,
  showMemoryClass: true,
  showTasks: true,
  showTasksWorkingLog: true,
};

export type Flags = typeof TODO_ENCENDIDO;
