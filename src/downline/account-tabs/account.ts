/** The account that a workspace tab shows. */
export interface TabAccount {
  user_id: string;
  username: string;
  name: string;
  /** The account's role, not the viewer's. It decides the level columns. */
  type: number;
}
