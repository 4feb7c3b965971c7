#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "source/Common/Util/Held.h"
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

class ITutorialFacade {
 public:
  using Step = std::shared_ptr<const TutorialStepEntry>;
  using Done = Engine::Callback<void()>;

  virtual ~ITutorialFacade() = default;
  virtual bool IsPlayingIntro() const = 0;
  virtual bool IsTutorialCompleted() const = 0;       // the first tutorial; and no step of another is being played
  virtual bool OnRailsTutorialCompleted() const = 0;  // the first tutorial, whatever is played now
  virtual void Initialize(Engine::Ref<TutorialRecoveryFacade> recoveryFacade) = 0;
  // Whether the step is answered from what was recorded. None: the step at which the player is.
  virtual bool UsingInjectedRequests(const Step& step) const = 0;
  virtual void LoadOnRailsTutorial() = 0;  // at the start of the game, where the player has left it
  virtual void InitializeOnRailsStep(Done ready) = 0;
  virtual bool IsFtueStage(const std::string& stageId) const = 0;  // of a campaign
};

// What the game asks about the tutorial, and what moves the tutorial on. Screens below the features ask TutorialStatus.
class TutorialFacade : public Engine::Object, public ITutorialFacade {
 public:
  using Steps = std::vector<Step>;
  static constexpr int32_t STEP_TO_START_SYNC = 3;  // so many moments before the end his real account is loaded

  TutorialFacade(Engine::Ref<TutorialServiceOnline> tutorialService, Engine::Ref<InventoryFacade> inventoryFacade);
  void Initialize(Engine::Ref<TutorialRecoveryFacade> recoveryFacade) override;

  // Switches of the developers' screen, which move nothing in this game.
  static bool DisableOnRailsTutorial() { return false; }
  static void SetDisableOnRailsTutorial(bool) {}
  static bool DisableContextualTutorials() { return false; }
  static void SetDisableContextualTutorials(bool) {}
  static bool AllTutorialsDisabled() { return false; }

  // ---- How far he is

  bool IsPlayingIntro() const override;
  bool IsTutorialCompleted() const override;
  bool OnRailsTutorialCompleted() const override;
  bool HasActiveGroup() const;
  bool HasActiveStep() const { return _currentStepEntry != nullptr; }
  const Step& CurrentStepEntry() const { return _currentStepEntry; }  // none between steps
  int32_t CurrentStepConfig() const;                                  // the moment of the step
  int32_t GetTutorialStepKey() const;                                 // -1 between steps
  const Steps& AvailableSteps() const { return _availableSteps; }     // that may begin now
  Steps GetOnRailsSequentialSteps() const;
  Steps GetContextualTutorialSteps() const;
  bool HasContextualTutorialCompleted(int32_t stepKey) const;
  bool UsingInjectedRequests(const Step& step = {}) const override;
  bool IsFtueStage(const std::string& stageId) const override;

  // What may be done during a tutorial: crates be delivered, characters be claimed, a new level be celebrated.
  bool DeliveryEnabled = false, ManualClaimEnabled = false, LevelUpEnabled = false;

  // ---- He goes on

  bool StartStep(const Step& step);                  // false: not now
  bool AdvanceTutorial();                            // to the next moment; true: it was the last one of the step
  bool AdvanceTutorial(const std::string& stepKey);  // to the step of that name; false: there is none
  void StartContextualTutorialStep(Step entry);
  Engine::Event<ETutorialStepType> OnTutorialFinished;  // a step
  void SkipStep(const Step& step);
  void StartSkipping();  // nothing can be tapped until it stops, or until the first tutorial is over
  void StopSkipping();
  void CompleteAllSubsteps();
  void Refresh();

  // ---- The start, and the way back to his real account

  void LoadOnRailsTutorial() override;
  void InitializeOnRailsStep(Done ready) override;
  // By itself when a step that was recorded is followed by one that isn't. `synced` isn't called once the end is near, when
  // it has happened for good.
  void SyncAccount(Done synced);

  // ---- Marked parts of the scenes

  bool UpdateMarkerActivation(const std::string& marker);  // true: it is awake
  bool HasMarkerConfig(const std::string& marker) const;
  const TutorialMarkersController::Markers& GetMarkerConfigs() const;

  // ---- What contextual tutorials count

  static void ContextualFtueDataUpdate(EFtueContextualData key, int32_t value);
  static void ContextualFtueDataIncrement(EFtueContextualData key);

 protected:
  TutorialFacade() = default;  // heirs that play its part

 private:
  void ListenForChanges();
  void HandleItems(const InventoryItemsMessage& message);
  void CountTitles();
  void HandleGadgetList();
  void HandleEquipped(int32_t slot, const std::string& characterId, const std::shared_ptr<PlayerItemGadget>& gadget);
  void HandleScene(const SceneFinishedLoadMessage& message);
  void Update();  // once there is something to ask
  void UpdateAvailableSteps();
  void QueueLessons();

  void SetUp(const Step& step);
  void Skip(Step step);
  void FindValidStep();
  void LeaveRecording();
  void SyncEarly();
  void EndSync(Client::ERequestQueueMode modeBefore, const Done& synced);
  void EndOnRails();
  void Announce();  // the tutorial has moved on

  Steps _availableSteps;
  Step _currentStepEntry;
  bool _onRailsTutorialCompleted = false, _isPlayingIntro = false, _initialized = false;
  bool _showsRecorded = false;  // what the game knows of the player is what was recorded
  int32_t _pendingSyncs = 0;    // his real account is on its way
  Held _skipping, _loading;     // the screen, while he skips; while he has to wait for his account
  Engine::Ref<TutorialServiceOnline> _tutorialService;
  Engine::Ref<InventoryFacade> _inventoryFacade;
  Engine::Ref<TutorialRecoveryFacade> _recoveryFacade;
  Engine::Ref<TutorialGroupsController> _groupsController;
  Engine::Ref<TutorialMarkersController> _markersController;
};

}  // namespace Quib
