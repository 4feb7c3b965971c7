#pragma once

#include "source/Common/Bindings/RawImageBindingSetup.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/BattleModes/BattleAchievementFeedbackContext.h"

namespace Quib {

// The ribbon of an achievement.
class BattleAchievementFeedbackItemViewModel : public ViewModelOf<BattleAchievementFeedbackContext> {
 public:
  PropertyBinding<std::string> Title;
  PropertyBinding<RawImageBindingSetup> RibbonImage;
  // The picture of RibbonImage, for the ribbon that breaks into pieces.
  PropertyBinding<Engine::Ref<Engine::Texture>> BrokenRibbonImage;
  PropertyBinding<Engine::Color> RibbonColor;
  PropertyBinding<std::string> AchievementAnimation;  // the one that is playing
  PropertyBinding<bool> ShowAchievement;

  void Initialize() override;
  void SetData(const Engine::Any& data) override;
  void HandleDestruction() override;
  virtual void ShowBattleAchievement();
  void HideBattleAchievement();
  void HideBattleAchievementImmediately();

 protected:
  std::string inAnimation = "battle_achievement_feedback_in", outAnimation = "battle_achievement_feedback_out";

 private:
  void ForgetPicture();

  std::string _picture;
  DESCRIBED(BattleAchievementFeedbackItemViewModel)
};

// An achievement in the list at the battle's end. It appears after its delay.
class BattleAchievementEndBattleItemViewModel : public BattleAchievementFeedbackItemViewModel {
 public:
  void OnShow() override;
  void ShowBattleAchievement() override;

 private:
  std::string inLostAnimation = "battle_achievement_lost_in";
  DESCRIBED(BattleAchievementEndBattleItemViewModel)
};

}  // namespace Quib
