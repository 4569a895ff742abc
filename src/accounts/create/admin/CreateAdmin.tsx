/*
 * Extends the shared create form with a server field, the app block and a check before sending.
 * Server and app state live here because both feed `adminFields`, which gives either the extra
 * request fields or a problem. After a success that names a brand, the viewer is taken to the list
 * of apps.
 */
import { useLayoutEffect, useRef, useState } from "react";
import { useNavigate } from "react-router";
import { LEVEL } from "@/core/accounts/levels";
import { useEntry } from "@/core/api/entry";
import { TextField } from "@/core/ui/fields/TextField";
import CreateAccount from "../CreateAccount";
import { NO_AUTOFILL } from "../CredentialFields";
import { AppBlock } from "./AppBlock";
import { type AppBlockState, adminFields, EMPTY_APP } from "./app";

/**
 * In milliseconds.
 */
const DELAY_BEFORE_APPS = 600;

/** An app that was not made waits for the next admin. */
const afterApp = (app: AppBlockState) => (app.enabled ? EMPTY_APP : app);

/** The create form with the admin's server name and an optional white-label app. */
export default function CreateAdmin() {
  const navigate = useNavigate();
  const [server, setServer] = useState("");
  // The delayed check below runs in an older closure, where `server` keeps its old value. The ref
  // lets it read what the field holds by then.
  const shownServer = useRef(server);
  useLayoutEffect(() => {
    shownServer.current = server;
  }, [server]);
  const app = useEntry(EMPTY_APP, "", undefined, afterApp);
  return (
    <CreateAccount
      level={LEVEL.admin}
      extension={{
        fields: (
          <TextField
            {...NO_AUTOFILL}
            required
            name="server"
            label="Server"
            placeholder="Enter server (e.g., SVR1)"
            value={server}
            onChange={setServer}
          />
        ),
        aside: (
          <AppBlock
            app={app.value}
            server={server}
            onChange={(changes) => app.set((before) => ({ ...before, ...changes }))}
          />
        ),
        entry: app,
        prepare: () => adminFields(server, app.value),
        onCreated({ brand }, isIdle) {
          // Whoever has begun the next admin stays.
          const isDone = () => isIdle() && app.isIdle() && shownServer.current === server;
          // Idleness is tested when the timer fires, not when it is set: changing "SVR1" to "SVR2"
          // within the 600 ms cancels the move.
          if (brand) setTimeout(() => isDone() && navigate("/AppBrands"), DELAY_BEFORE_APPS);
        },
      }}
    />
  );
}
