const userOf = (row: unknown) => (row as { user_id: number }).user_id;

/** A `Map` that can also list the rows of one account without scanning all of them. */
export class Table<K, T> extends Map<K, T> {
  /** Built on first use, so tables whose rows have no `user_id` never pay for it. */
  private byUser: Map<number, Map<K, T>> | undefined;

  /** The rows whose `user_id` is this account's, in the order they were added. */
  of(account: { id: number }): T[] {
    if (!this.byUser) {
      this.byUser = new Map();
      for (const [key, row] of this) this.index(key, row);
    }
    return [...(this.byUser.get(account.id)?.values() ?? [])];
  }

  override set(key: K, row: T): this {
    this.index(key, row);
    return super.set(key, row);
  }

  override delete(key: K): boolean {
    if (this.has(key)) this.byUser?.get(userOf(this.get(key)))?.delete(key);
    return super.delete(key);
  }

  override clear(): void {
    this.byUser = undefined;
    super.clear();
  }

  private index(key: K, row: T): void {
    if (!this.byUser) return;
    const rows = this.byUser.get(userOf(row)) ?? new Map<K, T>();
    this.byUser.set(userOf(row), rows.set(key, row));
  }
}
