/**
 * Who lies above whom, lowest first. Everything that is positioned over the page takes its
 * stacking level from here; what only orders parts inside one component does not.
 */
export const LAYERS = {
  rail: 40,
  sectionBar: 40,
  topBar: 50,
  modal: 50,

  phoneFloating: 200,
  phoneTabBar: 300,
  phonePushedScreen: 400,

  workspaceList: 999,
  railMenu: 1000,
  cornerStack: 9001,

  consentBanner: 9998,
  loading: 9999,
  offline: 9999,
  editorToolbar: 9999,
  tooltip: 10_000,

  wizard: 99_999,
  sectionedDialog: 99_999,
  updateBar: 99_999,
  rehearsalPill: 100_000,

  /** The recorder, and over it what tells of a recording on another device. */
  recorder: 100_010,
  livePill: 100_020,

  floatingList: 100_050,
  tourSpotlight: 100_050,
  tourPill: 100_060,
  tourCard: 100_061,
  tourPanel: 100_062,

  dialog: 100_099,
  createMenuCatcher: 100_100,
  createMenu: 100_101,
  /** Over the keyboard of a phone, also for a text in a dialog. */
  phoneToolbar: 100_110,
  /** What is dragged, also within a dialog. */
  dragLabel: 100_150,

  mergeBanner: 100_200,
  paletteBackdrop: 100_200,
  palette: 100_201,
  /** What somebody is told shows over whatever they have open. */
  notices: 100_250,
  imageViewer: 100_300,
  undoToast: 100_300,
  menuOverPalette: 100_300,
  errorToast: 100_310,

  mentionCard: 999_980,
  userMenu: 999_997,
  popupMenu: 999_999,

  selectorMenu: 2_147_483_000,
  emojiPicker: 2_147_483_000,
  desktopOffer: 2_147_483_000,

  updateToast: 2_147_483_600,
} as const;
