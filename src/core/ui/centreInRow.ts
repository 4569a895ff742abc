/** A ref for the selected item of a row that scrolls sideways: brings it and its neighbours into view. The row must be positioned. */
export function centreInRow(item: HTMLElement | null): void {
  const row = item?.parentElement;
  if (!row || row.scrollWidth <= row.clientWidth) return;
  row.scrollTo({ left: item.offsetLeft - (row.clientWidth - item.offsetWidth) / 2, behavior: "smooth" });
}
