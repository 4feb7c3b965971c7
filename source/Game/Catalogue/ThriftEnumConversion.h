#pragma once

#include "source/Game/Catalogue/Models/GameItemEnumerations.h"

namespace Quib {

namespace Client {
enum class TEAssetType : int32_t;
enum class TECrateRarity : int32_t;
enum class TECurrencyBehaviour : int32_t;
enum class TEItemRarityQualifier : int32_t;
enum class TEItemReferenceListBehaviorType : int32_t;
enum class TELiveOpsEventState : int32_t;
enum class TELocalNotificationCategory : int32_t;
enum class TEPrioritizedElementDescriptionType : int32_t;
enum class TEPrioritizedElementVisibility : int32_t;
enum class TEStoreBanner : int32_t;
enum class TEStoreIdentifier : int32_t;
enum class TETokenBehaviour : int32_t;
}  // namespace Client
enum class ELocalNotificationCategory : int32_t;

// Converts the server's enumerations to the game's own. Unknown values become 0, except for those of currencies.
struct ThriftEnumConversion {
  static EAssetType ToEAssetType(Client::TEAssetType value);
  static ECharacterRarity ToECharacterRarity(Client::TEItemRarityQualifier value);
  static EResourceQualifier ToEResourceQualifier(Client::TEItemRarityQualifier value);
  static ECrateRarity ToECrateRarity(Client::TECrateRarity value);
  static CurrencyBehaviour ToCurrencyBehaviour(Client::TECurrencyBehaviour value);
  static TokenBehaviour ToTokenBehaviour(Client::TETokenBehaviour value);
  static EItemReferenceListBehaviorType ToEItemReferenceListBehaviorType(Client::TEItemReferenceListBehaviorType value);
  static ELiveOpsEventState ToELiveOpsEventState(Client::TELiveOpsEventState value);
  static ELiveOpsEventState ToEArenaLiveOpsEventState(Client::TELiveOpsEventState value);
  static ELocalNotificationCategory ToELocalNotificationCategory(Client::TELocalNotificationCategory value);
  static EStoreIdentifier ToEStoreIdentifier(Client::TEStoreIdentifier value);
  static EBannerType ToEBannerType(Client::TEStoreBanner value);
  static EPrioritizedElementDescriptionType ToDescriptionType(Client::TEPrioritizedElementDescriptionType value);
  static EPrioritizedElementVisibility ToVisibility(Client::TEPrioritizedElementVisibility value);
};

}  // namespace Quib
