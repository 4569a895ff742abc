/** A placeholder page that reserves the route for account deletion. */
export default function DeleteAccount() {
  return <p>Delete</p>;
}
