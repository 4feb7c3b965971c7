// Sends the player's changes to gadgets to the server, several in a package. No package waits for the response to the
// previous one: the next request may start a battle, which the server fights with the gadgets that it knows.

#include <set>

#include "protocol/endpoints/economy.h"
#include "protocol/endpoints/platform.h"
#include "protocol/game_models.h"
#include "protocol/player_models.h"
#include "source/Common/Util/TimedExecution.h"
#include "source/Features/Gadgets/GadgetChange.h"
#include "source/Features/Gadgets/GadgetService.h"
#include "source/Game/Inventory/InventoryService.h"
#include "source/Game/Services/ClientServices.h"

namespace Quib {

using namespace Client;

static constexpr std::ptrdiff_t _maxPackageSize = 5;

void GadgetService::Change(const Gadget& gadget, TPlayerGadgetChange record, Payment price) {
  record.GadgetId = gadget->PlayerItemId;
  _changes.push_back({record, *gadget, price, 0});
  Pay(price);
  Apply(record, *gadget);
  _inventoryService->UpdatePlayerItem(gadget);
}

void GadgetService::SendWhenFull() {
  if (_requestTimer) _requestTimer->Restart();
  if (std::ranges::count(_changes, 0, &GadgetChange::Package) >= _maxPackageSize) SendWaiting();
}

void GadgetService::RequestUpdateGadgets(Done onSuccess, Done onError) {
  const int32_t package = _lastPackage + 1;
  TUpdatePlayerGadgetsRequest request;
  for (GadgetChange& change : _changes) {
    if (change.Package != 0) continue;
    change.Package = package;
    request.PlayerGadgetChanges.push_back(change.Record);
  }
  if (request.PlayerGadgetChanges.empty()) return;
  _lastPackage = package;
  ++_pendingCalls;
  GadgetsIsUpdated = false;
  auto handleReply = [this, package, onSuccess](const TypedParsedServiceResponse<TUpdatePlayerGadgetsResponse>& reply) {
    Confirm(package, reply);
    onSuccess();
    EndPackage();
  };
  auto handleFailure = [this, package, onError] {
    RollBack(package);
    onError();
    EndPackage();
  };
  Call<UpdatePlayerGadgets>(request,
                            {.Group = EServiceErrorGroup::Gadgets,
                             .Priority = RequestQueue::High,
                             // Confirm applies the changes of the response, once it has removed the package's own ones.
                             .ShouldApplyChanges = false,
                             .AfterLostResponse = CallRules::FailThenReload},
                            Engine::Bind(this, std::move(handleReply)), Engine::Bind(this, std::move(handleFailure)));
}

void GadgetService::EndPackage() {
  GadgetsIsUpdated = --_pendingCalls == 0;
  if (GadgetsIsUpdated) OnAllConfirmed.Raise();
}

// ---- The server has accepted a package

void GadgetService::Confirm(int32_t package, const TypedParsedServiceResponse<TUpdatePlayerGadgetsResponse>& reply) {
  Ids recycled;
  for (const GadgetChange& change : _changes) {
    if (change.Package == package && change.IsRecycling()) recycled.push_back(change.Record.GadgetId);
  }
  std::erase_if(_changes, [package](const GadgetChange& change) { return change.Package == package; });
  _parent.PassOnChanges(reply);
  if (const auto response = reply.ServiceResponse()) {
    _inventoryService->UpdateClientSidePlayerItemList(WithChanges(response->ModifiedGadgets), {});
  }
  if (recycled.empty()) return;
  OnGadgetsRecycleSuccess.Raise(recycled);
  SyncScrapMaterial();
}

// The player's first scrap material is an item that the game has created itself. It is replaced by the server's item,
// which the response doesn't contain.
void GadgetService::SyncScrapMaterial() {
  if (ScrapMaterialCached && ScrapMaterialCached->PlayerItemId.starts_with("client_side_")) {
    _inventoryService->RefreshItemByUniqueId({ScrapMaterialCached->ItemId});
  }
}

// The server's gadgets don't have the unconfirmed changes yet, so these are applied again.
GadgetService::Items GadgetService::WithChanges(const std::vector<TPlayerGadget>& records) {
  Engine::OrderedMap<std::string, std::shared_ptr<PlayerItem>> items;
  for (const TPlayerGadget& record : records) items[record.PlayerGadgetId] = CreatePlayerGadgetFrom(record);
  std::unordered_set<std::string> recycled;
  for (GadgetChange& change : _changes) {
    const auto item = items.find(std::string(change.Record.GadgetId));
    if (item == items.end()) continue;
    auto& gadget = static_cast<PlayerItemGadget&>(*item->second);
    change.Before = gadget;
    Apply(change.Record, gadget);
    if (change.IsRecycling()) recycled.insert(gadget.PlayerItemId);
  }
  Items gadgets;
  for (const auto& [id, gadget] : items) {
    if (!recycled.contains(id)) gadgets.push_back(gadget);
  }
  return gadgets;
}

void GadgetService::DeductPendingCosts(const Items& items) {
  if (_changes.empty()) return;
  for (const auto& item : items) {
    int64_t paid = 0;
    for (const GadgetChange& change : _changes) {
      const auto part = change.Paid.find(item->ItemId);
      if (part != change.Paid.end()) paid += part->second;
    }
    if (paid != 0) _inventoryService->AddItem(item->ItemId, -paid);
  }
}

// ---- The server has refused a package, or its response was lost

void GadgetService::RollBack(int32_t package) {
  const std::vector<GadgetChange> failed = ExtractFailed(package);
  Undo(failed);
  if (std::ranges::any_of(failed, &GadgetChange::IsRecycling)) OnGadgetsRecycleRollback.Raise();
  OnGadgetsRollback.Raise();
  _isListOutdated = true;
  for (const GadgetChange& change : failed) {
    for (const auto& [itemId, amount] : change.Paid) _outdatedItems.insert(itemId);
  }
  ReloadOutdated();
}

// Takes out the package's changes, and later ones of the same gadgets or characters, which build on them. If they
// weren't sent yet, they never are; otherwise the server decides about them.
std::vector<GadgetChange> GadgetService::ExtractFailed(int32_t package) {
  std::vector<GadgetChange> failed, others;
  std::set<std::string> touched;
  for (GadgetChange& change : _changes) {
    const TPlayerGadgetChange& record = change.Record;
    const std::string names[] = {record.GadgetId, record.EquippedByCharacter, record.UnequippedByCharacter};
    const bool hasFailed = change.Package == package || std::ranges::any_of(names, [&](const std::string& name) {
                             return !name.empty() && touched.contains(name);
                           });
    if (hasFailed) touched.insert(std::begin(names), std::end(names));
    (hasFailed ? failed : others).push_back(std::move(change));
  }
  _changes = std::move(others);
  return failed;
}

void GadgetService::Undo(const std::vector<GadgetChange>& changes) {
  Engine::OrderedMap<std::string, std::shared_ptr<PlayerItem>> before;
  Payment paid;
  for (const GadgetChange& change : changes) {
    // Emplace keeps the state before the first change.
    before.emplace(change.Record.GadgetId, std::make_shared<PlayerItemGadget>(change.Before));
    for (const auto& [itemId, amount] : change.Paid) paid[itemId] += amount;
  }
  Items gadgets;
  for (const auto& [id, gadget] : before) gadgets.push_back(gadget);
  _inventoryService->UpdateClientSidePlayerItemList(gadgets, {});
  Pay(paid, -1);
}

// The server may have made the changes although the request failed. What can't be loaded now is loaded at a later tick
// of the timer.
void GadgetService::ReloadOutdated() {
  ++_pendingCalls;
  if (!_outdatedItems.empty()) {
    TListPlayerModelsByIdsRequest request;
    request.PlayerModelIds = {_outdatedItems.begin(), _outdatedItems.end()};
    auto handleReply = [this,
                        ids = _outdatedItems](const TypedParsedServiceResponse<TListPlayerModelsResponse>& reply) {
      for (const std::string& id : ids) _outdatedItems.erase(id);
      _inventoryService->ApplyItems(reply);
    };
    Call<ListPlayerModelsByIds>(request, {.Priority = RequestQueue::High}, Engine::Bind(this, std::move(handleReply)));
  }
  RequestList(Engine::Bind<&GadgetService::EndPackage>(this), EServiceErrorGroup::Unknown);
}

void GadgetService::HandleTimer() {
  SendWaiting();
  if (_pendingCalls == 0 && (_isListOutdated || !_outdatedItems.empty())) ReloadOutdated();
}

}  // namespace Quib
