#include "source/Features/Rewards/RewardsFacade.h"

#include "framework/Frames/EventProxy.h"
#include "framework/Messaging/MessageRouter.h"
#include "source/Game/Catalogue/DataModelUpdated.h"
#include "source/Game/Inventory/InventoryMessages.h"
#include "source/Game/Inventory/LevelUpMessage.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

static const InitializeInventoryFacade::Entry<RewardsFacade> _entry(15);

using Service = RewardInfoServiceOnline;

RewardsFacade::RewardsFacade(Engine::Ref<RewardInfoServiceOnline> service) : _service(std::move(service)) {
  const auto reset = [this](const auto&) { ResetRewardInfoCache(); };
  Morvent::MessageRouter::AddListener<LevelUpMessage>(Engine::Bind(this, reset));
  Morvent::MessageRouter::AddListener<EnqueuedRegionUnlockCommand>(Engine::Bind(this, reset));
  Morvent::MessageRouter::AddListener<DataModelUpdated>(Engine::Bind(this, reset));
}

void RewardsFacade::ResetRewardInfoCache() {
  _byProduct = std::make_shared<Tables>();
  _byHash = std::make_shared<Tables>();
  OnReset.Raise();
}

static RewardsFacade::Table In(const RewardsFacade::Tables& tables, const std::string& id) {
  const auto table = tables.find(id);
  return table == tables.end() ? nullptr : table->second;
}
RewardsFacade::Table RewardsFacade::TryGetCachedHashInfo(const std::string& rewardHash) const {
  return In(*_byHash, rewardHash);
}
RewardsFacade::Table RewardsFacade::TryGetCachedProductInfo(const std::string& productId) const {
  return In(*_byProduct, productId);
}

// ---- Requesting unknown tables. The callback is called after the function has returned, even for a known table

void RewardsFacade::Find(const Cache& cache, const std::string& id, Request request, Found found, Failed failed) {
  if (id.empty()) return;
  if (const Table table = In(*cache, id)) {
    Morvent::EventProxy::InvokeNextFrame([table, found = std::move(found)] { found(table); });
    return;
  }
  auto storeTable = [cache, id, found = std::move(found)](const Table& table) {
    if (table) cache->emplace(id, table);
    found(table);
  };
  ((*_service).*request)(id, std::move(storeTable), std::move(failed));
}

void RewardsFacade::FindAll(const Cache& cache, const Ids& ids, ListRequest request, AllFound found, Failed failed) {
  Tables tables;
  Ids missing;
  for (const std::string& id : ids) {
    if (const Table table = In(*cache, id)) {
      tables.emplace(id, table);
    } else if (!id.empty() && std::ranges::find(missing, id) == missing.end()) {
      missing.push_back(id);
    }
  }
  if (missing.empty()) {
    Morvent::EventProxy::InvokeNextFrame([tables = std::move(tables), found = std::move(found)] { found(tables); });
    return;
  }
  auto storeTables = [cache, tables = std::move(tables), found = std::move(found)](const Tables& received) {
    cache->insert(received.begin(), received.end());
    Tables all = received;
    all.insert(tables.begin(), tables.end());
    found(all);
  };
  ((*_service).*request)(missing, std::move(storeTables), std::move(failed));
}

void RewardsFacade::GetProductRewardInfo(const std::string& productId, Found found, Failed failed) {
  Find(_byProduct, productId, &Service::GetProductRewardInfo, std::move(found), std::move(failed));
}
void RewardsFacade::GetRewardHashInfo(const std::string& rewardHash, Found found, Failed failed) {
  Find(_byHash, rewardHash, &Service::GetRewardHashInfo, std::move(found), std::move(failed));
}
void RewardsFacade::GetGachaRewardHashInfo(const std::string& rewardHash, Found found, Failed failed) {
  Find(_byHash, rewardHash, &Service::GetGachaRewardHashInfo, std::move(found), std::move(failed));
}
void RewardsFacade::ListProductRewardInfos(const Ids& productIds, AllFound found, Failed failed) {
  FindAll(_byProduct, productIds, &Service::ListProductRewardInfos, std::move(found), std::move(failed));
}
void RewardsFacade::ListRewardHashInfo(const Ids& rewardHashes, AllFound found, Failed failed) {
  FindAll(_byHash, rewardHashes, &Service::ListRewardHashInfo, std::move(found), std::move(failed));
}
void RewardsFacade::ListGachaRewardHashInfo(const Ids& rewardHashes, AllFound found, Failed failed) {
  FindAll(_byHash, rewardHashes, &Service::ListGachaRewardHashInfo, std::move(found), std::move(failed));
}

}  // namespace Quib
