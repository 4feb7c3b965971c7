#include "source/Game/Catalogue/FeatureItemService.h"

#include "engine/core/Error.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/platform.h"
#include "protocol/feature_switches.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/Items/PlayerItem.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static const ClientServices::Entry<FeatureItemService> _entry(2);

FeatureItemService::FeatureItemService(ClientServices& parent)
    : IClientSubService(parent), _features(std::make_shared<const TListPlayerFeaturesResponse>()) {}

// ---- The game's features

void FeatureItemService::Initialize() {
  Status = EStatus::Initializing;
  RequestGameFeatures();
}

static constexpr int32_t _maxEmptyResponses = 5;

void FeatureItemService::RequestGameFeatures(Engine::Callback<void(const FeatureMap&)> callback) {
  auto handleReply =
      [this, callback = std::move(callback)](const TypedParsedServiceResponse<TListPlayerFeaturesResponse>& reply) {
        const Response features = reply.ServiceResponse();
        if (features && features->FeatureMap.IsSet()) {
          _features = features;
        } else if (Status != EStatus::Ready && ++_emptyResponses < _maxEmptyResponses) {
          return RequestGameFeatures(callback);  // without any, nothing can be played
        }
        Status = EStatus::Ready;
        OnFeaturesReceived.Raise(_features);
        callback(GetFeatureMap());
      };
  auto handleFailure = [this] {
    if (Status != EStatus::Ready) Status = EStatus::Error;
  };
  Call<ListPlayerFeatures>(
      {.Group = EServiceErrorGroup::GameItem,
       .Priority = RequestQueue::High,
       .ShouldRetryEachMinute = Status == EStatus::Ready,  // during the start, the game restarts instead
       .IsNeededToStart = true},
      Engine::Bind(this, std::move(handleReply)), Engine::Bind(this, handleFailure));
}

const FeatureItemService::FeatureMap& FeatureItemService::GetFeatureMap() const { return _features->FeatureMap; }

// ---- The player's

template <auto part>
static const std::string* IdOf(const TGameFeature& feature) {  // null if it is another feature
  return (feature.*part).IsSet() ? &(feature.*part)->Id : nullptr;
}

using enum PlayerFeatureType;
struct Unlocker {
  const std::string* (*IdOf)(const TGameFeature&);
  EPlayerItemType Item;
  PlayerFeatureType Feature;
};
static constexpr Unlocker _unlockers[] = {
    {IdOf<&TGameFeature::ArenaFeature>, EPlayerItemType::ArenaUnlocker, ArenaTournaments},
    {IdOf<&TGameFeature::AllianceWarsFeature>, EPlayerItemType::AllianceWarsUnlocker, AllianceWars},
    {IdOf<&TGameFeature::StatBoostFeature>, EPlayerItemType::StatBoostV1Unlocker, StatBoostV1},
    {IdOf<&TGameFeature::StatBoostFeatureV2>, EPlayerItemType::StatBoostV2Unlocker, StatBoostV2},
    {IdOf<&TGameFeature::SoloCrateFeature>, EPlayerItemType::SoloStarCrateUnlocker, SoloStarCrate},
    {IdOf<&TGameFeature::AllianceFeature>, EPlayerItemType::AllianceUnlocker, Alliance},
    {IdOf<&TGameFeature::BankFeature>, EPlayerItemType::BankUnlocker, Bank},
    {IdOf<&TGameFeature::CompetitivePlayFeature>, EPlayerItemType::CompetitivePlayUnlocker, CompetitivePlay},
    {IdOf<&TGameFeature::LeaderboardFeature>, EPlayerItemType::LeaderboardUnlocker, Leaderboards},
    {IdOf<&TGameFeature::AdvancedTuneUpsFeature>, EPlayerItemType::AdvancedTuneUpsUnlocker, AdvancedTuneUps},
    {IdOf<&TGameFeature::PromotionFeature>, EPlayerItemType::CharacterPromotionUnlocker, CharacterPromotion},
    {IdOf<&TGameFeature::GiftGrabFeature>, EPlayerItemType::GiftGrabUnlocker, GiftGrab},
    {IdOf<&TGameFeature::GadgetsFeature>, EPlayerItemType::GadgetsUnlocker, Gadgets},
    {IdOf<&TGameFeature::TeamsFeature>, EPlayerItemType::TeamTabsUnlocker, TeamTabs},
    {IdOf<&TGameFeature::ZaphAllianceFeature>, EPlayerItemType::ZaphAllianceUnlocker, ZaphAlliance},
    {IdOf<&TGameFeature::IdleMissionFeature>, EPlayerItemType::IdleMissionUnlocker, IdleMission}};

std::vector<std::shared_ptr<PlayerItem>> FeatureItemService::UnlockersOf(const FeatureMap& features) {
  std::vector<std::shared_ptr<PlayerItem>> unlockers;
  for (const auto& [feature, isUnlocked] : features) {
    for (const Unlocker& unlocker : _unlockers) {
      const std::string* id = isUnlocked ? unlocker.IdOf(feature) : nullptr;
      if (id) unlockers.push_back(std::make_shared<PlayerItem>(*id, *id, unlocker.Item, 1));
    }
  }
  return unlockers;
}

static PlayerFeatureType FeatureOf(EPlayerItemType item) {  // Invalid if the item unlocks no feature
  auto found = std::ranges::find(_unlockers, item, &Unlocker::Item);
  return found == std::end(_unlockers) ? Invalid : found->Feature;
}

PlayerFeatureType FeatureItemService::GetFeatureTypeFromPlayerItemType(EPlayerItemType playerItemType) {
  PlayerFeatureType feature = FeatureOf(playerItemType);
  if (feature == Invalid) {
    throw Engine::ArgumentError("playerItemType: " + Engine::EnumName(playerItemType) + " unlocks no feature.");
  }
  return feature;
}

bool FeatureItemService::IsPlayerFeatureAvailable(PlayerFeatureType feature) const {
  return int32_t(feature) >= 0 && int32_t(feature) < 32 && (_available >> int32_t(feature) & 1) != 0;
}

void FeatureItemService::UpdatePlayerFeatures(const InventoryItemsMessage& message) {
  for (const auto& item : message.Items) {
    PlayerFeatureType feature = FeatureOf(item->Type);
    if (feature == Invalid || IsPlayerFeatureAvailable(feature)) continue;
    _available |= 1u << int32_t(feature);
    Morvent::MessageRouter::RaiseMessage(FeatureUnlockedMessage{item->Type});
  }
}

}  // namespace Quib
