#pragma once

#include <memory>
#include <vector>

#include "engine/core/Any.h"
#include "engine/core/Callback.h"
#include "engine/core/Type.h"

namespace Quib {

// Lower ones run first. Those that share a number run in the order in which they came.
enum class EQueuePriority : int32_t {
  Action_ExecuteAtCityBuilder = 0,
  Action_GiftGrabRefresh = 0,
  UIState_GoBackToArenaLobbyOrHub = 0,
  UIState_CrateAssignment = 1,
  UIState_GoToBeforeTeamSelection = 2,
  MsgRouter_ContextualTutorialStep = 2,
  MsgRouter_RestartGameDueUpdate = 3,
  UIState_LoginCalendar = 4,
  UIState_GiftGrabFirstLoginPopup = 5,
  UIState_LevelUpRequest = 6,
  UIState_ToonUnlockManualClaim = 7,
  UIState_RegionUnlock = 8,
  UIState_LeaguePromotion = 9,
  UIState_CosmicStarPromotion = 10,
  UIState_GadgetsFullInventory = 11,
  UIState_ContextualOffers = 12,
  UIState_InterstitialOffer_PurchaseInterstitial = 12,
  UIState_InterstitialPopup = 12,
  Action_PostBattleInterstitial = 13,
  UIState_QvtInterstitials = 13,
  UIState_GoToBankManagerAfterRevenge = 50,
  UIState_AllianceKickFeedback = 50,
  UIState_ShowAllianceJoinedState = 50,
  UIState_SetAttackers = 50,
  UIState_AllianceWarsNodePopup = 50,
  Action_UnlockDailyChallengeAnim = 99,
  UIState_GoToAllianceWarsHomeSlot = 99,
  MsgRouter_QuestTooltip = 99,
  Action_TrackingTransparency = 99,
};

// A condition for running a command.
struct IExecutionConstraint {
  virtual ~IExecutionConstraint() = default;
  virtual bool Check() const = 0;
};

// An action, such as a popup or a change of screens, that waits until it interrupts nothing. Most commands are a
// constructor, which names their priority and constraints, and an `Execute` that calls the base's at its end.
class BaseQueueCommand : public Engine::Object {
 public:
  BaseQueueCommand(EQueuePriority priority, bool invalidDuringTutorial, bool canExecuteDuringTutorial);

  int32_t Priority;
  void SetPriority(EQueuePriority priority) { Priority = int32_t(priority); }
  void AddConstraint(std::shared_ptr<const IExecutionConstraint> constraint);  // each constraint once

  virtual std::string ToString();
  virtual bool IsValid();     // false: dropped without having run
  virtual bool CanExecute();  // false: waits
  virtual void Execute() { OnExecute.Raise(); }
  virtual bool ContainsContext(const Engine::Any& /*queueCommandContext*/) const { return true; }

  Engine::Event<> OnExecute;  // the command has run

 private:
  std::vector<std::shared_ptr<const IExecutionConstraint>> _constraints;
  bool _invalidDuringTutorial;
};

}  // namespace Quib
