// The presentation of an event outside its own screens: icons, badges, banners, popups. An event contains its elements
// by type: "HomeIcon", "StoreBadge", "StoreRibbon", "GachaBanner", "Interstitial", "InterstitialOffer",
// "InterstitialOfferBundle", "AllianceCheckIn".
namespace * quib.protocol.merchandising

include "assets.thrift"

enum TELayoutType {
  POPUP = 0,
  FULL_SCREEN = 1,
}

// The older look of an offer. Colours are hexadecimal, with or without alpha.
struct TInterstitialOffer {
  1: optional bool useCustomBackground  // the image below, not the colours
  2: optional bool hasBadge
  3: optional i64 warningColorTime  // milliseconds before the offer ends; below a second: never
  4: optional string timerStandardColor
  5: optional string timerWarningColor
  6: optional string topBackgroundColor
  7: optional string centerBackgroundColor
  8: optional string bottomBackgroundColor
  9: optional string backgroundPath  // address of an image
}

// The newer look of an offer.
struct TInterstitialOfferBundle {
  1: optional TELayoutType layout
  2: optional bool hasBadge
}

struct TMerchandisingElement {
  1: optional string name
  2: optional list<string> tags  // a gacha banner shows with the gachas of these tags
  // Badges, banners and interstitials show their MODEL, home icons and ribbons their ICON.
  3: optional map<assets.TEAssetType, string> assetsMap
  4: optional string iconRelativePath  // the whole address of an image
  5: optional string backgroundColor
  // By role: "TITLE", "DESCRIPTION", "INTERSTITIAL_BADGE_DESCRIPTION".
  6: optional map<string, string> localizationKeysMap
  7: optional string eventId
  8: optional TInterstitialOffer interstitialOffer  // for the type "InterstitialOffer"
  9: optional TInterstitialOfferBundle interstitialOfferBundle  // for the type "InterstitialOfferBundle"
}
