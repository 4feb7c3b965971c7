#pragma once

#include "engine/core/Callback.h"
#include "engine/core/Routine.h"

namespace Quib {

class CampaignBattleModeFacade;
class CollectionFacade;
class DailyGoalsAndQuestsFacade;
class GameItemFacade;
class InventoryFacade;

// Keeps the game's data of the player in step with the tutorial: loads them again, from recorded responses or from the
// server, and remembers at which step the tutorial resumes after a restart.
class TutorialRecoveryFacade : public Engine::Object {
 public:
  using Done = Engine::Callback<void()>;

  TutorialRecoveryFacade(Engine::Ref<InventoryFacade> inventoryFacade, Engine::Ref<CollectionFacade> collectionFacade,
                         Engine::Ref<DailyGoalsAndQuestsFacade> goalsFacade,
                         Engine::Ref<CampaignBattleModeFacade> campaignFacade,
                         Engine::Ref<GameItemFacade> gameItemFacade);

  // The key of the step at which the first tutorial resumes.
  static void PersistOnRailsRecoveryStepKey(int32_t key);
  static bool HasOnRailsRecoveryStep();
  static int32_t GetRecoveryOnRailsStepKey();  // 0: the tutorial starts at its beginning

  // ---- The game's data of the player

  // If the offline tutorial is disabled, the functions up to RequestRecoveryModels do nothing; `onCompleted` is called
  // anyway.
  void ClearInventoryData();  // the next response has to contain all of the player's data
  // Called after new data have arrived: creates lists again that were built from the old ones.
  void ResetInventoryCaches();
  void RequestRecoveryModels(Done onCompleted);  // calls all Update functions below

  void ClearGoalsAndQuestsData();

  bool WaitingRecoveryModels() const { return _pendingReloads > 0; }
  void UpdateGoalsAndQuests(Done callback);
  void UpdateCampaigns(Done callback);
  void UpdateLOEvents(Done callback);
  void UpdatePlayerModels(Done callback);  // including the models that the player shares with others
  void UpdateGameEnergies(Done callback);

  void WaitForRecoveryModelsAndExecute(Done callback);  // calls it immediately if nothing is being loaded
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
