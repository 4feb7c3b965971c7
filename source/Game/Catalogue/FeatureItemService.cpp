#include "source/Game/Catalogue/FeatureItemService.h"

#include "engine/core/Error.h"
#include "framework/Messaging/MessageRouter.h"
#include "protocol/endpoints/platform.h"
#include "protocol/feature_switches.h"
#include "source/Game/Inventory/InventoryItemsMessage.h"
#include "source/Game/Inventory/InventoryMessages.h"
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

static constexpr int32_t _mostEmptyAnswers = 5;

void FeatureItemService::RequestGameFeatures(Engine::Callback<void(const FeatureMap&)> callback) {
  auto take = [this,
               callback = std::move(callback)](const TypedParsedServiceResponse<TListPlayerFeaturesResponse>& reply) {
    const Answer features = reply.ServiceResponse();
    if (features && features->FeatureMap.IsSet()) {
      _features = features;
    } else if (Status != EStatus::Ready && ++_emptyAnswers < _mostEmptyAnswers) {  // nothing could be played
      return RequestGameFeatures(callback);
    }
    Status = EStatus::Ready;
    OnFeaturesReceived.Raise(_features);
    callback(GetFeatureMap());
  };
  auto fail = [this] {
    if (Status != EStatus::Ready) Status = EStatus::Error;
  };
  Call<ListPlayerFeatures>({.Group = EServiceErrorGroup::GameItem,
                            .Priority = RequestQueue::High,
                            .AsksAgain = Status == EStatus::Ready,  // else the game begins anew
                            .StartNeedsIt = true},
                           Engine::Bind(this, std::move(take)), Engine::Bind(this, fail));
}

const FeatureItemService::FeatureMap& FeatureItemService::GetFeatureMap() const { return _features->FeatureMap; }

// ---- The player's

static constexpr std::pair<EPlayerItemType, PlayerFeatureType> _unlockers[] = {
    {EPlayerItemType::AllianceUnlocker, PlayerFeatureType::Alliance},
    {EPlayerItemType::CompetitivePlayUnlocker, PlayerFeatureType::CompetitivePlay},
    {EPlayerItemType::BankUnlocker, PlayerFeatureType::Bank},
    {EPlayerItemType::LeaderboardUnlocker, PlayerFeatureType::Leaderboards},
    {EPlayerItemType::SoloStarCrateUnlocker, PlayerFeatureType::SoloStarCrate},
    {EPlayerItemType::ArenaUnlocker, PlayerFeatureType::ArenaTournaments},
    {EPlayerItemType::StatBoostV1Unlocker, PlayerFeatureType::StatBoostV1},
    {EPlayerItemType::AllianceWarsUnlocker, PlayerFeatureType::AllianceWars},
    {EPlayerItemType::StatBoostV2Unlocker, PlayerFeatureType::StatBoostV2},
    {EPlayerItemType::AdvancedTuneUpsUnlocker, PlayerFeatureType::AdvancedTuneUps},
    {EPlayerItemType::CharacterPromotionUnlocker, PlayerFeatureType::CharacterPromotion},
    {EPlayerItemType::GiftGrabUnlocker, PlayerFeatureType::GiftGrab},
    {EPlayerItemType::GadgetsUnlocker, PlayerFeatureType::Gadgets},
    {EPlayerItemType::TeamTabsUnlocker, PlayerFeatureType::TeamTabs},
    {EPlayerItemType::ZaphAllianceUnlocker, PlayerFeatureType::ZaphAlliance},
    {EPlayerItemType::IdleMissionUnlocker, PlayerFeatureType::IdleMission}};

static PlayerFeatureType FeatureOf(EPlayerItemType unlocker) {  // Invalid: the item unlocks no feature
  auto found = std::ranges::find(_unlockers, unlocker, &std::pair<EPlayerItemType, PlayerFeatureType>::first);
  return found == std::end(_unlockers) ? PlayerFeatureType::Invalid : found->second;
}

PlayerFeatureType FeatureItemService::GetFeatureTypeFromPlayerItemType(EPlayerItemType playerItemType) {
  PlayerFeatureType feature = FeatureOf(playerItemType);
  if (feature == PlayerFeatureType::Invalid) {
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
    if (feature == PlayerFeatureType::Invalid || IsPlayerFeatureAvailable(feature)) continue;
    _available |= 1u << int32_t(feature);
    Morvent::MessageRouter::RaiseMessage(FeatureUnlockedMessage{item->Type});
  }
}

}  // namespace Quib
