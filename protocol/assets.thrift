// Pictures, models, sounds, texts and links of the catalogue.
namespace * quib.protocol.assets

// The purpose of an entry in an assets map. The entry contains the id of an asset. For links, keys, ids and flags, the
// asset's path is the value itself.
enum TEAssetType {
  ICON = 0,  // for a league: the name of its colour palette
  MODEL = 1,  // an object template
  TAZO = 2,  // the token with a character's portrait
  MATERIAL = 3,
  PARTICLE = 4,
  BACKGROUND = 5,
  DEEP_LINK = 6,  // "fablorn://gamemodes/campaign?name=NAME"; the files …Links.cpp of the game have all
  SOUND = 7,
  TITLE_KEY = 8,
  DESCRIPTION_KEY = 9,
  GACHA_ROTATION_NAME = 10,
  GACHA_CHARACTER_GAME_ITEM_ID = 11,  // the character that the gacha features
  GACHA_IS_REGIONAL_BOOL = 12,  // "true" or "false"
  GACHA_BUTTON_IMAGE = 13,
  GACHA_SIDE_BUTTON = 14,
  GACHA_WHEEL = 15,  // an object template: "Assets/UI/Wheels/wheel.template"
  GACHA_SPIN_BUTTON = 16,
  REQUIRED_CHARACTERS_KEY = 17,
  CAMPAIGN_COVER_IMAGE = 18,
  CAMPAIGN_REGION_IMAGE = 19,
  FIND_RESOURCES = 20,
  UNLOCK_DESCRIPTION_KEY = 21,
  COLOR_SET = 22,
  LEAGUE_PROMOTION_IMAGE = 23,
  CAMPAIGN_LOC_BANNER = 24,  // a localization key
  CAMPAIGN_BANNER_ASSET = 25,
  CARD_BACKGROUND = 26,
  STAGE_ICON = 27,
  BOSS_DETAILS_IMAGE = 28,
  HOME_SCREEN_ASSET = 29,
  BATTLE_TOTEM = 30,
  BATTLE_TOTEM_IMAGE = 31,
  BOOST_GROUP_ICON_1 = 32,
  BOOST_GROUP_ICON_2 = 33,
  BOOST_GROUP_ICON_3 = 34,
  BOOST_GROUP_ICON_4 = 35,
  STORE_TAB_ICON = 36,
  GIFT_GRAB_CARD_BACKGROUND = 37,
  GIFT_GRAB_CARD_CHARACTER_IMAGE = 38,
  GIFT_GRAB_INFO_POPUP_BACKGROUND = 39,
  RIBBON = 40,
  ALLIANCE_CHECK_IN_ACTION_PENDING = 41,
  ALLIANCE_CHECK_IN_ACTION_DONE = 42,
  ALLIANCE_CHECK_IN_LAST_DAY_DONE = 43,
}

struct TAsset {
  1: optional string id
  2: optional string name
  3: optional string enginePath  // "Assets/UI/Icons/Materials/gold.svg"
}

struct TListAssetResponse {
  1: optional list<TAsset> assetList
}
