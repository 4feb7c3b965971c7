// How the player's changes of his gadgets reach the server. One package is on its way at a time, so that what follows a
// refused one never leaves.

#include <set>
#include <span>

#include "protocol/endpoints/economy.h"
#include "protocol/game_models.h"
#include "protocol/player_models.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/Gadgets/GadgetChange.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Game/Catalogue/GameItemService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Inventory/PlayerList.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static constexpr size_t _maxPackageSize = 5;

void GadgetService::Change(const Gadget& gadget, TPlayerGadgetChange record, Payment price) {
  record.GadgetId = gadget->PlayerItemId;
  _changes.push_back({record, *gadget, price});
  Pay(price);
  Apply(record, *gadget);
  _inventoryService->UpdatePlayerItem(gadget);
}

void GadgetService::SendWhenFull() {
  if (_requestTimer) _requestTimer->Restart();
  if (_changes.size() - _sentCount >= _maxPackageSize) SendPackage();
}

void GadgetService::RequestUpdateGadgets(Done onSuccess, Done onError) {
  if (_changes.size() == _sentCount) return;
  _callers.push_back({std::move(onSuccess), std::move(onError), ""});
  SendPackage();
}

void GadgetService::SendPackage() {
  if (_changes.size() == _sentCount) return;
  _isUrgent = !GadgetsIsUpdated;
  if (_isUrgent) return;
  GadgetsIsUpdated = false;
  _sentCount = _changes.size();
  TUpdatePlayerGadgetsRequest request;
  for (const GadgetChange& change : _changes) request.PlayerGadgetChanges.push_back(change.Record);
  const auto callers = std::exchange(_callers, {});
  auto confirm = [this, callers](const TypedParsedServiceResponse<TUpdatePlayerGadgetsResponse>& reply) {
    Confirm(reply, callers);
  };
  Call<UpdatePlayerGadgets>(request,
                            {.Group = EServiceErrorGroup::Gadgets,
                             .Priority = RequestQueue::High,
                             .TakesChanges = false,  // once they are no longer waiting
                             .SendsOnce = true},
                            Engine::Bind(this, std::move(confirm)),
                            Engine::Bind(this, [this, callers] { TakeBack(callers); }));
}

void GadgetService::GoOn() {
  GadgetsIsUpdated = true;
  if (_isUrgent || _changes.size() >= _maxPackageSize) SendPackage();
  if (!GadgetsIsUpdated) return;
  const auto missions = Glidan::ServiceFactory::Instance().Resolve<MissionsFacade>(true);
  if (missions) missions->OnTryShowRewardTierPopup();
}

// ---- The server has taken it

void GadgetService::Confirm(const TypedParsedServiceResponse<TUpdatePlayerGadgetsResponse>& reply,
                            const std::vector<Caller>& callers) {
  Ids recycled;
  for (size_t i = 0; i < _sentCount; ++i) {
    if (_changes[i].IsRecycling()) recycled.push_back(_changes[i].Record.GadgetId);
  }
  _changes.erase(_changes.begin(), _changes.begin() + std::ptrdiff_t(_sentCount));
  _sentCount = 0;
  _parent.PassOnChanges(reply);
  if (const auto answer = reply.ServiceResponse()) {
    _inventoryService->UpdateClientSidePlayerItemList(WithChanges(answer->ModifiedGadgets), {});
  }
  for (const Caller& caller : callers) caller.OnSuccess();
  if (!recycled.empty()) {
    OnGadgetsRecycleSuccess.Raise(recycled);
    SyncScrapMaterial();
  }
  GoOn();
}

// The game has made up the material, and the answer didn't tell of the server's.
void GadgetService::SyncScrapMaterial() {
  if (ScrapMaterialCached && ScrapMaterialCached->PlayerItemId.starts_with("client_side_")) {
    _inventoryService->RefreshItemByUniqueId({ScrapMaterialCached->ItemId});
  }
}

// What the server tells of is how things were before the changes that it has not confirmed: those are made again, on top.
GadgetService::Items GadgetService::WithChanges(const std::vector<TPlayerGadget>& records) {
  Engine::OrderedMap<std::string, std::shared_ptr<PlayerItem>> told;
  for (const TPlayerGadget& record : records) told[record.PlayerGadgetId] = CreatePlayerGadgetFrom(record);
  std::unordered_set<std::string> recycled;
  for (GadgetChange& change : _changes) {
    const auto item = told.find(std::string(change.Record.GadgetId));
    if (item == told.end()) continue;
    auto& gadget = static_cast<PlayerItemGadget&>(*item->second);
    change.Before = gadget;
    Apply(change.Record, gadget);
    if (change.IsRecycling()) recycled.insert(gadget.PlayerItemId);
  }
  Items gadgets;
  for (const auto& [id, gadget] : told) {
    if (!recycled.contains(id)) gadgets.push_back(gadget);
  }
  return gadgets;
}

void GadgetService::PayAgain(const Items& told) {
  for (const auto& item : told) {
    int64_t paid = 0;
    for (const GadgetChange& change : _changes) {
      const auto part = change.Paid.find(item->ItemId);
      if (part != change.Paid.end()) paid += part->second;
    }
    if (paid != 0) _inventoryService->AddItem(item->ItemId, -paid);
  }
}
void GadgetService::HandleReply(const ParsedServiceResponse& reply) {
  if (!_changes.empty()) PayAgain(PlayerList::Read(*reply.ModifiedPlayerModels(), *_gameItemService));
}

// ---- The server has refused it, or nobody knows

void GadgetService::TakeBack(const std::vector<Caller>& callers) {
  const size_t sent = _sentCount;
  const std::vector<GadgetChange> failed = TakeOutFailed();
  Undo(failed);
  for (const Caller& caller : callers) caller.OnError();
  const std::span later = std::span(failed).subspan(sent);  // what the next package lacks
  for (Caller& caller : std::exchange(_callers, {})) {
    const bool isConcerned = std::ranges::any_of(later, [&](const GadgetChange& change) {
      return caller.GadgetId.empty() || change.Record.GadgetId == caller.GadgetId;
    });
    isConcerned ? caller.OnError() : _callers.push_back(std::move(caller));
  }
  if (std::ranges::any_of(failed, &GadgetChange::IsRecycling)) OnGadgetsRecycleRollback.Raise();
  OnGadgetsRollback.Raise();
  ReadAnew(failed);
}

// Also those that wait and follow from it: changes of the same gadgets or characters.
std::vector<GadgetChange> GadgetService::TakeOutFailed() {
  std::vector<GadgetChange> failed, others;
  std::set<std::string> touched;
  for (size_t i = 0; i < _changes.size(); ++i) {
    const TPlayerGadgetChange& record = _changes[i].Record;
    const std::string names[] = {record.GadgetId, record.EquippedByCharacter, record.UnequippedByCharacter};
    const bool hasFailed = i < _sentCount || std::ranges::any_of(names, [&](const std::string& name) {
                             return !name.empty() && touched.contains(name);
                           });
    if (hasFailed) touched.insert(std::begin(names), std::end(names));
    (hasFailed ? failed : others).push_back(std::move(_changes[i]));
  }
  _changes = std::move(others);
  _sentCount = 0;
  return failed;
}

void GadgetService::Undo(const std::vector<GadgetChange>& changes) {
  Engine::OrderedMap<std::string, std::shared_ptr<PlayerItem>> before;
  Payment paid;
  for (const GadgetChange& change : changes) {
    before.emplace(change.Record.GadgetId, std::make_shared<PlayerItemGadget>(change.Before));  // the first one's
    for (const auto& [itemId, amount] : change.Paid) paid[itemId] += amount;
  }
  Items gadgets;
  for (const auto& [id, gadget] : before) gadgets.push_back(gadget);
  _inventoryService->UpdateClientSidePlayerItemList(gadgets, {});
  Pay(paid, -1);
}

// The server may have acted. Nothing is sent before its word is there.
void GadgetService::ReadAnew(const std::vector<GadgetChange>& failed) {
  std::set<std::string> paid;
  for (const GadgetChange& change : failed) {
    for (const auto& [itemId, amount] : change.Paid) paid.insert(itemId);
  }
  auto readList = [this] { RequestList(Engine::Bind<&GadgetService::GoOn>(this), EServiceErrorGroup::Unknown); };
  if (paid.empty()) return readList();
  _inventoryService->RefreshItemByUniqueId({paid.begin(), paid.end()},
                                           Engine::Bind(this, [this, readList](const Items& told) {
                                             PayAgain(told);
                                             readList();
                                           }));
}

}  // namespace Quib
