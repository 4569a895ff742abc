import { useEffect, useState } from "react";
import { useNavigate } from "react-router";
import { LEVEL } from "@/core/accounts/levels";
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
  const [app, setApp] = useState(EMPTY_APP);
  const [isRegistered, setRegistered] = useState(false);
  useEffect(() => {
    if (!isRegistered) return;
    const timer = setTimeout(() => navigate("/AppBrands"), DELAY_BEFORE_APPS);
    return () => clearTimeout(timer);
  }, [isRegistered, navigate]);

  return (
    <CreateAccount
      level={LEVEL.admin}
      extension={{
        fields: (busy) => (
          <TextField
            {...NO_AUTOFILL}
            required
            name="server"
            label="Server"
            placeholder="Enter server (e.g., SVR1)"
            value={server}
            onChange={setServer}
            disabled={busy}
          />
        ),
        aside: (busy) => (
          <AppBlock
            app={app}
            server={server}
            disabled={busy}
            onChange={(changes) => setApp((before) => ({ ...before, ...changes }))}
          />
        ),
        prepare: () => adminFields(server, app),
        onCreated({ brand }) {
          if (app.enabled) setApp(EMPTY_APP);
          setRegistered(Boolean(brand));
        },
      }}
    />
  );
}
