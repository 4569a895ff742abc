import {
  Ban,
  Cloud,
  Database,
  FileLock2,
  Gavel,
  Lock,
  Mail,
  Megaphone,
  Share2,
  ShieldCheck,
  UserCheck,
  UserX,
} from "lucide-react";
import { CLOUDS, OPERATOR } from "./operator";
import type { LegalText } from "./page";

export const PRIVACY: LegalText = {
  icon: ShieldCheck,
  title: "Privacy Policy",
  subtitle: "Privacy & Security Center",
  heroBadge: "Privacy & Security Center",
  lead: "Your data is yours. This page says what we collect, why we need it and how we look after it whenever you use {appName}.",
  searchHint: "Search policy topics...",
  badge: "IT Compliant",
  compliance: "IT Act & Privacy Rules Compliant",
  hasContactCard: true,
  highlights: [
    {
      category: "Data Ownership",
      icon: UserCheck,
      title: "Your Information",
      text: "You own your content and account details, and may change or remove your profile data at any time.",
    },
    {
      category: "Security",
      icon: Lock,
      title: "Encrypted & Safeguarded",
      text: `Your data sits on firewalled, encrypted infrastructure of ${CLOUDS}.`,
    },
    {
      category: "Transparency",
      icon: Ban,
      title: "No Unconsented Sale",
      text: "Sensitive personal data goes to no outside party without your explicit consent.",
    },
    {
      category: "Control Rights",
      icon: UserX,
      title: "Deletion & Opt-Out",
      text: "You can ask us to remove your account, or withdraw your consent to marketing messages.",
    },
  ],
  sections: [
    {
      id: "overview",
      label: "1. Overview & Scope",
      icon: ShieldCheck,
      heading: "1. Overview & Scope",
      subtitle: "General terms & applicability of this policy",
      body: [
        "**{legalName}** (“{appName}”) respects your privacy. This policy describes how {appName} collects, uses, shares and protects information on the website {website} and in the {appName} mobile application.",
        "The website and the application are together called the “Platform”. “We”, “us” and “our” mean {appName}; “you” and “your” mean every person who visits or uses the Platform.",
        {
          note: "This policy is part of the {appName} Terms of Use and is read together with our Content Policy. By using the Platform you consent to the collection and use of information described here.",
        },
      ],
    },
    {
      id: "collection",
      label: "2. Data We Collect & Usage",
      icon: Database,
      heading: "2. Information We Collect & How We Use It",
      subtitle: "Details on collected data parameters and processing purposes",
      body: [
        {
          columns: [
            [
              { title: "What we collect" },
              {
                bullets: [
                  "**Account information:** your name, username, mobile number, e-mail address and the details you add to your profile.",
                  "**Submitted content:** messages, documents, payment proofs and anything else you send us through the Platform.",
                  "**Actions and activity:** the orders you place, the symbols you watch and the screens you use.",
                  "**Log data and device identifiers:** your IP address, device model, operating system, device id and times of access.",
                  "**Location information:** an approximate or, with your permission, a precise position of your device.",
                ],
              },
            ],
            [
              { title: "What we use it for" },
              {
                confirmed: [
                  "To provide, run and improve {appName}",
                  "To open your account and verify who you are",
                  "To carry out your orders and keep their records",
                  "To send one-time codes and confirmations",
                  "To answer your questions and requests for support",
                  "To tell you about orders, alerts and changes to the service",
                  "To detect and prevent fraud and misuse",
                  "To understand how the Platform is used",
                  "To meet our obligations under the law",
                ],
              },
            ],
          ],
        },
      ],
    },
    {
      id: "disclosure",
      label: "3. Disclosure & Sharing",
      icon: Share2,
      heading: "3. Disclosure of Your Information",
      subtitle: "Rules regarding content visibility and third-party data sharing",
      body: [
        {
          boxes: [
            {
              title: "Public content",
              text: "What you post in public areas of the Platform, together with your display name, can be seen by everybody. Please do not post what you want to keep private.",
            },
            {
              title: "Sharing to social services",
              text: "When you share something from the Platform to an outside social service, that service’s own privacy policy applies to what you shared.",
            },
          ],
        },
        "Your data reaches others in these circumstances only:",
        {
          bullets: [
            "**Service providers:** companies that host, secure or support the Platform for us receive what their task needs, and may use it for nothing else.",
            "**{appName} group and successors:** affiliated companies, and a company that takes over our business, continue to be bound by this policy.",
            "**Legal requirements:** we disclose information where a law, a court or an authority requires it, or where it is needed to protect people from harm or fraud.",
          ],
        },
      ],
    },
    {
      id: "advertising",
      label: "4. Advertising & Cookies",
      icon: Megaphone,
      heading: "4. Advertising & Cookie Practices",
      subtitle: "Google AdMob, identifiers, and advertising opt-out options",
      body: [
        "Advertising networks such as Google AdMob may use cookies and the advertising identifier of your device to show you relevant advertisements and to measure how they perform. They do so under their own privacy policies, and you can limit it at any time.",
        {
          note: "Choose how advertisements are tailored to you:",
          links: [
            { label: "Google Ads Settings", address: OPERATOR.adSettings },
            { label: "Network Advertising Initiative opt-out", address: OPERATOR.adOptOut },
          ],
        },
      ],
    },
    {
      id: "protection",
      label: "5. Security & Storage",
      icon: Cloud,
      heading: "5. Security Safeguards & Cloud Storage",
      subtitle: "Encryption practices, firewall protection, and enterprise cloud infrastructure",
      body: [
        {
          boxes: [
            {
              title: "Internal safeguards",
              text: "Data travels encrypted, systems stand behind firewalls, and only staff who need it for their work can reach personal information.",
            },
            {
              title: "Where your data is hosted",
              text: `The Platform’s data is stored in data centres of ${CLOUDS}, which are guarded and audited around the clock.`,
            },
          ],
        },
        {
          note: "Read how our hosting providers protect their infrastructure:",
          links: OPERATOR.clouds.map(({ name, security }) => ({
            label: `${name} Security`,
            address: security,
          })),
        },
      ],
    },
    {
      id: "rights",
      label: "6. Your Rights & Deletion",
      icon: FileLock2,
      heading: "6. Your Rights & Data Removal",
      subtitle: "Account deletion, consent revocation, and IT Rules 2011 entitlements",
      body: [
        {
          boxes: [
            {
              title: "Deleting your account",
              text: "Write to {removeMail} and name your registered mobile number. Once we have verified the request, your contact details are deleted. A deactivated account can be restored within 90 days.",
            },
          ],
        },
        { copyButton: "{removeMail}", copyKey: "remove" },
        "**Review, correction and withdrawal:** you may look at the information we hold about you, have it corrected, and withdraw your consent by writing to {optOutMail}. Without the data that a service needs we may not be able to provide that service.",
        "**Retention of sensitive data:** we keep sensitive personal data only as long as its purpose or the law requires, and delete it afterwards.",
      ],
    },
    {
      id: "legal",
      label: "7. Policy Changes & Legal",
      icon: Gavel,
      heading: "7. Policy Changes & Security Disclaimer",
      subtitle: "Updates, transmission risks, and mandatory service communications",
      body: [
        {
          boxes: [
            {
              title: "Policy updates",
              text: "{appName} may change this policy from time to time. Changes are published on this page and apply from then on.",
            },
            {
              title: "Transmission over the internet",
              text: "No transmission over the internet is entirely secure. We protect your data with care but cannot guarantee its safety on the way to us.",
            },
            {
              title: "Service announcements",
              text: "We send necessary announcements about your account and the service by text message and notification. They are part of the service and cannot be switched off.",
            },
          ],
        },
      ],
    },
    {
      id: "contact",
      label: "8. Grievance & Contact",
      icon: Mail,
      heading: "8. Grievance Redressal & Official Address",
      subtitle: "Formal contact channels for legal notice and privacy grievances",
      body: [
        {
          columns: [
            [{ title: "Legal notices and grievances" }, { mailbox: "{legalMail}", copyKey: "legal" }],
            [{ title: "Registered address" }, { address: OPERATOR.address }],
          ],
        },
      ],
    },
  ],
};
