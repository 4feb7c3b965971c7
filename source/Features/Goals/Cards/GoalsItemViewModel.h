#pragma once

#include "source/Common/Util/Held.h"
#include "source/Common/Util/NewestAnswer.h"
#include "source/Common/ViewModels/CardOf.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

class DailyGoalsAndQuestsFacade;

ENUM(GoalQuestAnimState, Normal = 0, Claimable = 1, Pressed = 2, LoadNext = 3);

// The card of a goal or quest. When its reward is claimed it makes room, for the next one of its chain or for the cards
// below it.
class GoalsItemViewModel : public CardOf<DailyGoalOrQuestInfo> {
 public:
  using Quest = std::shared_ptr<DailyGoalOrQuestInfo>;

  PropertyBinding<std::string> Name, GameItemName, Description, ButtonText;
  PropertyBinding<std::string> Rate;  // "3/5"
  PropertyBinding<float> RateFloat;
  PropertyBinding<DailyGoalOrQuestInfo::Drops> RewardsList;
  PropertyBinding<bool> Claimed, Available;  // the button is locked by a claim; it can be used
  PropertyBinding<bool> IsLoadingNextQuest;  // how far the player is in it only the server knows
  PropertyBinding<bool> IsFinished;
  PropertyBinding<float> AlphaCanvasGroup;  // of what a finished quest no longer needs
  PropertyBinding<bool> NormalAnimParam, ClaimableAnimParam, PressedAnimParam, LoadNextAnimParam, HasCardAnimParam,
      ResetAnimation;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void Claim();
  void Go();

 protected:
  virtual void FillBindings();
  bool IsClaiming() const { return _transition != nullptr; }
  void ShowQuest();

  Engine::Ref<DailyGoalsAndQuestsFacade> _goals;

 private:
  void ProcessAnimStateMachine(GoalQuestAnimState state);
  Engine::Routine MakeRoom(Quest next);
  void AskHowFarHeIs();

  float _secondsToMakeRoom = 0.3f;  // of the clip
  Held _transition;                 // from the tap until the card has made room
  NewestAnswer _claim;
  Engine::RoutineHandle _makingRoom;
  DESCRIBED(GoalsItemViewModel)
};

}  // namespace Quib
