#include "source/Game/Catalogue/ThriftEnumConversion.h"

#include "protocol/assets.h"
#include "protocol/notifications.h"
#include "source/Game/Device/ELocalNotificationCategory.h"

namespace Quib {

// Converts by tables in the order of the server's numbers.
template <class E, size_t count, class Wire>
static E FromTable(const E (&table)[count], Wire value) {
  return size_t(value) < count ? table[size_t(value)] : E();
}
// Converts enumerations whose values have the same numbers.
template <class E, class Wire>
static E WithSameNumber(Wire value, E last) {
  return int32_t(value) >= 0 && int32_t(value) <= int32_t(last) ? E(value) : E();
}

EAssetType ThriftEnumConversion::ToEAssetType(Client::TEAssetType value) {
  using Wire = Client::TEAssetType;
  using Own = EAssetType;
  switch (value) {
    case Wire::ICON:
      return Own::Icon;
    case Wire::MODEL:
      return Own::Model;
    case Wire::TAZO:
      return Own::Tazo;
    case Wire::MATERIAL:
      return Own::Material;
    case Wire::PARTICLE:
      return Own::Particle;
    case Wire::BACKGROUND:
      return Own::Background;
    case Wire::DEEP_LINK:
      return Own::DeepLink;
    case Wire::SOUND:
      return Own::Sound;
    case Wire::TITLE_KEY:
      return Own::TitleKey;
    case Wire::DESCRIPTION_KEY:
      return Own::DescriptionKey;
    case Wire::GACHA_ROTATION_NAME:
      return Own::GachaRotationName;
    case Wire::GACHA_CHARACTER_GAME_ITEM_ID:
      return Own::GachaCharacterGameItemId;
    case Wire::GACHA_IS_REGIONAL_BOOL:
      return Own::GachaIsRegionalBool;
    case Wire::GACHA_BUTTON_IMAGE:
      return Own::GachaButtonImage;
    case Wire::GACHA_SIDE_BUTTON:
      return Own::GachaSideButton;
    case Wire::GACHA_WHEEL:
      return Own::GachaWheel;
    case Wire::GACHA_SPIN_BUTTON:
      return Own::GachaSpinButton;
    case Wire::REQUIRED_CHARACTERS_KEY:
      return Own::RequiredCharactersKey;
    case Wire::CAMPAIGN_COVER_IMAGE:
      return Own::CampaignCoverImage;
    case Wire::CAMPAIGN_REGION_IMAGE:
      return Own::CampaignRegionImage;
    case Wire::FIND_RESOURCES:
      return Own::FindResources;
    case Wire::UNLOCK_DESCRIPTION_KEY:
      return Own::UnlockDescriptionKey;
    case Wire::CAMPAIGN_LOC_BANNER:
      return Own::CampaignBannerKey;
    case Wire::CAMPAIGN_BANNER_ASSET:
      return Own::CampaignBannerAsset;
    case Wire::STORE_TAB_ICON:
      return Own::StoreTabIconAsset;
    case Wire::GIFT_GRAB_CARD_BACKGROUND:
      return Own::GiftGrabCardBackground;
    case Wire::GIFT_GRAB_CARD_CHARACTER_IMAGE:
      return Own::GiftGrabCardCharacterImage;
    case Wire::GIFT_GRAB_INFO_POPUP_BACKGROUND:
      return Own::GiftGrabInfoPopupBackground;
    case Wire::RIBBON:
      return Own::Ribbon;
    case Wire::ALLIANCE_CHECK_IN_ACTION_PENDING:
      return Own::CheckInActionPending;
    case Wire::ALLIANCE_CHECK_IN_ACTION_DONE:
      return Own::CheckInActionDone;
    case Wire::ALLIANCE_CHECK_IN_LAST_DAY_DONE:
      return Own::CheckInLastDayDone;
    default:
      return Own::Unknown;
  }
}

ECharacterRarity ThriftEnumConversion::ToECharacterRarity(Client::TEItemRarityQualifier value) {
  // The server calls a legendary character UNCOMMON.
  static constexpr ECharacterRarity table[] = {ECharacterRarity::Common, ECharacterRarity::Legendary,
                                               ECharacterRarity::Rare, ECharacterRarity::Epic};
  return FromTable(table, value);
}
EResourceQualifier ThriftEnumConversion::ToEResourceQualifier(Client::TEItemRarityQualifier value) {
  return WithSameNumber(value, EResourceQualifier::VeryRare);
}
ECrateRarity ThriftEnumConversion::ToECrateRarity(Client::TECrateRarity value) {
  return WithSameNumber(value, ECrateRarity::Diamond);
}
CurrencyBehaviour ThriftEnumConversion::ToCurrencyBehaviour(Client::TECurrencyBehaviour value) {
  // An unknown kind must not count as gold.
  constexpr auto ordinary = CurrencyBehaviour::WebPortal;
  return int32_t(value) >= 0 && int32_t(value) < int32_t(ordinary) ? CurrencyBehaviour(value) : ordinary;
}
TokenBehaviour ThriftEnumConversion::ToTokenBehaviour(Client::TETokenBehaviour value) {
  return WithSameNumber(value, TokenBehaviour::PvE);
}
EItemReferenceListBehaviorType ThriftEnumConversion::ToEItemReferenceListBehaviorType(
    Client::TEItemReferenceListBehaviorType value) {
  return WithSameNumber(value, EItemReferenceListBehaviorType::DropAmountDontAggregate);
}

ELiveOpsEventState ThriftEnumConversion::ToELiveOpsEventState(Client::TELiveOpsEventState value) {
  return WithSameNumber(value, ELiveOpsEventState::End);
}
ELiveOpsEventState ThriftEnumConversion::ToEArenaLiveOpsEventState(Client::TELiveOpsEventState value) {
  // A new event, 0, is shown as a preview.
  return int32_t(value) == 0 ? ELiveOpsEventState::Preview : ToELiveOpsEventState(value);
}

ELocalNotificationCategory ThriftEnumConversion::ToELocalNotificationCategory(
    Client::TELocalNotificationCategory value) {
  using Wire = Client::TELocalNotificationCategory;
  if (value <= Wire::ENERGY) return WithSameNumber(value, ELocalNotificationCategory::Energy);
  if (value < Wire::CAMPAIGN_ENERGY) return {};  // the categories between them no longer exist
  return WithSameNumber(int32_t(value) - 2, ELocalNotificationCategory::AllianceWarsGameEnergy);
}

EStoreIdentifier ThriftEnumConversion::ToEStoreIdentifier(Client::TEStoreIdentifier value) {
  using Own = EStoreIdentifier;
  // A store that names no kind sells buildings.
  static constexpr Own table[] = {Own::Buildings,     Own::Crates,         Own::Gems,           Own::Gold,
                                  Own::Tickets,       Own::Buildings,      Own::Toon,           Own::SpecialOffer,
                                  Own::GenericStore1, Own::GenericStore2,  Own::GenericStore3,  Own::GenericStore4,
                                  Own::GenericStore5, Own::GenericStore6,  Own::GenericStore7,  Own::GenericStore8,
                                  Own::GenericStore9, Own::GenericStore10, Own::Potions,        Own::Offerwall,
                                  Own::League,        Own::AllianceWars,   Own::PromotionGacha, Own::PromotionRotation,
                                  Own::HiddenStore};
  return FromTable(table, value);
}
EBannerType ThriftEnumConversion::ToEBannerType(Client::TEStoreBanner value) {
  return WithSameNumber(value, EBannerType::Timer);
}

EPrioritizedElementDescriptionType ThriftEnumConversion::ToDescriptionType(
    Client::TEPrioritizedElementDescriptionType value) {
  return WithSameNumber(value, EPrioritizedElementDescriptionType::Text);
}
EPrioritizedElementVisibility ThriftEnumConversion::ToVisibility(Client::TEPrioritizedElementVisibility value) {
  return WithSameNumber(value, EPrioritizedElementVisibility::Unavailable);
}

}  // namespace Quib
