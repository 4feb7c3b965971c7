#include "source/Features/InfoPopups/Popup/InfoPopupViewModel.h"

#include "framework/Frames/EventProxy.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Common/ViewModels/ShowPart.h"
#include "source/Features/Alliance/PlayerItemAlliance.h"
#include "source/Features/Characters/CharactersStates.h"
#include "source/Features/Rewards/RewardInfoList.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StorePurchasedItems.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICrate.h"
#include "source/Game/Dialogs/ClosePopup.h"
#include "source/Game/Screens/UILayerConstants.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(InfoPopupViewModel, ReturnableTabControllerViewModel, HeaderText, BodyText, BodyItem, BodyImagePath,
         PngImageUrl, HasBodyImage, HasBodyText, WindowHeight, PlayersScore, Buttons, EnableMultiPurchase,
         PlusButtonEnabled, MinusButtonEnabled, SliderRange, SliderValue, PurchaseLimitText, TimeLimitLabel, Timer,
         IsLimitedOffer, IsTimedEvent, CrateTierText, EnableUpButton, EnableDownButton, EnableLeftButton,
         EnableRightButton, EnableSecondaryButton, HasSteps, HasAllowedToonsTab, HasSpecialMechanicsTab, HasTabs,
         RewardsTabActive, AllowedToonsTabActive, SpecialMechanicsTabActive, OnDetailsTabClicked,
         OnAllowedToonsTabClicked, OnSpecialMechanicsTabClicked, OnNavigationLeft, OnNavigationRight, OnNavigationUp,
         OnNavigationDown, OnSecondaryAction, HandleAmount, IncrementSliderValue, DecrementSliderValue, ClosePopup,
         _characterPromotionViewModel);
DESCRIBE(InfoPlayerViewModel, InitializableViewModel, Name, Score);
DESCRIBE(InfoButtonViewModel, InitializableViewModel, Text, Price, CostItem, Colour, HasText, HasPrice, HasCostItem,
         CanPay, IsActive, Press, _colours);

using Tab = EBrawlRestrictionsTabId;

// ---- Lifecycle

void InfoPopupViewModel::OnShow() {
  Begin();
  ReturnableTabControllerViewModel::OnShow();
  _following = StartRoutine(FollowTime());
}

void InfoPopupViewModel::OnTransition() {
  Begin();
  ActivateTabs(int32_t(Tab::Rewards));
  RefreshActiveTabs();
}

void InfoPopupViewModel::Begin() {
  _strategy = InfoPopupStrategy::For(_context);
  _page = std::make_shared<InfoPage>(_strategy ? _strategy->CreatePage() : InfoPage{.IsOver = true});
  SliderValue = _page->MaxAtOnce;
  Draw();
}

void InfoPopupViewModel::OnHide() {
  StopRoutine(_following);
  ReturnableTabControllerViewModel::OnHide();
  ShowPart(_characterPromotionViewModel, {});
  _strategy = nullptr;
  _context = {};  // otherwise a state without a context would show the previous one
}

void InfoPopupViewModel::ClosePopup() {
  if (_strategy) _strategy->OnClose();
  Quib::ClosePopup(*this);
}

std::string InfoPopupViewModel::_infoPopupUiState() const {
  return UIManagerUtils::GetActiveStateOnLayer(UILayerConstants::GENERIC_INFO_POPUP_LAYER);
}
std::string InfoPopupViewModel::_backtrackUiState() const { return CharactersStates::COLLECTION_STATS; }

// ---- The page

Engine::Routine InfoPopupViewModel::FollowTime() {
  co_await Engine::NextFrame();
  while (!_page->IsOver) {
    co_await Engine::Seconds(1);
    Refresh();
  }
  Quib::ClosePopup(*this);
}

void InfoPopupViewModel::Step(int32_t right, int32_t up) {
  if (!_strategy) return;
  _strategy->Step(right, up);
  Refresh();
}
void InfoPopupViewModel::OnSecondaryAction() {
  if (!_strategy) return;
  _strategy->GoBack();
  Refresh();
}

static bool HasSameRewards(const InfoPage& one, const InfoPage& other) {
  return one.RewardId == other.RewardId && one.RewardTable == other.RewardTable && one.Crate == other.Crate;
}

void InfoPopupViewModel::Refresh() {
  if (!_strategy) return;
  const auto before = std::exchange(_page, std::make_shared<InfoPage>(_strategy->CreatePage()));
  // If only the time has changed, the buttons stay as they are, because the player may be pressing one.
  InfoPage sameTime = *before;
  sameTime.SecondsLeft = _page->SecondsLeft;
  if (sameTime == *_page) return DrawTime();
  if (_page->MaxAtOnce != before->MaxAtOnce) SliderValue = std::min<int32_t>(SliderValue, _page->MaxAtOnce);
  Draw();
  if (HasSameRewards(*before, *_page)) return;
  const bool isOffered =
      (!AllowedToonsTabActive || HasAllowedToonsTab) && (!SpecialMechanicsTabActive || HasSpecialMechanicsTab);
  if (isOffered) return RefreshActiveTabs();
  ActivateTabs(int32_t(Tab::Rewards));
}

void InfoPopupViewModel::Draw() {
  HeaderText = _page->Title;
  BodyText = _page->Text;
  HasBodyText = !_page->Text.empty();
  WindowHeight = _page->Rewards == EInfoRewards::Product || _page->Promotion ? 0.84f : 1.0f;
  BodyItem = _page->ImageItem;
  BodyImagePath = _page->ImagePath;
  PngImageUrl = _page->ImageUrl;
  const auto& promotion = _page->Promotion;
  ShowPart(_characterPromotionViewModel, promotion ? Engine::Any(std::make_shared<StorePurchasedCharacterPromotionData>(
                                                         promotion->Character, promotion->PromotionLevel, true))
                                                   : Engine::Any());
  HasBodyImage = _page->ImageItem || promotion || !_page->ImagePath.empty() || !_page->ImageUrl.empty();
  PlayersScore = _page->Players;
  CrateTierText = _page->StepText;
  EnableUpButton = _page->CanGoUp;
  EnableDownButton = _page->CanGoDown;
  EnableLeftButton = _page->CanGoLeft;
  EnableRightButton = _page->CanGoRight;
  EnableSecondaryButton = _page->CanGoBack;
  HasSteps = !_page->StepText.empty() || _page->CanGoLeft || _page->CanGoRight;
  HasAllowedToonsTab = _page->Crate && _page->Crate->HasRestrictedToons();
  HasSpecialMechanicsTab = _page->Crate && _page->Crate->HasTotem();
  HasTabs = HasAllowedToonsTab || HasSpecialMechanicsTab;
  PurchaseLimitText = _page->Limit;
  IsLimitedOffer = !_page->Limit.empty();
  EnableMultiPurchase = _page->MaxAtOnce > 1;
  SliderRange = SliderMinMaxValue{1, float(_page->MaxAtOnce), float(SliderValue)};
  DrawButtons();
  DrawTime();
}

void InfoPopupViewModel::DrawTime() {
  TimeLimitLabel = _page->TimeLabel;
  IsTimedEvent = _page->SecondsLeft.has_value();
  Timer = _page->SecondsLeft ? TimeFormat::FormatTime(*_page->SecondsLeft, *The<LocalizationService>()) : "";
}

// ---- Choosing the amount

void InfoPopupViewModel::HandleAmount(float amount) {
  SliderValue = int32_t(std::nearbyint(amount));
  DrawButtons();
}
void InfoPopupViewModel::Choose(int32_t amount) {  // the slider then calls HandleAmount
  SliderRange = SliderMinMaxValue{1, float(_page->MaxAtOnce), float(std::clamp(amount, 1, _page->MaxAtOnce))};
}

void InfoPopupViewModel::DrawButtons() {
  PlusButtonEnabled = SliderValue < _page->MaxAtOnce;
  MinusButtonEnabled = SliderValue > 1;
  std::vector<std::shared_ptr<InfoButtonContext>> buttons;
  for (const InfoButton& button : _page->Buttons) {
    buttons.push_back(std::make_shared<InfoButtonContext>(InfoButtonContext{button, SliderValue}));
  }
  Buttons = std::move(buttons);
}

// ---- Tabs

void InfoPopupViewModel::ActivateTabs(int32_t tabId) {
  RewardsTabActive = tabId == int32_t(Tab::Rewards);
  AllowedToonsTabActive = tabId == int32_t(Tab::AllowedToons);
  SpecialMechanicsTabActive = tabId == int32_t(Tab::SpecialMechanics);
  ReturnableTabControllerViewModel::ActivateTabs(tabId);
}

// ---- Rows

void InfoPlayerViewModel::OnShow() {
  ViewModelOf::OnShow();
  Name = _data ? _data->Name : "";
  Score = _data ? _data->Score : 0;
}

void InfoButtonViewModel::OnShow() {
  ViewModelOf::OnShow();
  ClearBindings();
  if (!_data) return;
  const InfoButton& button = _data->Button;
  Text = button.Text;
  HasText = !button.Text.empty();
  CostItem = button.CostItem;
  Price = button.CostItem ? StringUtils::ToUnitPresentationCommaOnly(int64_t(button.Cost) * _data->Amount)
                          : button.MoneyPrice;
  HasCostItem = button.CostItem != nullptr;
  HasPrice = button.CostItem || !button.MoneyPrice.empty();
  CanPay = button.CanPay;
  IsActive = button.IsActive;
  if (size_t(button.Kind) < _colours.size()) Colour = _colours[size_t(button.Kind)];
}

// In the next frame: by then the popup has closed and can't lie over what the button opens.
void InfoButtonViewModel::Press() {
  if (!_data) return;
  const auto button = _data;
  ClosePopup(*this);
  Morvent::EventProxy::InvokeNextFrame([button] { button->Button.Press(button->Amount); });
}

}  // namespace Quib
