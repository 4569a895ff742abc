/** Holds its address until accounts can be deleted here. */
export default function DeleteAccount() {
  return <p>Delete</p>;
}
