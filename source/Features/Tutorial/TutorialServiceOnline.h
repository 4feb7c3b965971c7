#pragma once

#include "source/Features/Tutorial/TutorialGroupsController.h"
#include "source/Features/Tutorial/TutorialMarkersController.h"
#include "source/Game/Services/IClientSubService.h"

namespace Quib {

class GameItemService;
class InventoryService;

// The tutorial out of its bundle, and what the server learns of it.
class TutorialServiceOnline : public IClientSubService {
 public:
  using Step = std::shared_ptr<const TutorialStepEntry>;
  using Done = Engine::Callback<void()>;

  TutorialServiceOnline(ClientServices& parent, Engine::Ref<GameItemService> gameItemService,
                        Engine::Ref<InventoryService> inventoryService);
  void Initialize() override;
  void AfterInitialize() override;

  bool OnRailsTutorialCompleted() const;                              // by the server's word
  Engine::Ref<TutorialGroupsController> GetGroupsController() const;  // none before the content is there
  Engine::Ref<TutorialMarkersController> GetMarkersController() const;
  const std::string& TutorialVersion() const { return _ftueLoadedVersion; }  // of the content; "0": not there yet
  bool IsFtueStage(const std::string& stageId) const;                        // of a campaign

  // ---- The way through the steps, which analytics hears of
  void RequestTutorialStepStart(const Step& step);
  void RequestTutorialStepComplete(const Step& step, int32_t index, bool isSkipping);
  void RequestTutorialStepSkip(Step step, Done skipped);
  bool IsStepCompleted(const TutorialStepEntry& step) const;  // since the start of the game

  void RequestTutorialCompletion(Done told);  // of the first tutorial. Tried again with the next start

 private:
  struct StepTimes {  // the server's, in milliseconds
    int64_t BeginTime = 0;
    std::vector<int64_t> EndTimes;  // of its moments
    bool Completed = false;
  };
  Engine::Routine GetModels();
  int64_t Now() const;

  std::string _ftueLoadedVersion = "0";
  std::unique_ptr<TutorialGroupsController> _tutorialGroupsController;
  std::unique_ptr<TutorialMarkersController> _tutorialMarkersController;
  std::unordered_map<std::string, StepTimes> _times;  // by the step's name
  double _initializeTime = 0;                         // seconds
  Engine::Ref<GameItemService> _gameItemService;
  Engine::Ref<InventoryService> _inventoryService;
};

}  // namespace Quib
