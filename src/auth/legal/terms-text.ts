/*
 * Holds the whole text of the terms of use as one constant, with no logic of its own beyond
 * filling in a few values. Short cards at the top sum up the main rules, and twelve numbered
 * sections carry the full wording. A section body is a list read in order, in which plain strings
 * are paragraphs and objects are special blocks, told apart by their key, such as note, boxes,
 * alarm, forbidden, numbered or mailbox. The hosting providers and the operator's address, city
 * and state come from the operator module, so those stay in step with it.
 */
import {
  AlertTriangle,
  BookOpen,
  CalendarCheck,
  Cookie,
  Copyright,
  FileText,
  Gavel,
  Handshake,
  Landmark,
  MessageSquare,
  PenLine,
  Scale,
  ShieldOff,
  Smartphone,
  Umbrella,
  UserCheck,
} from "lucide-react";
import { CLOUDS, OPERATOR } from "./operator";
import type { LegalText } from "./page";

/**
 * Two kinds of placeholder meet here. A dollar expression in backticks is filled in once, when the
 * module loads, so an address of the parts "A" and "B" becomes "A, B". A name in plain braces,
 * such as {appName} or {legalMail}, stays in the string as written, even inside backticks, and so
 * do the double asterisks. The section numbers are typed by hand in both label and heading, so
 * inserting a section means renumbering all that follow, while each id has to stay unique. The
 * highlights restate section rules in fixed words, such as the age of 13 and the city of the
 * courts, so change both together.
 */
export const TERMS: LegalText = {
  icon: FileText,
  title: "Terms of Use",
  subtitle: "User Agreement & Terms",
  heroBadge: "Terms of Service & User Agreement",
  lead: "These terms govern your use of the services, websites and mobile applications of {appName}. Please read them before you begin.",
  searchHint: "Search Terms topics...",
  badge: "IT Act 2000",
  compliance: "IPC 1860 & IT Act 2000 Compliant",
  hasContactCard: false,
  highlights: [
    {
      category: "Agreement",
      icon: Handshake,
      title: "Binding Terms",
      text: "By using {appName} you accept these terms and the policies that they include.",
    },
    {
      category: "Eligibility",
      icon: UserCheck,
      title: "Age 13+ Allowed",
      text: "You must be 13 or older and able to enter into a contract.",
    },
    {
      category: "Securities",
      icon: BookOpen,
      title: "No Financial Advice",
      text: "All content is information and education only, and never an investment recommendation.",
    },
    {
      category: "Jurisdiction",
      icon: Landmark,
      title: "Courts of Bangalore",
      text: "Indian law governs these terms, before the courts of that city alone.",
    },
  ],
  sections: [
    {
      id: "scope",
      label: "1. Scope & Acceptance",
      icon: FileText,
      heading: "1. Scope & Acceptance of Terms",
      subtitle: "Legal framework and applicable governing rules",
      body: [
        "These Terms of Use (the “Terms”) apply to everybody who visits or uses the website {website} or the {appName} mobile application, together called the “Platform”. “You” and “User” mean that person.",
        `The Platform is provided by **{legalName}** (“{appName}”, “we”, “us” or “our”), a private company under Indian law with its registered office at ${OPERATOR.address.join(", ")}.`,
        {
          note: "The Platform follows the Indian Penal Code, 1860 and the Information Technology Act, 2000. By opening an account or using the Platform you accept these Terms. We do not claim that the Platform complies with the laws of any country outside India.",
        },
      ],
    },
    {
      id: "eligibility",
      label: "2. Changes & Eligibility",
      icon: CalendarCheck,
      heading: "2. Service Changes & Eligibility Requirements",
      subtitle: "Dynamic platform updates and user age restrictions",
      body: [
        {
          boxes: [
            {
              title: "Changes to the Platform",
              text: "Features may change or stop at any time and without notice. Where the law requires your consent to a change, we ask for it.",
            },
            {
              title: "Minimum age of 13",
              text: "You must be at least 13 years old to use {appName}. If you act for a company or another entity, you confirm that you have the authority to bind it.",
            },
          ],
        },
      ],
    },
    {
      id: "usage",
      label: "3. Platform Usage & Permissions",
      icon: Smartphone,
      heading: "3. Platform Usage & Device Permissions",
      subtitle: "App permissions and hardware access scope",
      body: [
        "The {appName} application may ask for access to your contacts, your SMS inbox, your media gallery and your camera.",
        {
          note: "Each permission is used only for the feature that asks for it, such as reading a one-time code or attaching a payment proof. You can refuse or withdraw it in the settings of your device.",
        },
      ],
    },
    {
      id: "privacy",
      label: "4. Privacy & Third-Party Embeds",
      icon: ShieldOff,
      heading: "4. Privacy & Third-Party Embeds",
      subtitle: "Data hosting and third-party API service terms",
      body: [
        `Account data is hosted with ${CLOUDS}. Our Privacy Policy describes how we collect, use and protect it.`,
        "The Platform may show content from outside services, such as videos and maps. When you use that content, the terms and the privacy policy of its provider apply as well.",
      ],
    },
    {
      id: "content",
      label: "5. Site Content & Opinions",
      icon: MessageSquare,
      heading: "5. Site Content & User Opinions",
      subtitle: "Responsibility for user-generated discussions and posts",
      body: [
        "You are responsible for everything that you post on {appName}. {appName} and its affiliates are not liable for what users post or for decisions taken because of it.",
        {
          note: "Posts are the personal opinions of the users who wrote them. They are not recommendations to buy, sell or hold anything.",
        },
      ],
    },
    {
      id: "usercontent",
      label: "6. User Content & License",
      icon: PenLine,
      heading: "6. User Content & Licensing Rights",
      subtitle: "Content creation responsibilities and platform usage license",
      body: [
        "You keep the ownership of what you post. By posting it you grant {appName} a worldwide, non-exclusive, transferable and sublicensable licence to use, show and distribute it in connection with the service.",
        {
          boxes: [
            {
              title: "You may not post content that",
              bullets: [
                "infringes somebody else’s copyright, trademark or privacy",
                "is false, misleading or meant to deceive",
                "is abusive, hateful, obscene or threatening",
                "contains viruses or other harmful code",
                "advertises or solicits without our written consent",
              ],
            },
          ],
        },
      ],
    },
    {
      id: "disclaimer",
      label: "7. Securities & Tax Disclaimer",
      icon: AlertTriangle,
      heading: "7. Securities & Investment Disclaimer",
      subtitle: "Critical financial risk disclosures & non-advisory stance",
      body: [
        {
          alarm: [
            "**{appName} IS NOT A REGISTERED INVESTMENT, LEGAL OR TAX ADVISER. NOTHING ON THE SERVICE IS ADVICE, A RECOMMENDATION OR AN OFFER TO BUY OR SELL ANY SECURITY.**",
            "Trading in securities, derivatives, commodities and currencies carries a high risk, and you can lose more than you put in. Past results say nothing about future ones. Take advice from a qualified professional before you decide.",
          ],
        },
      ],
    },
    {
      id: "restrictions",
      label: "8. Restrictions & Conduct",
      icon: Scale,
      heading: "8. Restrictions & Prohibited Conduct",
      subtitle: "Forbidden activities and SEBI market manipulation rules",
      body: [
        "While you use the Platform, the following activities are prohibited:",
        {
          forbidden: [
            "Manipulating prices or markets, or spreading rumours to move them, against the rules of SEBI",
            "Trading on information that is not public",
            "Using another person’s account, or letting others use yours",
            "Reading out the Platform by robots, scrapers or similar means",
            "Attacking, overloading or circumventing the security of the Platform",
            "Copying, reselling or taking apart any part of the Platform",
          ],
        },
      ],
    },
    {
      id: "copyright",
      label: "9. Copyright Infringement",
      icon: Copyright,
      heading: "9. Copyright Infringement Takedown Notice",
      subtitle: "Procedure for filing copyright infringement notices",
      body: [
        "If you believe that content on {appName} infringes your copyright, send a notice to our copyright contact:",
        { mailbox: "{legalMail}", copyKey: "copyright" },
        "The notice must contain:",
        {
          numbered: [
            "the signature of the copyright owner or of a person authorised to act for him",
            "a description of the work that has been infringed",
            "the place on the Platform where the infringing content stands",
            "your name, address, telephone number and e-mail address",
            "a statement, made in good faith, that the use is not authorised and that the notice is accurate",
          ],
        },
      ],
    },
    {
      id: "permissions",
      label: "10. Permissions & Cookies",
      icon: Cookie,
      heading: "10. Permissions, Cookies & Data Retention",
      subtitle: "Profile data sharing, updates, and cookie technology",
      body: [
        {
          boxes: [
            {
              title: "Cookies and web beacons",
              text: "The Platform uses cookies and web beacons to keep you signed in and to learn how it is used. The Privacy Policy describes them and your choices.",
            },
            {
              title: "Automatic updates",
              text: "The application may download and install updates by itself. You agree to receive them as part of the service.",
            },
          ],
        },
      ],
    },
    {
      id: "disputes",
      label: "11. Dispute Resolution",
      icon: Gavel,
      heading: "11. Dispute Resolution & Governing Law",
      subtitle: "Applicable legal jurisdiction and arbitration venue",
      body: [
        {
          boxes: [
            {
              title: "Governing law and courts",
              text: `These Terms are governed by the laws of India. The courts of **${OPERATOR.city}, ${OPERATOR.state}** alone decide on any dispute that arises from them.`,
            },
          ],
        },
      ],
    },
    {
      id: "liability",
      label: "12. Liability & Indemnity",
      icon: Umbrella,
      heading: "12. Limitation of Liability & Indemnification",
      subtitle: "Service warranties and indemnity obligations",
      body: [
        {
          boxes: [
            {
              title: "No warranties, limited liability",
              text: "The service is provided as it is and without warranties of any kind. The liability of {appName} is limited to what you paid for the service in the preceding month.",
            },
            {
              title: "Indemnity",
              text: "You indemnify {appName}, its affiliates and their staff against claims and costs that arise from your use of the service or from a breach of these Terms.",
            },
          ],
        },
      ],
    },
  ],
};
