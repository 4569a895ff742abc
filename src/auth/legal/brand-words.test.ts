import { expect, test } from "vitest";
import { brandWords } from "./brand-words";

test.each([
  [{ APP_NAME: "Velmora", DOMAIN: "dunmark.example" }, "app.example", "Velmora", "dunmark.example"],
  [{ APP_NAME: "Velmora", DOMAIN: "null" }, "app.example", "Velmora", "velmora.com"],
  [{ APP_NAME: "Velmora", DOMAIN: "" }, "localhost", "Velmora", "velmora.com"],
  [{}, "app.example", "Platform", "app.example"],
  [{}, "localhost", "Platform", "localhost"],
])("the legal texts of %o at %s name %s and %s", (brand, host, appName, domain) => {
  expect(brandWords(brand, host)).toMatchObject({
    appName,
    website: `https://${domain}`,
    legalMail: `legal@${domain}`,
  });
});
