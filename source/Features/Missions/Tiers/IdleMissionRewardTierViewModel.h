#pragma once

#include "source/Features/Missions/Screen/MissionViewModel.h"

namespace Quib {

// The bar of the reward tiers: how strong the player's characters are together, and how strong they must be for better
// rewards.
class IdleMissionRewardTierViewModel : public MissionViewModel {
 public:
  // Always: the bar appears when the characters become stronger, and disappears again. Once: it fills while the
  // tutorial explains it. Never: it doesn't move.
  NESTED_ENUM(ETierAnimationRecurrence, Always = 0, Once = 1, Never = 2)

  PropertyBinding<bool> Highlight;                      // the shown tier is the last one
  PropertyBinding<bool> ShowRightTier;                  // there is a next one
  PropertyBinding<bool> IsLeftMaxTier, IsRightMaxTier;  // the last tier stands on that side
  PropertyBinding<int32_t> CurrentTier, NextTier;
  PropertyBinding<int32_t> PointAmount;                           // by how much the characters have become stronger
  PropertyBinding<std::string> SetTriggerToast, TierUpAnimation;  // triggers of animators
  PropertyBinding<std::string> CollectionPowerBounds;             // "5.2K / 10K"
  PropertyBinding<std::string> AudienceRatingsTitle;
  PropertyBinding<float> ProgressBarFill;  // 0 to 1

  void OnShow() override;
  void OnHide() override;
  void OnTierBarClicked();
  void SetupByPreviewTier(int32_t previewTier);

 private:
  struct Stretch {  // the part of the bar between two tiers
    int64_t From = 0, To = 0;
    float FillFrom = 0, FillTo = 0;
    std::string Required;
  };
  void UpdateMission() override;
  void HandleStronger(int64_t from, int64_t to, bool isTierUp);
  void ShowOwnTier();
  void ShowTier(int32_t tier);
  void ShowLastTier();
  void ShowPower(int64_t power, const std::string& required);
  Engine::Routine Grow(int32_t tier, int64_t from, int64_t to);
  Engine::Routine Fill(Stretch stretch);

  ETierAnimationRecurrence _tierAnimationRecurrence = ETierAnimationRecurrence::Always;
  Engine::RoutineHandle _growth;
  DESCRIBED(IdleMissionRewardTierViewModel)
};

}  // namespace Quib
