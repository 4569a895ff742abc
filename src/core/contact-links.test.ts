import { expect, test } from "vitest";
import { contactLinks } from "./contact-links";

test.each([
  [{ whatsapp: "+91 98765-43210" }, "https://wa.me/919876543210"],
  [{ telegram: "+919876543210" }, "https://t.me/+919876543210"],
  [{ telegram: "98765432" }, "https://t.me/+98765432"],
  [{ telegram: "9876543" }, "https://t.me/9876543"],
  [{ telegram: "98765 43210" }, "https://t.me/98765%2043210"],
  [{ telegram: "@desk" }, "https://t.me/desk"],
  [{ phone: "+91 (22) 555;ext=1" }, "tel:+91225551"],
])("%o links to %s", (contact, href) => {
  const links = contactLinks({ whatsapp: "", telegram: "", phone: "", ...contact });
  expect(links.map((link) => link.href)).toEqual([href]);
});
