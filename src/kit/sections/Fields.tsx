/*
 * Shows the form fields in their ordinary, prefixed, disabled and refused forms. Each editable
 * field has its own state and none affects another, except that the password is also passed to the
 * rule list beside it. The error texts are fixed and do not react to typing.
 */
import { useState } from "react";
import { CodeField, emptyCode } from "@/core/ui/fields/CodeField";
import { NumberField } from "@/core/ui/fields/NumberField";
import { PasswordField } from "@/core/ui/fields/PasswordField";
import { RuleList } from "@/core/ui/fields/RuleList";
import { SearchBox } from "@/core/ui/fields/SearchBox";
import { Select } from "@/core/ui/fields/Select";
import { TextField } from "@/core/ui/fields/TextField";

/**
 * The values here form the type of the order state below.
 */
const ORDERS = [
  { value: "market", label: "Market" },
  { value: "limit", label: "Limit" },
  { value: "stop", label: "Stop loss" },
] as const;

/**
 * Neither pattern is anchored, so a match anywhere counts: "abcdefg1" meets both rules, while
 * "abc1" meets just the second. Leave out the g flag, since a global pattern remembers its
 * position between tests.
 */
const PASSWORD_RULES = [
  ["At least 8 characters", /.{8}/],
  ["A number", /[0-9]/],
] as const;

export default function Fields() {
  const [name, setName] = useState("");
  const [password, setPassword] = useState("");
  const [mobile, setMobile] = useState("98200");
  // Figures are kept as text, so what was typed survives as it was: a number would turn the
  // "101.50" below into 101.5.
  const [amount, setAmount] = useState("2500");
  // Starts at the field's minimum, which is also its step: 50, 100, 150.
  const [quantity, setQuantity] = useState("50");
  const [price, setPrice] = useState("101.50");
  const [search, setSearch] = useState("nifty");
  // The empty string means nothing is chosen yet; it matches no entry in ORDERS.
  const [order, setOrder] = useState<(typeof ORDERS)[number]["value"] | "">("");
  const [code, setCode] = useState(emptyCode);
  return (
    <div className="grid gap-4 sm:grid-cols-2 lg:grid-cols-3">
      <TextField label="Name" value={name} onChange={setName} placeholder="As on the bank account" required />
      <div className="grid content-start gap-3">
        <PasswordField label="Password" value={password} onChange={setPassword} />
        <RuleList typed={password} rules={PASSWORD_RULES} />
      </div>
      <TextField
        label="Mobile"
        type="tel"
        prefix="+91"
        value={mobile}
        onChange={setMobile}
        error="Enter all ten digits"
      />
      <TextField
        label="Amount"
        inputMode="decimal"
        prefix="₹"
        suffix="INR"
        value={amount}
        onChange={setAmount}
      />
      <NumberField whole label="Quantity" value={quantity} onChange={setQuantity} step={50} min={50} />
      <NumberField label="Price" value={price} onChange={setPrice} step={0.05} />
      <Select label="Order type" value={order} onChange={setOrder} options={ORDERS} placeholder="Choose" />
      <TextField label="Account" value="VM-10382" onChange={() => {}} disabled />
      <div className="self-end">
        <SearchBox value={search} onChange={setSearch} label="Search symbols" />
      </div>
      <CodeField label="Code" value={code} onChange={setCode} />
      <CodeField
        label="Refused code"
        value={["1", "2", "", ""]}
        onChange={() => {}}
        error="Invalid OTP code"
      />
    </div>
  );
}
