#include "source/Features/Missions/IdleMission.h"

#include "protocol/mission_requests.h"
#include "protocol/missions.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Missions/MissionsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;

static constexpr int32_t _maxSlots = IdleMissionState::MAX_SLOT_COUNT;
static constexpr float _vaultRefreshInterval = 183;  // seconds: a little more than a vault needs to hold something

IdleMission::IdleMission(const TMissionsEvaluateResponse& response, MissionsService& service) : _service(&service) {
  Update(response);
}

// ---- The server's state

// The player's state is read last: it raises events, whose listeners must find all the rest up to date.
void IdleMission::Update(const TMissionsEvaluateResponse& response) {
  const TIdleMissionPlayerState& player = *response.PlayerIdleState;
  ReadConfig(*response.Config);
  TierConfig.Update(*response.Config, GetResetMultiplier(), player.HighestCollectionPower);
  EventKey = player.EventKey;
  TimeVault = player.TimeVault;
  _state.QuickClaimCount = player.QuickClaimCount;
  _state.LastInteractionTimestamp = player.LastInteractionTimestamp;
  _isDirty = false;
  ReadPlayer(player.EventSlotRewards, &response.Config->PossibleRewards, player.Seed);
}

void IdleMission::ReadPlayer(const PlayerSlots& slots, const RewardsByTier* rewards, int64_t seed) {
  const auto before = AssignedToonsIds();
  if (rewards || !slots.empty()) ReadSlots(slots);
  if (rewards) ReadRewards(*rewards, slots);
  if (HasCharacterSelected()) {
    if (!_timer) StartClaimTimer();
    _seed = seed;
    HasUpdatedSeed = true;
    OnSeedUpdated.Raise();
  }
  if (AssignedToonsIds() != before) OnToonsAssignedCallback.Raise(_state.Characters, {});
}

void IdleMission::ReadConfig(const TIdleMissionConfig& config) {
  EventId = config.EventId;
  EventStartTimestamp = config.EventStartTimestamp;
  EventDuration = config.EventDuration;
  EventResetTime = config.EventResetTime;
  FallbackItemId = config.FallbackItemId;
  QuickClaimTimeWindow = config.QuickClaimTimeWindow;
  QuickCollectCostCurve = MissionsHelper::ParseQuickClaimCostCurveByTierLevel(*config.QuickClaimCostCurve);
  SlotsUnlockCurve = {config.IdleSlotsUnlockCurve.begin(), config.IdleSlotsUnlockCurve.end()};
  AvailableSlots = CountOpenSlots();
  _eventMinimumDropsPerReward.clear();
  if (const auto minimumDrops = config.EventMinimumDropsPerReward.find(1);
      minimumDrops != config.EventMinimumDropsPerReward.end()) {
    _eventMinimumDropsPerReward = {minimumDrops->second.begin(), minimumDrops->second.end()};
  }
}

void IdleMission::ReadSlots(const PlayerSlots& slots) {
  const auto before = std::exchange(_state.Slots, {});
  _state.Characters = {};
  _state.AssignedToonsIds.clear();
  for (const auto& [number, record] : slots) {
    if (number < 1 || number > AvailableSlots) continue;
    const auto index = size_t(number - 1);
    auto& slot = _state.Slots[index].emplace();
    if (before[index]) slot = *before[index];
    slot.AssignedToon = record.AssignedToon;
    slot.LastAssignedTimestamp = record.LastAssignedTimestamp;
    slot.LostTime = record.LostTime;
    slot.GrantedRewards = {record.GrantedRewards.begin(), record.GrantedRewards.end()};
    if (slot.AssignedToon.empty()) continue;
    _state.AssignedToonsIds[number] = slot.AssignedToon;
    if (const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(slot.AssignedToon)) {
      _state.Characters[index] = character->GetAttributes();
    }
  }
}

// ---- Rewards

void IdleMission::ReadRewards(const RewardsByTier& rewards, const PlayerSlots& slots) {
  _state.PossibleRewards.clear();
  for (auto& slot : _state.Slots) {
    if (slot) slot->PossibleRewards.clear();
  }
  for (const auto& [tier, ofSlots] : rewards) {
    if (tier < TierConfig.CurrentTier) continue;
    for (const auto& [number, ofSlot] : ofSlots) {
      if (!AssignedToonsIds().contains(number)) continue;
      for (const TMissionRewardItem& possibleReward : ofSlot.PossibleRewards) {
        if (const auto item = The<GameItemFacade>()->GetModelById(possibleReward.ItemId)) {
          AddPossibleReward(tier, *item, possibleReward.ItemGroupId, {possibleReward.Min, possibleReward.Max});
        } else {
          QuibDebug::LogError("A mission's reward is not in the catalogue: " + possibleReward.ItemId);
        }
      }
    }
    if (tier == TierConfig.CurrentTier) ReadDrawnRewards(ofSlots, slots);
  }
  MarkPreviews();
}

// The amounts of several characters are added up.
void IdleMission::AddPossibleReward(int32_t tier, const GIModel& item, const std::string& groupId,
                                    TierConfig::Range range) {
  PossibleReward& reward = _state.PossibleRewards[tier][item.Id()];
  if (reward.ItemId.empty()) reward = {item.Type(), item.Id(), groupId, tier};
  reward.Min += TierConfig.ResetMultiplier * range.Min;
  reward.Max += TierConfig.ResetMultiplier * range.Max;
}

void IdleMission::MarkPreviews() {
  const auto& own = _state.PossibleRewards[TierConfig.CurrentTier];
  for (auto& [tier, rewards] : _state.PossibleRewards) {
    for (auto& [item, reward] : rewards) reward.IsPreview = !own.contains(item);
  }
}

// Only what the server has drawn for the whole event can drop.
void IdleMission::ReadDrawnRewards(const RewardsOfSlots& rewards, const PlayerSlots& slots) {
  for (const auto& [number, ofSlot] : rewards) {
    if (!AssignedToonsIds().contains(number)) continue;
    const auto& drawn = slots.at(number).EventActualDropsPerReward;
    auto& slot = *_state.Slots[size_t(number - 1)];
    slot.CharacterPieceMultiplier = TierConfig.PieceFactorOf(slot.AssignedToon);
    for (const TMissionRewardItem& possibleReward : ofSlot.PossibleRewards) {
      const std::string& key = MissionsHelper::GetRewardKey(possibleReward);
      const auto actual = drawn.find(key);
      const auto least = _eventMinimumDropsPerReward.find(key);
      if (actual == drawn.end() || least == _eventMinimumDropsPerReward.end()) continue;
      auto& reward = slot.PossibleRewards.emplace_back();
      reward.ItemId = possibleReward.ItemId;
      if (!possibleReward.ItemGroupId.empty()) reward.ItemGroupId = possibleReward.ItemGroupId;
      reward.Min = least->second;
      reward.Actual = actual->second;
    }
  }
}

void IdleMission::GetPossibleRewardsForTierNonAlloc(int32_t tier, PossibleReward::List& rewards) const {
  rewards.clear();
  const auto ofTier = _state.PossibleRewards.find(tier);
  if (ofTier == _state.PossibleRewards.end()) return;
  for (const auto& [item, reward] : ofTier->second) rewards.push_back(reward);
  std::ranges::stable_sort(rewards, {},
                           [](const PossibleReward& reward) { return std::pair(reward.IsPreview, reward.Type); });
}

// ---- Time

int64_t IdleMission::GetEventRemainingTime() const {
  return EventStartTimestamp + EventDuration - The<GlobalTimeFacade>()->ServerTime();
}

int32_t IdleMission::GetResetMultiplier() const {
  return EventResetTime < 1 ? 1 : int32_t(std::max<int64_t>(1, EventDuration / EventResetTime));
}

void IdleMission::StartClaimTimer() {
  if (!_timer) _timer = TimedExecution::Create(Engine::Bind(this, [this] { OnVaultRefresh.Raise(); }));
  _timer->SetDelay(_vaultRefreshInterval);
  _timer->Start();
}

// ---- Places

int32_t IdleMission::CountOpenSlots() const {
  const int32_t level = The<InventoryFacade>()->PlayerExperience.Level;
  return std::min(_maxSlots, MissionsHelper::GetAvailableSlotCount(SlotsUnlockCurve, level));
}

bool IdleMission::HasNewSlots() {
  PreviousSlots = std::exchange(AvailableSlots, CountOpenSlots());
  return AvailableSlots != PreviousSlots;
}

std::shared_ptr<GIItemDropEntity> IdleMission::GetSlotItemDrop() {
  return std::make_shared<GIItemDropEntity>("missions_slots", 1, false, true);
}

std::shared_ptr<GICharacterAttributeData> IdleMission::GetCharacterAtIndex(uint32_t index) const {
  return index < _state.Characters.size() ? _state.Characters[index] : nullptr;
}

uint32_t IdleMission::GetSelectedCharactersCount() const {
  return uint32_t(std::ranges::count_if(_state.Characters, [](const auto& character) { return character != nullptr; }));
}

}  // namespace Quib
