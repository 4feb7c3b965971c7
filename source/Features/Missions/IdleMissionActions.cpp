// The player's actions on the mission. Their result is predicted by the server's own rules, and shown at once. If the
// server refuses an action or doesn't respond, the action is undone, and the mission is requested again.

#include "framework/Messaging/MessageRouter.h"
#include "protocol/mission_requests.h"
#include "protocol/missions.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Characters/Models/GICharacterAttributeData.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsService.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Dialogs/DialogMessages.h"
#include "source/Game/Inventory/UndoableInventoryCommand.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using namespace Client;
using Prediction::IdleMissionPredictionService;

// ---- Requests to the server

void IdleMission::MarkAsDirty() {
  _isDirty = true;
  OnDirtyEvent.Raise();
  Morvent::MessageRouter::RaiseMessage(IdleMissionChangedMessage{});
}

// The service updates this mission before it calls back.
void IdleMission::Evaluate(Engine::Callback<void()> evaluated) {
  _service->RequestEvaluate([evaluated](const auto&) { evaluated(); }, {});
}

// If the mission has to be requested first, this locks the screen until the response, then calls `action`. Without a
// response nothing happens: the player has to tap again.
bool IdleMission::RefreshesFirst(bool isNeeded, Engine::Callback<void()> action) {
  if (!isNeeded && !_isDirty) return false;
  const SharedGuard lock = UIManagerUtils::Lock(true);
  _service->RequestEvaluate([action, lock](const auto&) { action(); }, [lock] {});
  return true;
}

// ---- Claims

void IdleMission::Claim(Shown shown) {
  if (RefreshesFirst(false, Engine::Bind(this, [this, shown] { Claim(shown); }))) return;
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  if (!HasUpdatedSeed || !_state.CanCollect(now)) return;
  const IdleMissionState before = _state;
  const Drops drops = EmptyVault(now);
  const Command command = ApplyPredicted(before, drops);
  StartClaimTimer();
  _service->RequestMissionClaim(EventKey, now, Confirm<TMissionsClaimRewardsResponse>(command), Undo(command));
  shown(drops);
  OnQuickClaimRefresh.Raise();
}

// The rewards are those of a fixed span of the event, whatever the time is now.
void IdleMission::QuickClaim(Shown shown) {
  if (RefreshesFirst(false, Engine::Bind(this, [this, shown] { QuickClaim(shown); }))) return;
  GIQuantifiedGameItemReference price;
  MissionsHelper::TryGetCurrentQuickClaimCost(QuickCollectCostCurve, QuickClaimCount(), price);
  const bool canPay = price.Amount <= The<InventoryFacade>()->GetItemQuantity(price.ItemId);
  if (!HasUpdatedSeed || !HasCharacterSelected() || !canPay) return;
  const int64_t time = EventStartTimestamp + QuickClaimTimeWindow * (QuickClaimCount() + 1);
  const Drops drops =
      MissionsHelper::ConvertGeneratedRewards(IdleMissionPredictionService::GenerateQuickIdleMissionRewards(
          _state.In(EventStartTimestamp, EventDuration, TimeVault), time, _seed, TierConfig.CharacterPieceGroupIds));
  const IdleMissionState before = _state;
  ++_state.QuickClaimCount;
  const Command command = ApplyPredicted(before, drops, price);
  _service->RequestQuickClaim(EventKey, time, Confirm<TMissionsQuickClaimRewardsResponse>(command), Undo(command));
  shown(drops);
  OnQuickClaimRefresh.Raise();
}

IdleMission::Drops IdleMission::EmptyVault(int64_t time) {
  const auto rewards = IdleMissionPredictionService::GenerateIdleMissionRewards(
      _state.In(EventStartTimestamp, EventDuration, TimeVault), time, _seed, TierConfig.CharacterPieceGroupIds,
      FallbackItemId);
  _state.Collect(rewards, time);
  return MissionsHelper::ConvertGeneratedRewards(rewards);
}

// ---- Characters

void IdleMission::AssignToons(std::span<const std::shared_ptr<GICharacterAttributeData>> characters, Shown shown) {
  Characters chosen;
  std::vector<std::string> ids;
  for (const auto& character : characters) {
    if (!character || int32_t(ids.size()) >= AvailableSlots) continue;
    chosen[ids.size()] = character;
    ids.push_back(character->GameItem->Id());
  }
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  const bool isVaultEmptied = _state.CanCollect(now);
  const auto action = Engine::Bind(this, [this, chosen, shown] { AssignToons(chosen, shown); });
  if (RefreshesFirst(isVaultEmptied && !HasUpdatedSeed, action)) return;

  const IdleMissionState before = _state;
  const Drops drops = isVaultEmptied ? EmptyVault(now) : Drops();
  _state.Assign(ids, now, EventStartTimestamp);
  _state.Characters = chosen;
  _state.AssignedToonsIds.clear();
  for (size_t i = 0; i < ids.size(); ++i) _state.AssignedToonsIds[int32_t(i + 1)] = ids[i];
  PredictPossibleRewards();
  const Command command = ApplyPredicted(before, drops);
  StartClaimTimer();
  _service->RequestAssignToons(EventKey, now, AssignedToonsIds(), Confirm<TMissionsAssignToonsResponse>(command),
                               Undo(command));
  OnToonsAssignedCallback.Raise(_state.Characters, drops);
  shown(drops);
  OnVaultRefresh.Raise();
  OnQuickClaimRefresh.Raise();
}

// Predicts what the server will send: of each group of items, every character can bring the one that suits this
// character.
void IdleMission::PredictPossibleRewards() {
  _state.PossibleRewards.clear();
  for (const auto& [number, id] : AssignedToonsIds()) {
    const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(id);
    for (int32_t tier = TierConfig.CurrentTier; character && tier <= TierConfig.MaxTier(); ++tier) {
      AddRewardsOf(*character, tier);
    }
  }
  MarkPreviews();
}

void IdleMission::AddRewardsOf(const CharacterDataInfo& character, int32_t tier) {
  for (auto [key, range] : TierConfig.PossibleRewardsRangeByTier[tier]) {
    const auto found = TierConfig.RewardItemGroups.find(key);
    const RewardItemGroup* group = found == TierConfig.RewardItemGroups.end() ? nullptr : &found->second;
    std::shared_ptr<GIModel> item;
    if (!group) {
      item = The<GameItemFacade>()->GetModelById(key);
    } else if (group->Type == EItemReferenceListBehaviorType::CharacterPiece) {
      const int32_t factor = TierConfig.PieceFactorOf(character.GameItemId());
      item = character.GICharPieces;
      range = {range.Min * factor, range.Max * factor};
    } else {
      item = group->GetItemFor(*character.GameItem);
    }
    if (item) {
      AddPossibleReward(tier, *item, group ? key : "", range);
    } else {
      QuibDebug::LogError("Could not find specific item for character " + character.GameItem->Name() +
                          " in item group. ItemGroupId: " + key + "!");
    }
  }
}

// ---- Until the server has responded

// A change of characters uses up the seed, too: the server's response brings the next one.
IdleMission::Command IdleMission::ApplyPredicted(const IdleMissionState& before, const Drops& drops,
                                                 const GIQuantifiedGameItemReference& price) {
  HasUpdatedSeed = false;
  _lastCommand = std::make_shared<ConsumableInventoryCommand>(
      The<InventoryService>(), price.Amount > 0 ? std::optional(price) : std::nullopt, drops,
      Engine::Bind(this, [this, before] { Restore(before); }));
  _unconfirmed.Add(_lastCommand);
  return _lastCommand;
}

void IdleMission::Restore(const IdleMissionState& before) {
  const bool areOthersThere = AssignedToonsIds() != before.AssignedToonsIds;
  _state = before;
  if (areOthersThere) OnToonsAssignedCallback.Raise(_state.Characters, {});
  OnVaultRefresh.Raise();
  OnQuickClaimRefresh.Raise();
}

Engine::Callback<void()> IdleMission::Undo(const Command& command) {
  return Engine::Bind(this, [this, command] { _unconfirmed.NotifyError(command); });
}

// The mission is updated only by the response to the last action, since earlier responses don't include it.
template <class TR>
ResponseListener<TR> IdleMission::Confirm(const Command& command) {
  return Engine::Bind(this, [this, command](const TR& response) {
    _unconfirmed.NotifySuccess(command);
    The<InventoryService>()->SyncPredictedPlayerItems();
    if (command != _lastCommand) return;
    if constexpr (std::same_as<TR, TMissionsAssignToonsResponse>) {
      ReadPlayer(response.PlayerSlots, &response.PossibleRewards, response.Seed);
    } else {
      ReadPlayer(response.PlayerSlots, nullptr, response.Seed);
    }
  });
}

}  // namespace Quib
