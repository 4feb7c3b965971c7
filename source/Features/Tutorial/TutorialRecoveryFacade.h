#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

namespace Quib {

class CampaignBattleModeFacade;
class CollectionFacade;
class DailyGoalsAndQuestsFacade;
class GameItemFacade;
class InventoryFacade;

// Keeps what the game knows of the player in step with the tutorial: loads it anew, from what was recorded or from the
// server, and remembers where he goes on after a restart.
class TutorialRecoveryFacade : public Engine::Object {
 public:
  using Done = Engine::Callback<void()>;

  TutorialRecoveryFacade(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<CollectionFacade> collectionFacade,
                         Engine::Ref<DailyGoalsAndQuestsFacade> goalsFacade,
                         Engine::Ref<CampaignBattleModeFacade> campaignFacade,
                         Engine::Ref<GameItemFacade> gameItemFacade);

  // The key of the step of the first tutorial at which he goes on.
  static void PersistOnRailsRecoveryStepKey(int32_t key);
  static bool HasOnRailsRecoveryStep();
  static int32_t GetRecoveryOnRailsStepKey();  // 0: he begins at the beginning

  // ---- What the game knows. Without the offline tutorial there is nothing to clear, and nothing to load

  void ClearInventoryData();    // the next answer tells all that he has
  void ResetInventoryCaches();  // the answer is there: lists that were made before are made anew
  void ClearGoalsAndQuestsData();

  bool WaitingRecoveryModels() const { return _pendingReloads > 0; }
  void RequestRecoveryModels(Done onCompleted);  // all that follow, at once
  void UpdateGoalsAndQuests(Done callback);
  void UpdateCampaigns(Done callback);
  void UpdateSharedModels(Done callback);
  void UpdateLOEvents(Done callback);
  void UpdatePlayerModels(Done callback);
  void UpdateGameEnergies(Done callback);

  void WaitForRecoveryModelsAndExecute(Done callback);  // in this very call if nothing is on its way
  Engine::Routine WaitForRecoveryModelsCr(Done callback);

 private:
  int32_t _pendingReloads = 0;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<CollectionFacade> _collectionFacade;
  Engine::Ref<DailyGoalsAndQuestsFacade> _goalsFacade;
  Engine::Ref<CampaignBattleModeFacade> _campaignFacade;
  Engine::Ref<GameItemFacade> _gameItemFacade;
};

}  // namespace Quib
