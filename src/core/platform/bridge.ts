import type { Fields, Nested } from "../read";

/** The services of the phone app's native bridge, as far as the application uses them. */

type Permission = "prompt" | "prompt-with-rationale" | "granted" | "denied";

export interface Listens<Events> {
  addListener<K extends keyof Events & string>(
    event: K,
    listener: (detail: Events[K]) => void,
  ): Promise<{ remove(): Promise<void> }>;
  /** Type-only: lets the compiler infer a service's events. */
  readonly events?: Events;
}

export interface Position {
  coords: { latitude: number; longitude: number; accuracy: number };
}

export interface Location {
  checkPermissions(): Promise<{ location: Permission }>;
  requestPermissions(): Promise<{ location: Permission }>;
  getCurrentPosition(options: PositionOptions): Promise<Position>;
}

interface FilePlace {
  path: string;
  directory: "CACHE" | "DOCUMENTS";
}

export interface Files {
  checkPermissions(): Promise<{ publicStorage: Permission }>;
  requestPermissions(): Promise<unknown>;
  /** `data` in base64. */
  writeFile(file: FilePlace & { data: string; recursive: boolean }): Promise<{ uri: string }>;
  /** Rejects when there is no such file. */
  stat(place: FilePlace): Promise<{ uri: string }>;
}

export interface Share {
  /** Rejects when the user closes the sheet, with a text that contains "cancel". */
  share(what: {
    title?: string;
    text?: string;
    url?: string;
    files?: string[];
    dialogTitle?: string;
  }): Promise<unknown>;
}

export interface Biometrics {
  isAvailable(options: {
    useFallback: boolean;
  }): Promise<{ isAvailable: boolean; biometryType?: number | string }>;
  /** Rejects with a numeric `code`. */
  verifyIdentity(prompt: {
    reason: string;
    title: string;
    subtitle: string;
    description: string;
    negativeButtonText: string;
    maxAttempts: number;
    useFallback: boolean;
  }): Promise<void>;
}

export interface Credentials {
  /** Rejects when nothing is kept under `server`. */
  getCredentials(entry: { server: string }): Promise<{ username: string; password: string }>;
  setCredentials(entry: { server: string; username: string; password: string }): Promise<void>;
  deleteCredentials(entry: { server: string }): Promise<void>;
}

export interface NotificationChannel {
  id: string;
  name: string;
  description: string;
  importance: 1 | 2 | 3 | 4 | 5;
  visibility: -1 | 0 | 1;
  vibration: boolean;
  sound: string;
}

interface LocalNotification {
  id: number;
  title: string;
  body: string;
  schedule: { at: Date };
  sound: string;
  channelId: string;
  smallIcon: string;
  largeIcon: string;
  iconColor: string;
  extra: unknown;
  attachments?: { id: string; url: string }[];
}

export interface LocalNotifications {
  checkPermissions(): Promise<{ display: Permission }>;
  requestPermissions(): Promise<{ display: Permission }>;
  createChannel(channel: NotificationChannel): Promise<void>;
  schedule(request: { notifications: LocalNotification[] }): Promise<unknown>;
}

/** What a notification carries besides its texts. */
export type NotificationFields = Fields<"category" | "image" | "symbol" | "qty" | "rate" | "server">;

export interface PushMessage {
  title?: string;
  body?: string;
  data?: Nested<NotificationFields>;
}

export interface PushMessages
  extends Listens<{
    registration: { value: string };
    registrationError: { error: string };
    pushNotificationReceived: PushMessage;
    pushNotificationActionPerformed: { notification: PushMessage };
  }> {
  checkPermissions(): Promise<{ receive: Permission }>;
  requestPermissions(): Promise<{ receive: Permission }>;
  register(): Promise<void>;
}

export interface LauncherIcon {
  /** No value, or null, for the app's main icon. */
  getName(): Promise<{ value?: string | null }>;
  /** `disable` lists the other icons: Android keeps each as a separate launcher entry. */
  change(icon: { name: string; suppressNotification: boolean; disable?: string[] }): Promise<void>;
  reset(options: { suppressNotification: boolean; disable?: string[] }): Promise<void>;
}

export interface AppLife
  extends Listens<{ appStateChange: { isActive: boolean }; backButton: { canGoBack: boolean } }> {
  exitApp(): Promise<void>;
}

export type Keyboard = Listens<{
  keyboardWillShow: { keyboardHeight: number };
  keyboardDidShow: { keyboardHeight: number };
  keyboardWillHide: undefined;
  keyboardDidHide: undefined;
}>;

export interface StatusBar {
  /** "DARK" means light text for a dark background. */
  setStyle(options: { style: "DARK" | "LIGHT" }): Promise<void>;
  setBackgroundColor(options: { color: string }): Promise<void>;
}

export interface NavigationBar {
  setSystemBars(bars: { statusBarColor: string; navigationBarColor: string; isDark: boolean }): Promise<void>;
  setBackgroundColor(options: { color: string; darkButtons: boolean }): Promise<void>;
}

export interface Browser {
  open(options: { url: string }): Promise<void>;
}
