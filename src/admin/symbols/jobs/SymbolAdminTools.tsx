/*
 * Shows administrators a toolbar with a button for each job that their server offers. A click
 * stores the job, which mounts the dialog for it, and closing clears it again. The segment and the
 * reload callback pass through to the dialog untouched.
 */
import { useState } from "react";
import { UserRole } from "@/core/roles";
import type { Segment } from "@/core/segments";
import { useMayAct, useSession } from "@/core/session/session";
import { Button } from "@/core/ui/controls/Button";
import { Toolbar } from "@/core/ui/page/Page";
import { TONE_TEXT } from "@/core/ui/tones";
import { JobDialog } from "./JobDialog";
import { type AdminJob, jobsOn } from "./jobs";

interface SymbolAdminToolsProps {
  segment: Segment | undefined;
  onDone: () => void;
}

/** The bar from which an Admin starts the backend's jobs. Other logins see nothing. */
export function SymbolAdminTools(props: SymbolAdminToolsProps) {
  // The check sits in a component of its own, so that the hooks of Jobs run only for an admin.
  const isAdmin = useMayAct([UserRole.admin]);
  return isAdmin && <Jobs {...props} />;
}

function Jobs({ segment, onDone }: SymbolAdminToolsProps) {
  const server = useSession((session) => session.server);
  // One value serves as both the open flag and the choice, so at most one dialog is open. Clearing
  // it unmounts the dialog and discards the typed password.
  const [openJob, setOpenJob] = useState<AdminJob>();
  return (
    <Toolbar>
      <div className="min-w-0 flex-1 basis-72">
        <h2 className="font-semibold text-sm">Symbol Management</h2>
        <p className="text-muted text-xs">
          Configure margin parameters, synchronize rates, run square-offs, and update ledger balances.
        </p>
      </div>
      <div className="flex flex-wrap gap-2">
        {jobsOn(server).map((job) => (
          <Button
            key={job.label}
            size="small"
            className="max-[359px]:px-2 max-[359px]:text-xs dark:bg-transparent!"
            title={job.hint}
            onClick={() => setOpenJob(job)}
          >
            <span className={`flex items-center gap-2 ${TONE_TEXT[job.tone]}`}>
              <job.Icon aria-hidden="true" className="size-4 max-sm:hidden" />
              {job.label}
            </span>
          </Button>
        ))}
      </div>
      {openJob && (
        <JobDialog job={openJob} segment={segment} onDone={onDone} onClose={() => setOpenJob(undefined)} />
      )}
    </Toolbar>
  );
}
