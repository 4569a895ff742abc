/**
 * Spells the whole rupees of an amount in English, Hindi and Gujarati with the Indian scales of
 * crore, lakh, thousand and hundred. One recursive function does it for each language, taking its
 * words from a vocabulary, so the grammar is shared and the word order is the same.
 * `amountInWords` deals with amounts below 1 first, then joins the spelled parts with the closing
 * words.
 */
export type WordsLanguage = "en" | "hi" | "gu";

interface Vocabulary {
  /** 1 to 19. */
  units: string[];
  /** 20 to 90. */
  tens: string[];
  /**
   * Read by position in `spell`, so the order from large to small must stay.
   */
  scales: [crore: string, lakh: string, thousand: string, hundred: string];
  rupees: string;
  only: string;
  zero: string;
}

/**
 * The units run over a line break, so they are split at any run of whitespace; a split at single
 * spaces would join two words and shift the later ones.
 */
const EN: Vocabulary = {
  units:
    `One Two Three Four Five Six Seven Eight Nine Ten Eleven Twelve Thirteen Fourteen Fifteen Sixteen Seventeen
    Eighteen Nineteen`.split(/\s+/),
  tens: "Twenty Thirty Forty Fifty Sixty Seventy Eighty Ninety".split(" "),
  scales: ["Crore", "Lakh", "Thousand", "Hundred"],
  rupees: "Rupees",
  only: "Only",
  zero: "Zero",
};

const HI: Vocabulary = {
  units: "एक दो तीन चार पांच छह सात आठ नौ दस ग्यारह बारह तेरह चौदह पंद्रह सोलह सत्रह अठारह उन्नीस".split(" "),
  tens: "बीस तीस चालीस पचास साठ सत्तर अस्सी नब्बे".split(" "),
  scales: ["करोड़", "लाख", "हजार", "सौ"],
  rupees: "रुपये",
  only: "मात्र",
  zero: "शून्य",
};

const GU: Vocabulary = {
  units: "એક બે ત્રણ ચાર પાંચ છ સાત આઠ નવ દસ અગિયાર બાર તેર ચૌદ પંદર સોળ સત્તર અઢાર ઓગણીસ".split(" "),
  tens: "વીસ ત્રીસ ચાલીસ પચાસ સાઠ સિત્તેર એંસી નેવુ".split(" "),
  scales: ["કરોડ", "લાખ", "હજાર", "સો"],
  rupees: "રૂપિયા",
  only: "માત્ર",
  zero: "શૂન્ય",
};

/** The form that names the currency spells 60 and 90 differently. */
const GU_WITH_CURRENCY: Vocabulary = {
  ...GU,
  tens: "વીસ ત્રીસ ચાલીસ પચાસ સાઈઠ સિત્તેર એંસી નેવું".split(" "),
};

/**
 * Takes a whole number and returns its words, or an empty list for 0, so that a round amount ends
 * at its scale: 1,500 gives "One Thousand", then 500 gives "Five Hundred" and its rest of 0 adds
 * nothing.
 */
function spell(whole: number, words: Vocabulary): string[] {
  const [crore, lakh, thousand, hundred] = words.scales;
  const split = (size: number, scale: string): string[] => {
    const count = Math.floor(whole / size);
    // Up to 1,999 crores are counted in hundreds: "Ten Hundred Crore".
    const inHundreds = count >= 1000 && count < 2000;
    const head = inHundreds
      ? [...spell(Math.floor(count / 100), words), hundred, ...spell(count % 100, words)]
      : spell(count, words);
    return [...head, scale, ...spell(whole % size, words)];
  };
  // The largest scale goes first, which keeps the count below 100 for lakhs and thousands and
  // below 10 for hundreds.
  if (whole >= 10_000_000) return split(10_000_000, crore);
  if (whole >= 100_000) return split(100_000, lakh);
  if (whole >= 1000) return split(1000, thousand);
  if (whole >= 100) return split(100, hundred);
  // The tens start at 20, hence the 2 taken off: 45 picks index 2, "Forty", and leaves 5.
  if (whole >= 20) return [words.tens[Math.floor(whole / 10) - 2] ?? "", ...spell(whole % 10, words)];
  return whole > 0 ? [words.units[whole - 1] ?? ""] : [];
}

/**
 * The whole rupees of an amount in English, Hindi and Gujarati; empty unless it is above 0.
 * The texts end in "Only", or with `currency` in "Rupees Only".
 */
export function amountInWords(amount: number, { currency = false } = {}): Record<WordsLanguage, string> {
  const inWords = (words: Vocabulary): string => {
    // Infinity has to stop here, since dividing it by a scale never makes it smaller and `spell`
    // would not end.
    if (!Number.isFinite(amount) || amount <= 0) return "";
    if (amount < 1) return `${words.zero} ${words.rupees}`;
    return [...spell(Math.floor(amount), words), ...(currency ? [words.rupees] : []), words.only].join(" ");
  };
  return { en: inWords(EN), hi: inWords(HI), gu: inWords(currency ? GU_WITH_CURRENCY : GU) };
}
