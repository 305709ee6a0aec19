import { createContext, useContext } from 'react';
import { inside } from '../contexts';
import type { WeekPlanner } from './session/useWeekPlanner';

export const PlannerContext = createContext<WeekPlanner | null>(null);

export const usePlanner = () => inside(useContext(PlannerContext));
