/**
 * A ref for the selected item of a row that scrolls sideways. It keeps the item and its neighbours in view, also when a
 * phone is turned. The row must be positioned.
 */
export function centreInRow(item: HTMLElement | null) {
  const centre = () => {
    const row = item?.parentElement;
    if (!row || row.scrollWidth <= row.clientWidth) return;
    row.scrollTo({ left: item.offsetLeft - (row.clientWidth - item.offsetWidth) / 2, behavior: "smooth" });
  };
  centre();
  window.addEventListener("resize", centre);
  return () => window.removeEventListener("resize", centre);
}
