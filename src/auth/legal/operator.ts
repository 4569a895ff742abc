/** The operator's own particulars on the legal pages. Put yours here before the pages go live. */
export const OPERATOR = {
  address: ["1 Example Road", "Bengaluru, Karnataka 560001, India"],
  city: "Bangalore",
  state: "Karnataka",
  /** Where the platform's data is hosted. */
  clouds: [
    { name: "Amazon Web Services", security: "https://aws.amazon.com/security/" },
    { name: "Google Cloud", security: "https://cloud.google.com/security" },
  ],
  adSettings: "https://adssettings.google.com/",
  adOptOut: "https://optout.networkadvertising.org/",
} as const;

export const CLOUDS = OPERATOR.clouds.map(({ name }) => name).join(" and ");
