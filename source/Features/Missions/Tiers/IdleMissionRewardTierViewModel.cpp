#include "source/Features/Missions/Tiers/IdleMissionRewardTierViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Features/Missions/IdleMission.h"
#include "source/Features/Missions/MissionsFacade.h"
#include "source/Features/Missions/MissionsStates.h"
#include "source/Game/Screens/TutorialStatus.h"

namespace Quib {

using Self = IdleMissionRewardTierViewModel;

DESCRIBE(IdleMissionRewardTierViewModel, MissionViewModel, Highlight, ShowRightTier, IsLeftMaxTier, IsRightMaxTier,
         CurrentTier, NextTier, PointAmount, SetTriggerToast, TierUpAnimation, CollectionPowerBounds,
         AudienceRatingsTitle, ProgressBarFill, OnTierBarClicked, _tierAnimationRecurrence);

static constexpr float _fillTime = 1.75f, _readingTime = 0.4f;  // seconds

void IdleMissionRewardTierViewModel::OnShow() {
  MissionViewModel::OnShow();
  if (_tierAnimationRecurrence == ETierAnimationRecurrence::Always) {
    _missionsFacade->OnRewardTierPopup.Add(Engine::Bind<&Self::HandleStronger>(this));
  }
  if (!_idleMission || _tierAnimationRecurrence != ETierAnimationRecurrence::Once || !TutorialStatus::IsStepActive()) {
    return;
  }
  const TierConfig& tiers = _idleMission->TierConfig;
  const int32_t first = std::max(1, tiers.CurrentTier - 1);
  _growth = StartRoutine(Grow(first, tiers.GetTierProgress(first).Threshold, tiers.HighestCollectionPower));
}

void IdleMissionRewardTierViewModel::OnHide() {
  if (_missionsFacade) _missionsFacade->OnRewardTierPopup.Remove(Engine::Bind<&Self::HandleStronger>(this));
  if (_growth.IsRunning()) SetTriggerToast = "out";
  StopRoutine(_growth);
  MissionViewModel::OnHide();
}

void IdleMissionRewardTierViewModel::UpdateMission() {
  // A bar that never moves is part of a popup, which chooses the tier that it shows.
  const bool standsStill = _tierAnimationRecurrence == ETierAnimationRecurrence::Never;
  if (_idleMission && !standsStill && !_growth.IsRunning()) ShowOwnTier();
}

// ---- What the bar shows

static std::string Short(int64_t power) { return StringUtils::ToUnitPresentation(std::to_string(power)); }
static float Share(int64_t power, int64_t required) {
  return required <= 0 ? 1 : std::min(1.0f, float(double(power) / double(required)));
}

void IdleMissionRewardTierViewModel::ShowPower(int64_t power, const std::string& required) {
  CollectionPowerBounds = Engine::Format("{0} / {1}", Short(power), required);
}

void IdleMissionRewardTierViewModel::ShowOwnTier() {
  const TierConfig& tiers = _idleMission->TierConfig;
  CurrentTier = tiers.CurrentTier;
  ShowTier(tiers.CurrentTier);
  AudienceRatingsTitle = Localized("idle_show_tier_bar_title");
  if (int32_t next = 0; tiers.TryGetNextTier(next)) {
    NextTier = next;
  } else {
    CollectionPowerBounds = Localized("idle_show_tier_bar_max_level");
  }
}

void IdleMissionRewardTierViewModel::ShowTier(int32_t tier) {
  const TierConfig& tiers = _idleMission->TierConfig;
  if (tiers.IsAtMaxTier()) return ShowLastTier();
  const auto [threshold, next, power] = tiers.GetTierProgress(tier);
  const bool isLast = next < 0;
  Highlight = IsRightMaxTier = isLast;
  ShowRightTier = true;
  IsLeftMaxTier = false;
  AudienceRatingsTitle = isLast                      ? Localized("idle_show_tier_bar_max_level_preview")
                         : tier == tiers.CurrentTier ? Localized("idle_show_tier_bar_current_tier")
                                                     : Localized("idle_show_possible_rewards_popup_title_tier_n", tier);
  ProgressBarFill = tier == tiers.CurrentTier ? Share(power, next) : 0;
  ShowPower(power, isLast ? Localized("idle_show_tier_bar_max_level") : Short(next));
}

void IdleMissionRewardTierViewModel::ShowLastTier() {
  Highlight = IsLeftMaxTier = true;
  ShowRightTier = IsRightMaxTier = false;
  ProgressBarFill = 1;
}

void IdleMissionRewardTierViewModel::SetupByPreviewTier(int32_t previewTier) {
  // The popup may call this before OnShow has set the mission.
  if (!_idleMission) _idleMission = _missionsFacade->GetIdleMission();
  if (!_idleMission) return;
  const TierConfig& tiers = _idleMission->TierConfig;
  CurrentTier = tiers.CurrentTier;
  NextTier = std::min(previewTier + 1, tiers.MaxTier());
  ShowTier(previewTier);
  if (!tiers.IsAtMaxTier()) return;
  CollectionPowerBounds = Short(tiers.HighestCollectionPower);
  AudienceRatingsTitle = Localized("idle_show_tier_bar_max_level");
}

void IdleMissionRewardTierViewModel::OnTierBarClicked() {
  Morvent::UIManager::Instance().ChangeState(MissionsStates::IDLE_MISSION_POSSIBLE_REWARDS);
}

// ---- The player's characters have become stronger

void IdleMissionRewardTierViewModel::HandleStronger(int64_t from, int64_t to, bool) {
  if (!_idleMission) return;
  StopRoutine(_growth);
  _growth = StartRoutine(Grow(_idleMission->TierConfig.GetTier(from), from, to));
}

// Fills the bar towards the next tier. If that tier is reached, starts again with the player's new tier.
Engine::Routine IdleMissionRewardTierViewModel::Grow(int32_t tier, int64_t from, int64_t to) {
  const TierConfig& tiers = _idleMission->TierConfig;
  PointAmount = int32_t(to - from);
  ShowOwnTier();
  SetTriggerToast = "in";
  if (!tiers.IsAtMaxTier(tier)) {
    const auto [threshold, next, power] = tiers.GetTierProgress(tier);
    const bool isReached = tiers.GetTier(to) > tier;
    CurrentTier = tier;
    NextTier = tier + 1;
    Highlight = IsLeftMaxTier = false;
    ShowRightTier = true;
    co_await Fill({from, std::min(to, next), from > threshold ? Share(from, next) : 0, Share(to, next), Short(next)});
    if (isReached) {
      TierUpAnimation = "idle_mission_audience_ratings_tier_up";
      ShowOwnTier();
      const auto [threshold, required, power] = _idleMission->TierConfig.GetTierProgress(CurrentTier);
      if (required >= 0) co_await Fill({threshold, power, 0, Share(power, required), Short(required)});
    }
  }
  if (_idleMission->TierConfig.IsAtMaxTier()) co_await Engine::Seconds(_fillTime);
  SetTriggerToast = "out";
}

Engine::Routine IdleMissionRewardTierViewModel::Fill(Stretch stretch) {
  for (float time = 0; time < _fillTime; time += Engine::Time::Delta()) {
    const float share = time / _fillTime;
    ProgressBarFill = std::lerp(stretch.FillFrom, stretch.FillTo, share);
    ShowPower(stretch.From + int64_t(double(stretch.To - stretch.From) * share), stretch.Required);
    co_await Engine::NextFrame();
  }
  ProgressBarFill = stretch.FillTo;
  ShowPower(stretch.To, stretch.Required);
  co_await Engine::Seconds(_readingTime);
}

}  // namespace Quib
