// The stages and prices of the gift grab, a card game. Players find it in the list of chapters of the daily challenges,
// which isn't shown if there is only one chapter.
namespace * quib.protocol.gift_grab_config

include "assets.thrift"
include "item_references.thrift"

enum TEGiftGrabStageType {
  NORMAL = 0,
  JACKPOT = 1,
  SUPER_JACKPOT = 2,
}

struct TGiftGrabStage {
  1: optional string identifier
  2: optional string name
  3: optional i32 weight  // order of the stages, lower first
  4: optional list<string> cardReferences  // fewer than 4: the stage also contains a bust
  5: optional TEGiftGrabStageType type
}

struct TGiftGrabConfig {
  1: optional string id
  2: optional map<assets.TEAssetType, string> assetsMap
  // By role: "GIFT_GRAB_CARD_DESCRIPTION", "GIFT_GRAB_INFO_POPUP_TITLE",
  // "GIFT_GRAB_INFO_POPUP_DESCRIPTION".
  3: optional map<string, string> localizationKeysMap
  // By the number of the bust: 1, 2, 3, …; the last price applies to all further ones.
  4: optional item_references.TQuantifiedGameItemReferenceCurve recoveryItemCost
  // By the number of the additional game: 1, 2, 3, …; the last price applies to all further ones.
  5: optional item_references.TQuantifiedGameItemReferenceCurve costToPlayAgain
  6: optional i32 maxPlaysPerPeriod
  7: optional list<TGiftGrabStage> stages
  8: optional bool showFirstLoginPopup = true
}
