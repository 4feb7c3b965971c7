#include "source/Features/Rewards/Tooltips/RewardTooltipGroupViewModel.h"

#include "engine/ui/UiRect.h"
#include "source/Common/Bindings/RewardScreenMessages.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Crates/CrateMessages.h"
#include "source/Features/InfoPopups/ItemFacts.h"
#include "source/Features/Rewards/Tooltips/RewardTooltipViewModel.h"
#include "source/Game/Catalogue/Models/GIModel.h"

namespace Quib {

DESCRIBE(RewardTooltipGroupViewModel, InitializableViewModel, _tooltipPrototype, _tooltipParent,
         _forceDefaultTooltipPosition, _defaultTooltipPosition);

void RewardTooltipGroupViewModel::Initialize() {
  using Self = RewardTooltipGroupViewModel;
  ListenWhileShown<&Self::HandleTap, &Self::HandleBackground, &Self::HandleBankManager, &Self::HandleGadget>(this);
}
void RewardTooltipGroupViewModel::OnHide() {
  InitializableViewModel::OnHide();
  HideActive();
}

// ---- The text of the balloon

static bool IsCounted(GameItemType type) {
  using enum GameItemType;
  static constexpr GameItemType counted[] = {Currency, Token, AccountExperience, Potion, Material, LeaderboardPoint};
  return std::ranges::find(counted, type) != std::end(counted);
}

static TooltipTexts TextsOf(const ShowRewardTooltipMessage& tapped) {
  if (!tapped.GameItem) {
    return {.Title = Localized(tapped.OtherTitle), .Description = Localized(tapped.OtherDescription)};
  }
  const ItemFacts facts = ItemFacts::Of(tapped.GameItem);
  const bool hasAmount = IsCounted(tapped.GameItem->Type()) && !facts.Count.empty();
  return {.Title = facts.Name,
          .Amount = hasAmount ? Localized("info_reward_you_own_text") + " " + facts.Count : "",
          .Tags = facts.Character ? ItemFacts::TagsOf(*facts.Character) : "",
          .Description = facts.Description};
}

void RewardTooltipGroupViewModel::HandleTap(const ShowRewardTooltipMessage& message) {
  const std::string last = std::move(_activeTooltipId);
  HideActive();
  const std::string id = message.GameItem ? message.GameItem->Id() : message.OtherIdentifier;
  if (id == last || !message.RewardRect || (!message.GameItem && message.OtherTitle.empty())) return;
  _activeTooltipId = id;
  _activeTooltip = &ActivateNext();
  _activeTooltip->SetupTooltip(
      *message.RewardRect, TextsOf(message),
      _forceDefaultTooltipPosition ? _defaultTooltipPosition : message.PreferredTooltipPosition);
  _activeTooltip->Show();
}

// ---- The balloons

RewardTooltipViewModel& RewardTooltipGroupViewModel::ActivateNext() {
  if (_tooltipPool.empty()) return Engine::Copy(*_tooltipPrototype, _tooltipParent->Owner());
  const auto tooltip = _tooltipPool.back();
  _tooltipPool.pop_back();
  return *tooltip;
}

void RewardTooltipGroupViewModel::HideActive() {
  _activeTooltipId.clear();
  const auto tooltip = std::exchange(_activeTooltip, nullptr);
  if (!tooltip) return;
  tooltip->Hide(Engine::Bind(this, [this, tooltip] {
    tooltip->Owner().SetActive(false);
    _tooltipPool.push_back(tooltip);
  }));
}

}  // namespace Quib
