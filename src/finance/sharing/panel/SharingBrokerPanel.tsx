/*
 * Manages the sharing brokers of one account: it loads the division, shows it as a bar and a list,
 * and opens dialogs to add, edit or remove a broker. `Brokers` holds which dialog is open, while
 * the list only reports clicks upwards. Changes don't touch the division on screen; they ask for
 * `sharing_broker_list` to be reloaded, and the new answer comes down again as props. A lock per
 * username links the form, the removal and the buttons of a row.
 */
import { Pencil, Plus, Trash2, TriangleAlert } from "lucide-react";
import { useState } from "react";
import { explain } from "@/core/api/request";
import { submit, useSubmit } from "@/core/api/submit";
import { useLoad } from "@/core/api/useLoad";
import { ConfirmDialog } from "@/core/overlay/ConfirmDialog";
import { toast } from "@/core/toast";
import { Button } from "@/core/ui/controls/Button";
import { IconButton } from "@/core/ui/controls/IconButton";
import { Card } from "@/core/ui/display/Card";
import { PageBody } from "@/core/ui/page/Page";
import { EmptyState } from "@/core/ui/states/EmptyState";
import { Loading } from "@/core/ui/states/Loading";
import type { SharingBroker } from "../sharing-broker";
import { changeOf, lockOf, removeSharingBroker } from "./actions";
import { brokerColor, type Division, readDivision } from "./division";
import { ShareBar } from "./ShareBar";
import { SharingBrokerForm } from "./SharingBrokerForm";

/** The workspace tab of an account's sharing brokers. */
export default function SharingBrokerPanel({ user_id: ownerId }: { user_id: string }) {
  const { data, failure } = useLoad("sharing_broker_list", { owner_id: ownerId }, { read: readDivision });
  // Checked before `data`, so a failure takes the place of the whole panel, including any open
  // dialog.
  if (failure)
    return (
      <div role="alert">
        <EmptyState icon={<TriangleAlert />} title={explain(failure, { refused: "Could not load" })} />
      </div>
    );
  // The key drops an open form or confirmation with its owner.
  return data ? <Brokers key={ownerId} ownerId={ownerId} division={data} /> : <Loading />;
}

function Brokers({ ownerId, division }: { ownerId: string; division: Division }) {
  const { owner, brokers, max, canEdit } = division;
  // Has three states: undefined is closed, an empty object adds a broker, and one with `edited`
  // changes that broker. Testing `form.edited` alone couldn't tell adding from closed.
  const [form, setForm] = useState<{ edited?: SharingBroker }>();
  // The broker whose removal waits for confirmation. Setting it deletes nothing yet.
  const [removed, setRemoved] = useState<SharingBroker>();
  // The button stays enabled at the limit so that a click can explain why: with 5 of 5 in use it
  // shows the message and opens no form.
  const add = () => (brokers.length < max ? setForm({}) : toast.error(`At most ${max} sharing brokers.`));
  return (
    <PageBody className="mx-auto max-h-full w-full max-w-3xl auto-rows-max overflow-y-auto">
      <header className="flex items-start justify-between gap-3">
        <div className="min-w-0">
          <h2 className="font-semibold text-md">
            Sharing brokers{" "}
            <span className="font-normal text-muted text-xs">
              · {brokers.length} of {max}
            </span>
          </h2>
          <p className="wrap-anywhere text-muted text-xs">
            They get their % of the P/L of everything under {owner.username}, paid first from its{" "}
            {owner.sharing}%. They can log in and see only their own share.
          </p>
        </div>
        {canEdit && (
          <Button variant="primary" icon={<Plus className="size-4" />} onClick={add}>
            Add
          </Button>
        )}
      </header>
      <ShareBar division={division} />
      <BrokerList division={division} onEdit={(edited) => setForm({ edited })} onRemove={setRemoved} />
      {!canEdit && <p className="text-muted text-xs">Your upline sets your sharing brokers.</p>}
      {form && (
        <SharingBrokerForm
          ownerId={ownerId}
          division={division}
          edited={form.edited}
          onClose={() => setForm(undefined)}
        />
      )}
      {removed && <Removal division={division} broker={removed} onClose={() => setRemoved(undefined)} />}
    </PageBody>
  );
}

interface BrokerListProps {
  division: Division;
  onEdit: (broker: SharingBroker) => void;
  /**
   * Asks for the confirmation only; the request is sent by `Removal`.
   */
  onRemove: (broker: SharingBroker) => void;
}

/**
 * A dot gets its colour from the position in the list, just as the segments of `ShareBar` do. Both
 * must therefore keep the order of `division.brokers`; sorting or filtering only here would pair
 * brokers with the wrong segments. The palette has five colours, so the sixth broker has the first
 * one's again.
 */
function BrokerList({ division: { brokers, canEdit }, onEdit, onRemove }: BrokerListProps) {
  // The invitation to add one is for those who can edit; others see just the first sentence.
  if (brokers.length === 0)
    return (
      <Card className="text-center text-muted text-sm">
        No sharing brokers yet.{canEdit && " Add one to give them a part of this account's sharing."}
      </Card>
    );
  return (
    <Card flush>
      <ul className="divide-y divide-line">
        {brokers.map((broker, index) => (
          <li key={broker.id} className="flex items-center gap-3 px-4 py-2.5 text-sm">
            <span className="size-2.5 shrink-0 rounded-full" style={{ background: brokerColor(index) }} />
            <div className="min-w-0 flex-1">
              <p className="truncate font-semibold">{broker.name}</p>
              <p className="wrap-anywhere text-muted text-xs">
                Login: {broker.username} · {broker.lastLogin ? "last login " : "not logged in yet"}
                <span className="whitespace-nowrap">{broker.lastLogin}</span>
              </p>
            </div>
            <span className="font-semibold tabular-nums">{broker.percent}%</span>
            {canEdit && <Actions broker={broker} onEdit={onEdit} onRemove={onRemove} />}
          </li>
        ))}
      </ul>
    </Card>
  );
}

/**
 * Takes the two callbacks from the list's props, so a change to their signatures reaches the
 * buttons too. The division is left out because a row needs only its own broker.
 */
interface ActionsProps extends Omit<BrokerListProps, "division"> {
  broker: SharingBroker;
}

/** Not available while a change of the same broker is being sent. */
function Actions({ broker, onEdit, onRemove }: ActionsProps) {
  // Only the busy flag is used. It belongs to the lock, not to this component, so a save from the
  // form or a confirmed removal of this username disables both buttons.
  const [, isSending] = useSubmit(lockOf(broker.username));
  return (
    <span className="-mr-2 flex">
      <IconButton label={`Edit ${broker.name}`} disabled={isSending} onClick={() => onEdit(broker)}>
        <Pencil />
      </IconButton>
      <IconButton label={`Remove ${broker.name}`} disabled={isSending} onClick={() => onRemove(broker)}>
        <Trash2 className="text-sell" />
      </IconButton>
    </span>
  );
}

interface RemovalProps {
  division: Division;
  broker: SharingBroker;
  onClose: () => void;
}

/**
 * Confirms and sends a removal. `removeSharingBroker` checks the right to edit against the
 * division passed in here, whereas a save loads a new one first.
 */
function Removal({ division, broker, onClose }: RemovalProps) {
  const remove = () => {
    // Closing first unmounts this component while the request is still to come. That is why the
    // plain `submit` is used instead of the hook: the sending and its messages don't depend on a
    // mounted dialog.
    onClose();
    // The promise is dropped on purpose, as nothing here waits for the outcome. Until it is known,
    // the lock keeps the row's buttons disabled, and the reload then fetches the list with its
    // totals.
    void submit(lockOf(broker.username), () => removeSharingBroker(division, broker.id), {
      ...changeOf(`Remove the sharing broker ${broker.username}`, division),
      done: "Removed",
      refused: "Could not remove",
      reload: ["sharing_broker_list"],
    });
  };
  // The percentage and owner in the message come from the props as last loaded.
  return (
    <ConfirmDialog
      isOpen
      sheetOnPhones
      title={`Remove ${broker.name}?`}
      message={`Their login is deleted and their ${broker.percent}% goes back to ${division.owner.username}. Past reports are worked out again without them.`}
      confirmText="Remove"
      onClose={onClose}
      onConfirm={remove}
    />
  );
}
