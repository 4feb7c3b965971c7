#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Features/Tutorial/TutorialMarkersController.h"

namespace Quib {

namespace Client {
enum class ERequestQueueMode : int32_t;
}
class InventoryFacade;
class PlayerItemGadget;
class TutorialGroupsController;
class TutorialRecoveryFacade;
class TutorialServiceOnline;
struct InventoryItemsMessage;
struct SceneFinishedLoadMessage;
struct TutorialStepEntry;
enum class EFtueContextualData : int32_t;
enum class ETutorialStepType : int32_t;

// The player's progress in the tutorial, and the functions that move the tutorial on. Code that may not use this
// feature uses TutorialStatus instead.
class TutorialFacade : public Engine::Object {
 public:
  using Step = std::shared_ptr<const TutorialStepEntry>;
  using Steps = std::vector<Step>;
  using Done = Engine::Callback<void()>;
  // Counted from the last step's end: once this moment is over, the player's real account is loaded.
  static constexpr int32_t STEP_TO_START_SYNC = 3;

  TutorialFacade(Engine::Ref<TutorialServiceOnline> tutorialService, Engine::Ref<InventoryFacade> inventoryFacade);
  void Initialize(Engine::Ref<TutorialRecoveryFacade> recoveryFacade);

  // Switches of the developers' screen. They have no effect here.
  static bool DisableOnRailsTutorial() { return false; }
  static void SetDisableOnRailsTutorial(bool) {}
  static bool DisableContextualTutorials() { return false; }
  static void SetDisableContextualTutorials(bool) {}
  static bool AllTutorialsDisabled() { return false; }

  // ---- The player's progress

  bool IsPlayingIntro() const;
  virtual bool IsTutorialCompleted() const;       // the first one is completed, and no step of another one is active
  virtual bool OnRailsTutorialCompleted() const;  // the first tutorial is completed, even if another one is active
  bool HasActiveGroup() const;
  bool HasActiveStep() const { return _currentStepEntry != nullptr; }
  const Step& CurrentStepEntry() const { return _currentStepEntry; }  // none: no step is active
  int32_t CurrentStepConfig() const;                                  // the index of the moment within the step
  int32_t GetTutorialStepKey() const;                                 // -1: no step is active
  const Steps& AvailableSteps() const { return _availableSteps; }     // steps that can begin now
  Steps GetOnRailsSequentialSteps() const;
  Steps GetContextualTutorialSteps() const;
  bool HasContextualTutorialCompleted(int32_t stepKey) const;
  // Returns whether requests during the step get recorded responses. Without a step, this means the current one.
  bool UsingInjectedRequests(const Step& step = {}) const;
  bool IsFtueStage(const std::string& stageId) const;  // whether a campaign's stage belongs to the tutorial

  // What the game may do during a tutorial: deliver crates, let characters be claimed, celebrate a new level.
  bool DeliveryEnabled = false, ManualClaimEnabled = false, LevelUpEnabled = false;

  // ---- Moving on

  bool StartStep(const Step& step);  // false: the step can't begin now
  bool AdvanceTutorial();            // goes to the next moment; returns true if that was the step's last one
  bool AdvanceTutorial(const std::string& stepKey);  // goes to the step with that name; false: there is none
  void StartContextualTutorialStep(Step entry);
  Engine::Event<ETutorialStepType> OnTutorialFinished;  // raised when a step has ended
  void SkipStep(const Step& step);
  void StartSkipping();  // locks the screen until StopSkipping, or until the first tutorial has ended
  void StopSkipping();
  void CompleteAllSubsteps();
  void Refresh();

  // ---- The start, and loading the player's real account

  void LoadOnRailsTutorial();  // at the start of the game; resumes where the player stopped
  void InitializeOnRailsStep(Done ready);
  // Also called by this class, when a step without recorded responses follows one that has them. Close to the
  // tutorial's end the account has already been loaded for good: then `synced` isn't called.
  void SyncAccount(Done synced);

  // ---- Marked parts of the scenes

  bool UpdateMarkerActivation(const std::string& marker);  // true: the part is activated
  bool HasMarkerConfig(const std::string& marker) const;
  const TutorialMarkersController::Markers& GetMarkerConfigs() const;

  // ---- Counters for contextual tutorials

  static void ContextualFtueDataUpdate(EFtueContextualData key, int32_t value);
  static void ContextualFtueDataIncrement(EFtueContextualData key);

 protected:
  TutorialFacade() = default;  // for test doubles

 private:
  void ListenForChanges();
  void HandleItems(const InventoryItemsMessage& message);
  void CountTitles();
  void HandleGadgetList();
  void HandleEquipped(int32_t slot, const std::string& characterId, const std::shared_ptr<PlayerItemGadget>& gadget);
  void HandleScene(const SceneFinishedLoadMessage& message);
  void Update();  // does nothing before Initialize
  void UpdateAvailableSteps();
  void QueueContextualTutorials(const Steps& available);

  void SetUp(const Step& step);
  void Skip(Step step);
  void FindValidStep();
  void LeaveRecording();
  void SyncEarly();
  void EndSync(Client::ERequestQueueMode modeBefore, const Done& synced);
  void EndOnRails();
  void Announce();  // announces that the tutorial has moved on

  Steps _availableSteps;
  Step _currentStepEntry;
  bool _onRailsTutorialCompleted = false, _isPlayingIntro = false, _initialized = false;
  bool _showsRecorded = false;  // the game's data of the player come from recorded responses
  int32_t _pendingSyncs = 0;    // the player's real account is being loaded so many times
  SharedGuard _skipping;        // locks the screen while the player skips
  SharedGuard _loading;         // locks the screen while the real account is being loaded
  Engine::Ref<TutorialServiceOnline> _tutorialService;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<TutorialRecoveryFacade> _recoveryFacade;
  Engine::Ref<TutorialGroupsController> _groupsController;
  Engine::Ref<TutorialMarkersController> _markersController;
};

}  // namespace Quib
