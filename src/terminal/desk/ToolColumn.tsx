/*
 * Draws the desk's vertical strip of chart tools and side panel buttons. It holds no chart state
 * of its own: what is lit is read from chart.props and sidePanel.shown, and a click calls a method
 * of one of the two. Deletion takes another path, through the chart's ref, and the objects list
 * follows once the chart reports its objects again.
 */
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
import type { DeskChart } from "./useDeskChart";
import type { SidePanelState } from "./useSidePanel";
import { DeskMenuItem } from "./widgets";

/**
 * The number shown is the place in the list, while deletion goes by id: of three objects, deleting
 * number 2 leaves the former number 3 shown as 2.
 */
function ObjectsList({ chart: { objects, props } }: { chart: DeskChart }) {
  const [isOpen, setOpen] = useState(false);
  // Does nothing while no chart is attached to the ref.
  const remove = (id: number | "all") => props.ref.current?.deleteObject(id);
  // Closes the popover as well, while deleting a single object leaves it open for the next.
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

/**
 * Trend and fib have buttons of their own, so the Lines button is lit for the other tools: hline
 * lights it, but trend, though it is also in that menu, lights the trend button. The objects
 * button is lit while objects are hidden, and the lock button while they are locked.
 */
export function ToolColumn({ chart, sidePanel }: { chart: DeskChart; sidePanel: SidePanelState }) {
  const { tool, crosshair, showObjects, locked } = chart.props;
  // The crosshair button is lit only while no tool is chosen, so a click also puts the current
  // drawing tool away.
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
        title={showObjects ? "Hide objects" : "Show objects"}
        isOn={!showObjects}
        onClick={chart.toggleObjects}
      >
        {showObjects ? <Eye /> : <EyeOff />}
      </ToolButton>
      <ToolButton title={locked ? "Unlock objects" : "Lock objects"} isOn={locked} onClick={chart.toggleLock}>
        {locked ? <Lock /> : <LockOpen />}
      </ToolButton>
      <ObjectsList chart={chart} />
      <hr className="my-1 border-line" />
      <ToolButton
        title="Order panel"
        isOn={sidePanel.shown === "order"}
        onClick={() => sidePanel.toggle("order")}
      >
        <ReceiptText />
      </ToolButton>
      <ToolButton
        title="Depth of Market"
        isOn={sidePanel.shown === "dom"}
        onClick={() => sidePanel.toggle("dom")}
      >
        <ListOrdered />
      </ToolButton>
    </div>
  );
}
