import type { ReactNode, SyntheticEvent } from "react";
import { logOut } from "@/core/session/logout";
import { Button } from "@/core/ui/controls/Button";

interface GateCardProps {
  title: string;
  text: ReactNode;
  children: ReactNode;
  onSubmit: () => void;
}

/** Replaces the application until a password unlocks it. */
export function GateCard({ title, text, children, onSubmit }: GateCardProps) {
  const submit = (event: SyntheticEvent) => {
    event.preventDefault();
    onSubmit();
  };
  return (
    <main className="flex h-full overflow-y-auto bg-page px-4 pt-[max(1rem,env(safe-area-inset-top))] pb-[max(1rem,env(safe-area-inset-bottom))]">
      <form
        noValidate
        onSubmit={submit}
        className="m-auto grid w-full max-w-md gap-4 rounded-2xl border border-line bg-card p-6 shadow-card"
      >
        <header>
          <h1 className="font-semibold text-lg">{title}</h1>
          <p className="mt-1 text-muted text-sm">{text}</p>
        </header>
        {children}
        <Button variant="quiet" className="justify-self-center" onClick={logOut}>
          Log out
        </Button>
      </form>
    </main>
  );
}
