/*
 * Holds a boolean that each dispatch flips, starting from `isOn`.
 */
import { useReducer } from "react";

export const useSwitch = (isOn: boolean) => useReducer((wasOn) => !wasOn, isOn);
