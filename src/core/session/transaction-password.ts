import { deviceStore } from "../platform/storage";
import { num } from "../read";
import { UserRole } from "../roles";
import { getSession } from "./session";

/** The login response says whether the transaction password is required first; never for a client. */
export const needsTransactionPassword = (): boolean =>
  getSession().role !== UserRole.client && num(deviceStore.get("tpassword")) === 1;
