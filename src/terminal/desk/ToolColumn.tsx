import {
  AlignJustify,
  Crosshair,
  Eye,
  EyeOff,
  Layers,
  ListOrdered,
  Lock,
  LockOpen,
  PencilRuler,
  ReceiptText,
  Slash,
  Trash2,
} from "lucide-react";
import { useState } from "react";
import { ToolButton } from "@/chart";
import { DropdownMenu } from "@/core/overlay/DropdownMenu";
import { Popover } from "@/core/overlay/Popover";
import { DESK_LINE_TOOLS, toolLabel } from "./tools";
import type { Desk } from "./useDesk";
import { DeskMenuItem } from "./widgets";

function ObjectsList({ desk: { objects, chart } }: { desk: Desk }) {
  const [isOpen, setOpen] = useState(false);
  const remove = (id: number | "all") => chart.props.ref.current?.deleteObject(id);
  const removeAll = () => {
    remove("all");
    setOpen(false);
  };
  return (
    <Popover
      open={isOpen}
      onChange={setOpen}
      label="Objects list"
      className="min-w-56 py-1 text-dense"
      trigger={
        <ToolButton title="Objects list">
          <Layers />
        </ToolButton>
      }
    >
      {objects.map(({ id, type, a }, index) => (
        <div key={id} className="flex items-center justify-between gap-3 pr-1 pl-3">
          {index + 1}. {toolLabel(type)} {a.p}
          <ToolButton title={`Delete object ${index + 1}`} onClick={() => remove(id)}>
            <Trash2 />
          </ToolButton>
        </div>
      ))}
      {objects.length > 0 ? (
        <button
          type="button"
          onClick={removeAll}
          className="mt-1 border-line border-t px-3 py-2 text-left text-sell hover:bg-hover"
        >
          Delete all
        </button>
      ) : (
        <p className="px-3 py-2 text-muted">No objects on this chart</p>
      )}
    </Popover>
  );
}

export function ToolColumn({ desk }: { desk: Desk }) {
  const { chart, showsObjects, isLocked } = desk;
  const { tool, crosshair } = chart.props;
  const toggleCrosshair = () => {
    chart.clearTool();
    chart.toggleCrosshair();
  };
  return (
    <div className="flex shrink-0 flex-col gap-0.5 border-line border-r bg-(--head) p-1">
      <ToolButton title="Crosshair" isOn={crosshair && !tool} onClick={toggleCrosshair}>
        <Crosshair />
      </ToolButton>
      <ToolButton
        title={toolLabel("trend")}
        isOn={tool === "trend"}
        onClick={() => chart.toggleTool("trend")}
      >
        <Slash />
      </ToolButton>
      <DropdownMenu
        trigger={
          <ToolButton title="Lines" isOn={tool !== undefined && tool !== "trend" && tool !== "fib"}>
            <PencilRuler />
          </ToolButton>
        }
      >
        {DESK_LINE_TOOLS.map(([key, label]) => (
          <DeskMenuItem key={key} label={label} isOn={tool === key} onSelect={() => chart.toggleTool(key)} />
        ))}
      </DropdownMenu>
      <ToolButton title={toolLabel("fib")} isOn={tool === "fib"} onClick={() => chart.toggleTool("fib")}>
        <AlignJustify />
      </ToolButton>
      <ToolButton
        title={showsObjects ? "Hide objects" : "Show objects"}
        isOn={!showsObjects}
        onClick={desk.toggleObjects}
      >
        {showsObjects ? <Eye /> : <EyeOff />}
      </ToolButton>
      <ToolButton
        title={isLocked ? "Unlock objects" : "Lock objects"}
        isOn={isLocked}
        onClick={desk.toggleLock}
      >
        {isLocked ? <Lock /> : <LockOpen />}
      </ToolButton>
      <ObjectsList desk={desk} />
      <hr className="my-1 border-line" />
      <ToolButton title="Order panel" isOn={desk.side === "order"} onClick={() => desk.toggleSide("order")}>
        <ReceiptText />
      </ToolButton>
      <ToolButton title="Depth of Market" isOn={desk.side === "dom"} onClick={() => desk.toggleSide("dom")}>
        <ListOrdered />
      </ToolButton>
    </div>
  );
}
