#include "source/Features/BattleView/Hud/BattleAchievementFeedbackItemViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/Downloads/DownloadableAssetHelper.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/ColorHelper.h"

namespace Quib {

DESCRIBE(BattleAchievementFeedbackItemViewModel, InitializableViewModel, Title, RibbonImage, BrokenRibbonImage,
         RibbonColor, AchievementAnimation, ShowAchievement, inAnimation, outAnimation);
DESCRIBE(BattleAchievementEndBattleItemViewModel, BattleAchievementFeedbackItemViewModel, inLostAnimation);

void BattleAchievementFeedbackItemViewModel::Initialize() { ShowAchievement = false; }

void BattleAchievementFeedbackItemViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  Title = Localized(_data->TitleKey);
  RibbonColor = ColorHelper::FromHex(_data->RibbonColor);
  ForgetPicture();
  _picture = _data->RibbonImage;
  DownloadableAssetHelper::DownloadAndFillRawImage(_picture, this, RibbonImage, &BrokenRibbonImage);
}

void BattleAchievementFeedbackItemViewModel::ForgetPicture() {
  DownloadableAssetHelper::ClearHandle(std::exchange(_picture, ""), this);
}

void BattleAchievementFeedbackItemViewModel::HandleDestruction() {
  ForgetPicture();
  ViewModelOf::HandleDestruction();
}

void BattleAchievementFeedbackItemViewModel::ShowBattleAchievement() {
  ShowAchievement = true;
  AchievementAnimation = inAnimation;
}
void BattleAchievementFeedbackItemViewModel::HideBattleAchievement() { AchievementAnimation = outAnimation; }
void BattleAchievementFeedbackItemViewModel::HideBattleAchievementImmediately() {
  ShowAchievement = false;
  ForgetPicture();
}

void BattleAchievementEndBattleItemViewModel::OnShow() {
  BattleAchievementFeedbackItemViewModel::OnShow();
  if (!_data) return;
  Morvent::EventProxy::InvokeLater(Engine::Seconds(_data->AnimationDelay),
                                   Engine::Bind<&BattleAchievementEndBattleItemViewModel::ShowBattleAchievement>(this),
                                   this);
}

void BattleAchievementEndBattleItemViewModel::ShowBattleAchievement() {
  AchievementAnimation = _data && _data->IsVictory ? inAnimation : inLostAnimation;
  ShowAchievement = true;
}

}  // namespace Quib
