/**
 * Describes the channels on offer and lists them in the order in which the panel shows them.
 * `LiveTv` picks an entry by its position, the panel and the player show its texts, and
 * `player-service` builds the embed and watch addresses from its ids.
 */
export interface LiveTvChannel {
  /**
   * Must be unique in the list, as the channel panel uses it as the React key.
   */
  name: string;
  category: string;
  /**
   * Rendered as plain text, here an emoji, and not as an image address.
   */
  logo: string;
  /** The channel on the video platform. */
  channelId: string;
  /** Its live video there. Without one, the player shows whatever the channel is streaming. */
  videoId: string;
  /**
   * Shown under the name at the foot of the player, where it is cut off when it exceeds one line.
   */
  description: string;
}

/**
 * The first entry is the one shown when the screen opens. The list must not be empty: `LiveTv`
 * reads position 0 without a check, and Prev and Next divide by the length. Reordering is harmless
 * to saved state, since the position is held only while the screen is mounted.
 */
export const LIVE_TV_CHANNELS: readonly LiveTvChannel[] = [
  {
    name: "CNBC TV18 / Awaaz",
    category: "Business & Stock Market",
    logo: "📊",
    channelId: "UCmRbHAgG2k2vDUvb3xsEunQ",
    videoId: "p9h_S5C-s0Q",
    description: "Live stock market updates, trading calls, and expert share market analysis.",
  },
  {
    name: "Zee Business",
    category: "Stock & Commodities",
    logo: "🏦",
    channelId: "UCkXopQ3ubd-rnXnStZqCl2w",
    videoId: "w6a74gW4yM4",
    description: "24x7 stock recommendations, Nifty/BankNifty views, and business news.",
  },
  {
    name: "ET Now Swadesh",
    category: "Indian Share Market",
    logo: "🇮🇳",
    channelId: "UCI_mwTKUhicNzFrhm33MzBQ",
    videoId: "85k9kFm6Tyg",
    description: "Indian share market news, IPO reviews, and intraday trading strategy.",
  },
  {
    name: "NDTV Profit",
    category: "Financial News",
    logo: "💰",
    channelId: "UC3uJIdRFTGgLWrUziaHbzrg",
    videoId: "y_5594-g9Y4",
    description: "Stock market analysis, economy insights, and corporate news.",
  },
  {
    name: "Sansad TV HD",
    category: "Economy & Budget",
    logo: "🏛️",
    channelId: "UCiqs8w7qA_gLgLzP-F80Pug",
    videoId: "3n72Zp1YQ38",
    description: "Official 24x7 broadcast of union budget, finance bills, and parliament.",
  },
  {
    name: "Bloomberg TV",
    category: "Global Markets",
    logo: "📈",
    channelId: "UCIALMKvObZNtJ6AmdCLP7Lg",
    videoId: "dp8PhLsUcFE",
    description: "Global stock markets, US Fed policy, Forex, and Crypto updates.",
  },
  {
    name: "India Today",
    category: "National & Business",
    logo: "📰",
    channelId: "UCYPvAwZP8p_rqW169pC82-w",
    videoId: "S892w8QvWFA",
    description: "Live news, market breaking stories, and economic updates.",
  },
  {
    name: "Aaj Tak Live",
    category: "Live News 24/7",
    logo: "📺",
    channelId: "UCt4t-jeY85JegMlZ-E5UWtA",
    videoId: "Nq2wYlWFucg",
    description: "24/7 live news coverage, economic developments, and national events.",
  },
];
