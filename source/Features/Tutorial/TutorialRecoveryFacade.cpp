#include "source/Features/Tutorial/TutorialRecoveryFacade.h"

#include <memory>

#include "framework/Frames/EventProxy.h"
#include "source/Common/Storage/PlayerPrefsPersistenceService.h"
#include "source/Features/Campaign/CampaignBattleModeFacade.h"
#include "source/Features/Collection/CollectionFacade.h"
#include "source/Features/Goals/DailyGoalsAndQuestsFacade.h"
#include "source/Features/Tutorial/TutorialFacade.h"
#include "source/Features/Tutorial/TutorialRequestManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Inventory/InventoryFacade.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/InitializeInventoryFacade.h"

namespace Quib {

using Preferences = PlayerPrefsPersistenceService;
using enum EPersistentDataKey;

static const InitializeInventoryFacade::Entry<TutorialRecoveryFacade> _entry(50);
static const InitializeInventoryFacade::Step _begin(50, [] {
  The<TutorialFacade>()->Initialize(The<TutorialRecoveryFacade>());
});

TutorialRecoveryFacade::TutorialRecoveryFacade(Engine::Ref<InventoryFacade> inventoryFacade,
                                               Engine::Ref<CollectionFacade> collectionFacade,
                                               Engine::Ref<DailyGoalsAndQuestsFacade> goalsFacade,
                                               Engine::Ref<CampaignBattleModeFacade> campaignFacade,
                                               Engine::Ref<GameItemFacade> gameItemFacade)
    : _inventoryFacade(std::move(inventoryFacade)),
      _collectionFacade(std::move(collectionFacade)),
      _goalsFacade(std::move(goalsFacade)),
      _campaignFacade(std::move(campaignFacade)),
      _gameItemFacade(std::move(gameItemFacade)) {}

// ---- Where the tutorial resumes

void TutorialRecoveryFacade::PersistOnRailsRecoveryStepKey(int32_t key) {
  Preferences::SetInt(TutorialOnRailsRecoveryStepKey, key);
  Preferences::Save();  // immediately, because the device may end the game at any time
}
bool TutorialRecoveryFacade::HasOnRailsRecoveryStep() {
  return Preferences::HasSavedData(TutorialOnRailsRecoveryStepKey);
}
int32_t TutorialRecoveryFacade::GetRecoveryOnRailsStepKey() {
  return Preferences::GetInt(TutorialOnRailsRecoveryStepKey);
}

// ---- The game's data of the player

void TutorialRecoveryFacade::ClearInventoryData() {
  if (!TutorialRequestManager::DisableOfflineTutorial) _inventoryFacade->ClearCachedData();
}

void TutorialRecoveryFacade::ResetInventoryCaches() {
  if (TutorialRequestManager::DisableOfflineTutorial) return;
  _collectionFacade->RefreshCacheFilterSets();
  _collectionFacade->ApplyFilters();
}

void TutorialRecoveryFacade::ClearGoalsAndQuestsData() { _goalsFacade->ClearAllQuestsCache(); }

// ---- Loading the data again

static Engine::Callback<void()> AfterAll(size_t count, Engine::Callback<void()> done) {
  return [left = std::make_shared<size_t>(count), done] {
    if (--*left == 0) done();
  };
}

void TutorialRecoveryFacade::RequestRecoveryModels(Done onCompleted) {
  if (TutorialRequestManager::DisableOfflineTutorial) return onCompleted();
  static constexpr void (TutorialRecoveryFacade::* _updates[])(Done) = {
      &TutorialRecoveryFacade::UpdateGoalsAndQuests, &TutorialRecoveryFacade::UpdateCampaigns,
      &TutorialRecoveryFacade::UpdateLOEvents, &TutorialRecoveryFacade::UpdatePlayerModels,
      &TutorialRecoveryFacade::UpdateGameEnergies};
  ++_pendingReloads;
  const SharedGuard lock = TutorialRequestManager::RecordRequests() ? UIManagerUtils::Lock(true) : nullptr;
  const auto endReload = [this, onCompleted, lock] {
    --_pendingReloads;
    onCompleted();
  };
  const Done countUpdate = AfterAll(std::size(_updates), Engine::Bind(this, endReload));
  for (const auto update : _updates) (this->*update)(countUpdate);
}

void TutorialRecoveryFacade::UpdateGoalsAndQuests(Done callback) {
  _goalsFacade->LoadQuestsAsSoonAsPossible(std::move(callback));
}
void TutorialRecoveryFacade::UpdateCampaigns(Done callback) {
  _campaignFacade->UpdateCampaignsInfo(std::move(callback));
}
void TutorialRecoveryFacade::UpdateLOEvents(Done callback) {
  _inventoryFacade->RequestLiveOpsEventsUpdate(std::move(callback));
}
void TutorialRecoveryFacade::UpdatePlayerModels(Done callback) {
  _inventoryFacade->UpdatePlayerModels(std::move(callback));
}
void TutorialRecoveryFacade::UpdateGameEnergies(Done callback) {
  _gameItemFacade->UpdateGameEnergies(std::move(callback));
}

void TutorialRecoveryFacade::WaitForRecoveryModelsAndExecute(Done callback) {
  Morvent::EventProxy::StartCoroutine(WaitForRecoveryModelsCr(std::move(callback)));
}
Engine::Routine TutorialRecoveryFacade::WaitForRecoveryModelsCr(Done callback) {
  co_await Engine::Until([this] { return !WaitingRecoveryModels(); });
  callback();
}

}  // namespace Quib
