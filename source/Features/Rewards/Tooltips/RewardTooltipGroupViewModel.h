#pragma once

#include <optional>
#include <vector>

#include "source/Common/ViewModels/InitializableViewModel.h"
#include "source/Features/Rewards/RewardMessages.h"

namespace Quib {

class RewardTooltipViewModel;
struct BankManagerCloseButtonMessage;
struct RewardScreenBackgroundClickMessage;
struct TooltipTexts;

// Explains the rewards of its screen that the player taps, one at a time. A second tap, a tap elsewhere, or a popup
// above the screen closes the balloon. To add it to a screen, put a copy of tooltips.template there as the last child.
class RewardTooltipGroupViewModel : public InitializableViewModel {
 public:
  void Initialize() override;
  void OnHide() override;

 private:
  void HandleTap(const ShowRewardTooltipMessage& message);
  void HandleBackground(const RewardScreenBackgroundClickMessage&) { HideActive(); }
  void HandleBankManager(const BankManagerCloseButtonMessage&) { HideActive(); }
  void HandleGadget(const ShowGadgetInfoPopupMessage&) { HideActive(); }
  RewardTooltipViewModel& ActivateNext();
  void HideActive();

  Engine::Ref<RewardTooltipViewModel> _tooltipPrototype;
  Engine::Ref<Engine::UiRect> _tooltipParent;
  bool _forceDefaultTooltipPosition = false;  // ignores the position that the message prefers
  ETooltipPositionHint _defaultTooltipPosition = ETooltipPositionHint::Auto;

  std::vector<Engine::Ref<RewardTooltipViewModel>> _tooltipPool;
  Engine::Ref<RewardTooltipViewModel> _activeTooltip;
  std::string _activeTooltipId;
  DESCRIBED(RewardTooltipGroupViewModel)
};

}  // namespace Quib
