#pragma once

#include "client/SortedMap.h"
#include "engine/core/Type.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

namespace Client {
struct TGameFeature;
struct TListPlayerFeaturesResponse;
}  // namespace Client
class PlayerItem;
struct InventoryItemsMessage;
enum class EPlayerItemType : int32_t;

ENUM(PlayerFeatureType, Invalid = -1, Alliance = 0, CompetitivePlay = 1, Bank = 2, Leaderboards = 3, SoloStarCrate = 4,
     ArenaTournaments = 5, AllianceWars = 6, StatBoostV1 = 7, StatBoostV2 = 8, AdvancedTuneUps = 9,
     CharacterPromotion = 10, GiftGrab = 11, Gadgets = 12, TeamTabs = 13, ZaphAlliance = 14, IdleMission = 15);

// Knows which features the game has, and which of them the player has unlocked: those whose unlocker is in the
// inventory.
class FeatureItemService : public IClientSubService {
 public:
  using FeatureMap = Client::SortedMap<Client::TGameFeature, bool>;

  using Response = std::shared_ptr<const Client::TListPlayerFeaturesResponse>;

  explicit FeatureItemService(ClientServices& parent);
  void Initialize() override;

  void RequestGameFeatures(Engine::Callback<void(const FeatureMap&)> callback = {});
  const FeatureMap& GetFeatureMap() const;

  // The unlocker item for each feature that the player has.
  static std::vector<std::shared_ptr<PlayerItem>> UnlockersOf(const FeatureMap& features);
  bool IsPlayerFeatureAvailable(PlayerFeatureType feature) const;
  void UpdatePlayerFeatures(const InventoryItemsMessage& message);  // raises a message once for each new feature
  // Throws ArgumentError if the item unlocks no feature.
  static PlayerFeatureType GetFeatureTypeFromPlayerItemType(EPlayerItemType playerItemType);

  Engine::Event<const Response&> OnFeaturesReceived;

 private:
  Response _features;           // never null
  uint32_t _available = 0;      // a bit for each PlayerFeatureType
  int32_t _emptyResponses = 0;  // responses without any feature
};

}  // namespace Quib
