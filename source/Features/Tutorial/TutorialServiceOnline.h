#pragma once

#include "source/Features/Tutorial/TutorialGroupsController.h"
#include "source/Features/Tutorial/TutorialMarkersController.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GameItemService;
class InventoryService;

// Loads the tutorial's content, reports the player's progress to analytics, and notifies the server when the first
// tutorial has been completed.
class TutorialServiceOnline : public IClientSubService {
 public:
  using Step = std::shared_ptr<const TutorialStepEntry>;
  using Done = Engine::Callback<void()>;

  TutorialServiceOnline(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                        Engine::Ref<InventoryService> inventoryService);
  void Initialize() override;
  void AfterInitialize() override;

  bool OnRailsTutorialCompleted() const;                              // according to the server
  Engine::Ref<TutorialGroupsController> GetGroupsController() const;  // null: the content hasn't been loaded yet
  Engine::Ref<TutorialMarkersController> GetMarkersController() const;
  // Of the content; "0": it hasn't been loaded yet.
  const std::string& TutorialVersion() const { return _ftueLoadedVersion; }
  bool IsFtueStage(const std::string& stageId) const;  // whether a campaign's stage belongs to the tutorial

  // ---- The player's progress, which is reported to analytics
  void RequestTutorialStepStart(const Step& step);
  void RequestTutorialStepComplete(const Step& step, int32_t index, bool isSkipping);
  void RequestTutorialStepSkip(Step step, Done skipped);
  bool IsStepCompleted(const TutorialStepEntry& step) const;  // since the start of the game

  // For the first tutorial. If it fails, the next start of the game sends it again.
  void RequestTutorialCompletion(Done callback);

 private:
  struct StepTimes {  // in milliseconds
    int64_t BeginTime = 0;
    std::vector<int64_t> EndTimes;  // one for each moment
    bool Completed = false;
  };
  Engine::Routine GetModels();
  int64_t Now();

  std::string _ftueLoadedVersion = "0";
  std::unique_ptr<TutorialGroupsController> _tutorialGroupsController;
  std::unique_ptr<TutorialMarkersController> _tutorialMarkersController;
  std::unordered_map<std::string, StepTimes> _times;  // by the step's name
  double _initializeTime = 0;                         // seconds
  std::optional<int64_t> _clockBegin;                 // the server's time when the game's clock began
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
