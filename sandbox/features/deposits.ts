/*
 * Takes deposit requests with a proof of payment and lets staff decide on them. A request is filed
 * once its amount, reference, bank and picture have passed their checks, and filing it moves no
 * money. The later decision closes the request and, if it is an approval, posts the amount to the
 * account's wallet in the journal. Listings join each request with the details of its bank at the
 * time of reading.
 */
import type { FundFields } from "../../src/core/api/records.ts";
import { num } from "../../src/core/read.ts";
import { ADMIN_TO_MASTER, hasRole } from "../accounts/levels.ts";
import type { Feature } from "../feature.ts";
import {
  APPROVED,
  banksFor,
  banksOf,
  closeRequest,
  fileRequest,
  listRequests,
  REJECTED,
  readDecision,
  requestsOf,
  sumOf,
} from "../finance/wallet.ts";
import { requireTransactionPassword } from "../security/transaction-password.ts";
import { Refused, success } from "../server/answers.ts";
import { requiredText } from "../server/validation.ts";
import { toCents } from "../trading/money.ts";

const MAX_IMAGE_BYTES = 5_242_880;
const MIN_AMOUNT = 500;

/** The payment proof as a data URL. Anything but an image is refused. */
async function pictureOf(file: unknown): Promise<string> {
  // The type is copied into the data URL, so the anchored pattern also turns down one with
  // parameters, such as "image/png;x=1".
  if (!(file instanceof File) || !/^image\/[\w.+-]+$/.test(file.type))
    throw new Refused("Please upload a picture of the payment.");
  if (file.size > MAX_IMAGE_BYTES) throw new Refused("The picture may have at most 5 MB.");
  // Base64 writes 3 bytes as 4 characters, so a picture of the full 5,242,880 bytes becomes about
  // 7 million characters in the request.
  return `data:${file.type};base64,${Buffer.from(await file.arrayBuffer()).toString("base64")}`;
}

export default {
  operations: {
    load_deposit(call, broker) {
      const deposits = listRequests(broker, "deposits", call);
      return success("", {
        deposit: deposits.map((deposit): FundFields => {
          // A deposit whose bank is not in the map is still listed, with these three fields
          // undefined.
          const { bank, account_number, upi_id } = banksOf(broker).get(num(deposit.bank_id)) ?? {};
          return { ...deposit, payment_id: deposit.id, bank, account_number, upi_id };
        }),
        netdeposit: sumOf(deposits, APPROVED),
      });
    },
  },

  changes: {
    async add_deposit({ caller, record }, broker) {
      const amount = num(record.amount);
      if (amount < MIN_AMOUNT) throw new Refused(`The minimum deposit is ${MIN_AMOUNT}.`);
      const utr = requiredText(record, "utr", "Please enter the reference number of the payment.");
      const bank = banksFor(broker, caller).find(({ id }) => id === num(record.bank_id));
      // An unknown bank ends here too, since its undefined status is not 1.
      if (bank?.status !== 1) throw new Refused("This bank takes no payments at the moment.");
      const base64 = await pictureOf(record.image);
      // Read after the await for the picture. From here to fileRequest nothing waits, so no other
      // call can run between the check for duplicates and the filing. A rejected request does not
      // block its reference from being sent again.
      const earlier = requestsOf(broker, "deposits").of(caller);
      if (earlier.some((deposit) => deposit.utr === utr && deposit.status !== REJECTED))
        throw new Refused("A deposit with this reference number has already been submitted.");
      fileRequest(broker, "deposits", caller, amount, { bank_id: bank.id, utr, base64 });
      return success("Your deposit is waiting for approval.");
    },

    update_deposit_status({ caller, record }, broker) {
      const deposit = requestsOf(broker, "deposits").get(num(record.payment_id));
      const account = broker.account(deposit?.user_id);
      if (!deposit || !account || !hasRole(caller, ADMIN_TO_MASTER) || !broker.isBelow(account, caller))
        throw new Refused("You may not decide on this deposit.");
      requireTransactionPassword(broker, caller, record.tpassword);
      // The decision is read from the request before closeRequest gets to change it.
      const approved = readDecision(deposit, record.status);
      closeRequest(deposit, approved, approved ? "Credited" : "Declined");
      if (approved) {
        broker.journal.post(account, "wallet", toCents(deposit.amount), {
          remarks: "Wallet deposit",
          comment: `UTR ${deposit.utr}`,
        });
      }
      broker.reloadFor(account);
      return success(approved ? "The deposit is approved." : "The deposit is rejected.");
    },
  },
} satisfies Feature;
