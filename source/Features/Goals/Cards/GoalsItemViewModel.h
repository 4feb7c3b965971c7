#pragma once

#include "source/Common/Util/LatestResponse.h"
#include "source/Common/Util/SharedGuard.h"
#include "source/Common/ViewModels/CardOf.h"
#include "source/Features/Goals/DailyGoalOrQuestInfo.h"
#include "source/Game/Catalogue/Models/GIItemDropEntity.h"

namespace Quib {

class DailyGoalsAndQuestsFacade;

ENUM(GoalQuestAnimState, Normal = 0, Claimable = 1, Pressed = 2, LoadNext = 3);

// The card of a goal or quest. After its reward is claimed the card makes room for the next quest of its chain, or for
// the cards below it.
class GoalsItemViewModel : public CardOf<DailyGoalOrQuestInfo> {
 public:
  using Quest = std::shared_ptr<DailyGoalOrQuestInfo>;

  PropertyBinding<std::string> Name, GameItemName, Description, ButtonText;
  PropertyBinding<std::string> Rate;  // "3/5"
  PropertyBinding<float> RateFloat;
  PropertyBinding<DailyGoalOrQuestInfo::Drops> RewardsList;
  // Claimed locks the button during a claim; Available: the button can be tapped.
  PropertyBinding<bool> Claimed, Available;
  PropertyBinding<bool> IsLoadingNextQuest;  // until the server has sent the next quest's progress
  PropertyBinding<bool> IsFinished;
  PropertyBinding<float> AlphaCanvasGroup;  // fades the parts that a finished quest doesn't need
  PropertyBinding<bool> NormalAnimParam, ClaimableAnimParam, PressedAnimParam, LoadNextAnimParam, HasCardAnimParam,
      ResetAnimation;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void OnShow() override;
  void OnHide() override;
  void Claim();
  void Go();
  // Opens the screen on which the player can reach a goal; also works during the tutorial.
  static void Follow(const std::string& link);

 protected:
  virtual void FillBindings();
  bool IsClaiming() const { return _transition != nullptr; }
  void ShowQuest();

  Engine::Ref<DailyGoalsAndQuestsFacade> _goals;

 private:
  void ProcessAnimStateMachine(GoalQuestAnimState state);
  Engine::Routine MakeRoom(Quest next);
  void RequestProgress();

  float _secondsToMakeRoom = 0.3f;  // the length of the clip
  SharedGuard _transition;          // held from the tap until the card has made room
  LatestResponse _claim;
  Engine::RoutineHandle _makingRoom;
  DESCRIBED(GoalsItemViewModel)
};

}  // namespace Quib
