// The maps of a war, and the members' preparations for it.

#include <algorithm>

#include "engine/render/Texture.h"
#include "protocol/player_gadgets.h"
#include "protocol/war_state.h"
#include "source/Features/Alliance/AllianceFlagPaletteAsset.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/AllianceWars/AllianceWarsFacade.h"
#include "source/Features/AllianceWars/AllianceWarsPusherService.h"
#include "source/Features/AllianceWars/AllianceWarsServiceOnline.h"
#include "source/Features/AllianceWars/Models/AllianceWarsEventData.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Catalogue/AssetFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

// ---- The maps

Engine::Ref<WarMapStateInfo> AllianceWarsFacade::GetMapData(Id allianceId) const {
  return _eventData ? _eventData->GetMapData(allianceId) : nullptr;
}
std::shared_ptr<WarMapConfig> AllianceWarsFacade::GetWarMapConfig() const {
  return _eventData ? _eventData->Configuration->WarMap : nullptr;
}
bool AllianceWarsFacade::IsCharacterDefending(Id nodeId, Id characterId) const {
  return _eventData && _eventData->IsCharacterDefending(nodeId, characterId);
}

int32_t AllianceWarsFacade::GetCurrentMapPreviewIndex() const {
  if (!_eventData) return -1;
  const auto& previews = _eventData->Configuration->WarMapPreviews;
  const auto map = GetWarMapConfig();
  const auto count = int32_t(_eventData->AptPlayersList.size());
  for (size_t i = 0; i < previews.size(); ++i) {
    const bool isTooSmall = i + 1 < previews.size() && count >= previews[i + 1].MinEligiblePlayers;
    const bool fits = map ? previews[i].MapId == map->Id : count >= previews[i].MinEligiblePlayers && !isTooSmall;
    if (fits) return int32_t(i);
  }
  return -1;
}
AllianceWarsFacade::Preview AllianceWarsFacade::GetCurrentWarMapPreviewData() const {
  const int32_t index = GetCurrentMapPreviewIndex();
  return index < 0 ? nullptr : &_eventData->Configuration->WarMapPreviews[size_t(index)];
}
AllianceWarsFacade::Preview AllianceWarsFacade::TryGetNextMap(
    const std::vector<AllianceWarsWarMapPreviewData>& previews, int32_t currentMapIndex) {
  const auto next = size_t(std::max(currentMapIndex, -1) + 1);
  return next < previews.size() ? &previews[next] : nullptr;
}

// ---- Flags

void AllianceWarsFacade::GetAllianceFlagAndColors(const WarNodeStateInfo& node, FlagLoaded flagLoaded,
                                                  PaletteLoaded paletteLoaded) {
  const auto war = GetWarGroupStateInfo();
  const auto alliance = war ? war->GetPlayerItemAlliance(node.AllianceId) : nullptr;
  if (alliance) GetAllianceFlagAndColors(*alliance, std::move(flagLoaded), std::move(paletteLoaded));
}

void AllianceWarsFacade::GetAllianceFlagAndColors(const PlayerItemAlliance& alliance, FlagLoaded flagLoaded,
                                                  PaletteLoaded paletteLoaded) {
  UnloadFlag();
  const auto assets = The<AssetFacade>();
  _flagTextureHandle = assets->GetAssetByIdAsync(
      alliance.FlagSourceId,
      [flagLoaded, id = alliance.FlagSourceId](const AssetHandleRef& handle) {
        flagLoaded(handle->Asset().As<Engine::Texture>(), id);
      },
      "UI/Textures/Alliance/Flag_Source");
  _flagPaletteHandle = assets->GetAssetByIdAsync(
      alliance.FlagPaletteId,
      [paletteLoaded, id = alliance.FlagPaletteId](const AssetHandleRef& handle) {
        paletteLoaded(handle->Asset().As<AllianceFlagPaletteAsset>(), id);
      },
      "UI/Textures/Alliance/Flag_Palettes");
}

void AllianceWarsFacade::UnloadFlag() {
  for (AssetHandleRef* handle : {&_flagTextureHandle, &_flagPaletteHandle}) {
    if (const auto loaded = std::exchange(*handle, nullptr)) loaded->Unload();
  }
}

// ---- Changes by members. The server responds with the node's new state

std::string AllianceWarsFacade::WarGroupId() const {
  const auto war = GetWarGroupStateInfo();
  return war ? war->Identifier : "";
}

void AllianceWarsFacade::UpdateNode(Id allianceId, Id nodeId, const Client::TWarNodeState& state, int64_t serverTime) {
  const auto map = GetMapData(allianceId);
  const auto node = map ? map->GetNode(nodeId) : nullptr;
  if (!node) return;  // another war has begun
  if (const auto& invasion = GetWarGroupStateInfo()->Invasion; invasion && _eventData->IsInvasionPhase()) {
    const auto wins = invasion->WinsPerNode.find(nodeId);
    node->PlayerWins = wins == invasion->WinsPerNode.end() ? 0 : wins->second;
  }
  node->Apply(state, serverTime);
}

// Without a response it is unknown whether the server has acted, so the war is reloaded.
FailureListener AllianceWarsFacade::MakeReloadAfterFailure(Failed failed) {
  return Engine::Bind(this, [this, failed = std::move(failed)](const Client::ErrorResponse& error) {
    failed(&error);
    if (!error.IsRefusal()) EvaluatePhaseChanged();
  });
}

void AllianceWarsFacade::Enlist(Done callback, Failed errorCallback) {
  if (!_eventData) return;
  auto handleEnlisted = [this, eventId = _eventData->Identifier, callback = std::move(callback)] {
    // The war may have been reloaded meanwhile, with a state from before the enlistment.
    if (_eventData && _eventData->Identifier == eventId) _eventData->IsEnlisted = true;
    callback();
    EvaluatePhaseChanged();
  };
  _allianceWarsService->Enlist(_eventData->Identifier, Engine::Bind(this, std::move(handleEnlisted)),
                               MakeReloadAfterFailure(std::move(errorCallback)));
}

void AllianceWarsFacade::SetMinimumRole(const WarNodeStateInfo& node, ERoleInAlliance role) {
  if (!_eventData) return;
  auto update = [this, allianceId = node.AllianceId, id = node.Id](const Client::TWarNodeState& state, int64_t time) {
    UpdateNode(allianceId, id, state, time);
  };
  _allianceWarsService->UpdateNodeRestriction(_eventData->Identifier, WarGroupId(), node.Id, role,
                                              Engine::Bind(this, std::move(update)));
}
void AllianceWarsFacade::UnlockNode(const WarNodeStateInfo& node) { SetMinimumRole(node, ERoleInAlliance::Member); }
void AllianceWarsFacade::LockNode(const WarNodeStateInfo& node) {
  if (node.Config) SetMinimumRole(node, node.Config->MinimumRole);
}

// Takes the node's state from the response, then calls `then`.
Engine::Callback<void(const Client::TWarNodeState&, int64_t)> AllianceWarsFacade::MakeOwnNodeUpdate(Id nodeId,
                                                                                                    Done then) {
  return Engine::Bind(this, [this, id = nodeId, then = std::move(then)](const auto& state, int64_t serverTime) {
    UpdateNode("", id, state, serverTime);
    then();
  });
}

void AllianceWarsFacade::AssignToNode(Id nodeId, const Teams& defenders, Done successCallback) {
  if (!_eventData) return;
  std::map<int32_t, std::vector<std::string>> teams;
  for (const auto& team : defenders) teams[int32_t(teams.size()) + 1] = team->GetCharacterIds(false, true);
  _gadgetService->RequestUpdateGadgets();  // before the assignment: the server accepts no gadget changes of defenders
  _allianceWarsService->AssignToNode(_eventData->Identifier, WarGroupId(), nodeId, teams,
                                     MakeOwnNodeUpdate(nodeId, std::move(successCallback)), {});
}

void AllianceWarsFacade::ReorderToNode(Id nodeId, const std::map<int32_t, int32_t>& defendersOrder,
                                       Done successCallback) {
  if (!_eventData) return;
  std::vector<int32_t> order;
  for (const auto& [place, team] : defendersOrder) order.push_back(team);
  _allianceWarsService->ReorderDefenders(_eventData->Identifier, WarGroupId(), nodeId, order,
                                         MakeOwnNodeUpdate(nodeId, std::move(successCallback)),
                                         MakeReloadAfterFailure({}));
}

// `defenderId` identifies the teams: a player defends only one node.
void AllianceWarsFacade::RemoveNodeDefenders(Id nodeId, Id defenderId, Done onDefenderRemoved) {
  if (!_eventData) return;
  _allianceWarsService->RemoveNodeDefenders(_eventData->Identifier, WarGroupId(), nodeId, defenderId,
                                            MakeOwnNodeUpdate(nodeId, std::move(onDefenderRemoved)),
                                            MakeReloadAfterFailure({}));
}

void AllianceWarsFacade::UpgradeAttackNodeBuff(Id buffId, int32_t contribution, Done successCallback,
                                               Failed errorCallback) {
  if (!_eventData) return;
  auto updateBuff = [event = _eventData, done = std::move(successCallback)](Id id, int32_t totalContributions) {
    event->GetPlayerBuffCache()->UpdateAttackBuffContribution(id, totalContributions);
    done();
  };
  _allianceWarsService->UpgradeAttackBuff(_eventData->Identifier, WarGroupId(), buffId, contribution,
                                          std::move(updateBuff), MakeReloadAfterFailure(std::move(errorCallback)));
}

// ---- Which node the player looks at

void AllianceWarsFacade::SetViewingNode(WarNodeStateInfo& node, bool isViewing) {
  _viewedNode = node;
  if (!_eventData || !_eventData->StateData()) return;
  _pusherService->SendUpdateDefenderScreenViewerMessage(_eventData->Identifier, _eventData->StateData()->Identifier,
                                                        node, isViewing);
}
void AllianceWarsFacade::ResendLastNodeBusyState() {
  if (_viewedNode && _viewedNode->BusyState()) SetViewingNode(*_viewedNode, true);
}

}  // namespace Quib
