#pragma once

#include "source/Common/Bindings/SliderBinding.h"
#include "source/Common/ViewModels/ViewModelOf.h"
#include "source/Features/InfoPopups/InfoPage.h"
#include "source/Game/Screens/ReturnableTabControllerViewModel.h"

namespace Quib {

ENUM(EBrawlRestrictionsTabId, Rewards = 1, AllowedToons = 2, SpecialMechanics = 4);

// A button of an info popup, and how many of its goods the player wants.
struct InfoButtonContext {
  InfoButton Button;
  int32_t Amount = 1;
};
class InfoButtonViewModel : public ViewModelOf<InfoButtonContext> {
 public:
  PropertyBinding<std::string> Text, Price;
  PropertyBinding<std::shared_ptr<GIModel>> CostItem;
  PropertyBinding<Engine::Color> Colour;
  PropertyBinding<bool> HasText, HasPrice, HasCostItem, CanPay, IsActive;

  void OnShow() override;
  void Press();  // closes the popup, then calls the button's action

 private:
  std::vector<Engine::Color> _colours;  // by EInfoButton
  DESCRIBED(InfoButtonViewModel)
};

// A player who collects for a crate.
class InfoPlayerViewModel : public ViewModelOf<PlayerScore> {
 public:
  PropertyBinding<std::string> Name;
  PropertyBinding<int32_t> Score;
  void OnShow() override;
  DESCRIBED(InfoPlayerViewModel)
};

// The popup that explains something before the player buys it, opens it or fights for it. If the battle for a crate has
// rules of its own, up to two more tabs show them.
class InfoPopupViewModel : public ReturnableTabControllerViewModel {
 public:
  PropertyBinding<std::string> HeaderText, BodyText;
  PropertyBinding<std::shared_ptr<GIModel>> BodyItem;
  PropertyBinding<std::string> BodyImagePath, PngImageUrl;
  PropertyBinding<bool> HasBodyImage, HasBodyText;
  PropertyBinding<float> WindowHeight;  // as a share of the full height: products need less than crates
  PropertyBinding<std::vector<std::shared_ptr<PlayerScore>>> PlayersScore;

  PropertyBinding<std::vector<std::shared_ptr<InfoButtonContext>>> Buttons;
  PropertyBinding<bool> EnableMultiPurchase, PlusButtonEnabled, MinusButtonEnabled;
  PropertyBinding<SliderMinMaxValue> SliderRange;
  PropertyBinding<int32_t> SliderValue;  // how many the player has chosen
  PropertyBinding<std::string> PurchaseLimitText, TimeLimitLabel, Timer;
  PropertyBinding<bool> IsLimitedOffer, IsTimedEvent;

  PropertyBinding<std::string> CrateTierText;
  PropertyBinding<bool> EnableUpButton, EnableDownButton, EnableLeftButton, EnableRightButton, EnableSecondaryButton,
      HasSteps;

  PropertyBinding<bool> HasAllowedToonsTab, HasSpecialMechanicsTab, HasTabs;
  PropertyBinding<bool> RewardsTabActive, AllowedToonsTabActive, SpecialMechanicsTabActive;

  void SetData(const Engine::Any& data) override { _context = data; }
  void OnShow() override;
  void OnHide() override;
  void ResetData(const Engine::Any& data) override { _context = data; }
  void OnTransition() override;

  using ReturnableTabControllerViewModel::GetContext;
  Engine::Any GetContext() override { return _context; }
  Engine::Any GetContext(int32_t) override { return Engine::Any(_page); }
  void ActivateTabs(int32_t tabId) override;
  void OnDetailsTabClicked() { ActivateTabs(int32_t(EBrawlRestrictionsTabId::Rewards)); }
  void OnAllowedToonsTabClicked() { ActivateTabs(int32_t(EBrawlRestrictionsTabId::AllowedToons)); }
  void OnSpecialMechanicsTabClicked() { ActivateTabs(int32_t(EBrawlRestrictionsTabId::SpecialMechanics)); }

  void OnNavigationLeft() { Step(-1, 0); }
  void OnNavigationRight() { Step(1, 0); }
  void OnNavigationUp() { Step(0, 1); }
  void OnNavigationDown() { Step(0, -1); }
  void OnSecondaryAction();
  void HandleAmount(float amount);
  void IncrementSliderValue() { Choose(SliderValue + 1); }
  void DecrementSliderValue() { Choose(SliderValue - 1); }
  void ClosePopup();

 protected:
  std::string _infoPopupUiState() const override;
  std::string _backtrackUiState() const override;

 private:
  void Begin();
  Engine::Routine FollowTime();
  void Step(int32_t right, int32_t up);
  void Refresh();
  void Draw();
  void DrawTime();
  void DrawButtons();
  void Choose(int32_t amount);

  Engine::Any _context;
  Engine::Owned<InfoPopupStrategy> _strategy;  // null: there is nothing to explain
  std::shared_ptr<InfoPage> _page = std::make_shared<InfoPage>();
  Engine::RoutineHandle _following;
  Engine::Ref<ViewModel> _characterPromotionViewModel;  // gets a StorePurchasedCharacterPromotionData
  DESCRIBED(InfoPopupViewModel)
};

}  // namespace Quib
