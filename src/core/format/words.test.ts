/*
 * Compares whole spelled amounts in three languages with literal texts, from amounts that give
 * nothing up to thousands of crores.
 */
import { expect, test } from "vitest";
import { amountInWords } from "./words";

// 1e10 is 1,000 crore and is counted in hundreds; 2.5e10 is 2,500 crore and is counted in
// thousands again.
test.each([
  [Number.NaN, "", "", ""],
  [-5, "", "", ""],
  [0.75, "Zero Rupees", "शून्य रुपये", "શૂન્ય રૂપિયા"],
  [1500.99, "One Thousand Five Hundred Only", "एक हजार पांच सौ मात्र", "એક હજાર પાંચ સો માત્ર"],
  [
    12_345_678,
    "One Crore Twenty Three Lakh Forty Five Thousand Six Hundred Seventy Eight Only",
    "एक करोड़ बीस तीन लाख चालीस पांच हजार छह सौ सत्तर आठ मात्र",
    "એક કરોડ વીસ ત્રણ લાખ ચાલીસ પાંચ હજાર છ સો સિત્તેર આઠ માત્ર",
  ],
  [1e10, "Ten Hundred Crore Only", "दस सौ करोड़ मात्र", "દસ સો કરોડ માત્ર"],
  [2.5e10, "Two Thousand Five Hundred Crore Only", "दो हजार पांच सौ करोड़ मात्र", "બે હજાર પાંચ સો કરોડ માત્ર"],
])("spells %d", (amount, en, hi, gu) => {
  expect(amountInWords(amount)).toEqual({ en, hi, gu });
});

// 99 needs the word for 90, which Gujarati spells differently once the currency is named.
test("names the currency on request", () => {
  expect(amountInWords(99, { currency: true })).toEqual({
    en: "Ninety Nine Rupees Only",
    hi: "नब्बे नौ रुपये मात्र",
    gu: "નેવું નવ રૂપિયા માત્ર",
  });
});
