import { useLayoutEffect, useRef, useState } from "react";
import { useNavigate } from "react-router";
import { LEVEL } from "@/core/accounts/levels";
import { useEntry } from "@/core/api/entry";
import { TextField } from "@/core/ui/fields/TextField";
import CreateAccount from "../CreateAccount";
import { NO_AUTOFILL } from "../CredentialFields";
import { AppBlock } from "./AppBlock";
import { adminFields, EMPTY_APP } from "./app";

const DELAY_BEFORE_APPS = 600;

/** The create form with the admin's server name and an optional white-label app. */
export default function CreateAdmin() {
  const navigate = useNavigate();
  const [server, setServer] = useState("");
  const shownServer = useRef(server);
  useLayoutEffect(() => {
    shownServer.current = server;
  }, [server]);
  const app = useEntry(EMPTY_APP);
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
        entry: app.value.enabled ? app : undefined,
        prepare: () => adminFields(server, app.value),
        onCreated({ brand }, isIdle) {
          // Whoever has begun the next admin stays.
          const isDone = () => isIdle() && app.isIdle() && shownServer.current === server;
          if (brand) setTimeout(() => isDone() && navigate("/AppBrands"), DELAY_BEFORE_APPS);
        },
      }}
    />
  );
}
