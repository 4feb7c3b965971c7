#include "source/Features/LoginCalendar/Screen/LoginCalendarHubViewModel.h"

#include "framework/UI/UIManager.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Logging/QuibDebug.h"
#include "source/Common/ViewModels/ListenWhileShown.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Home/ZanrickBackgroundHelper.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarMessages.h"
#include "source/Features/LoginCalendar/LoginCalendarPredictor.h"
#include "source/Features/LoginCalendar/LoginCalendarStates.h"
#include "source/Features/LoginCalendar/Screen/LoginCalendarChasePrizeViewModel.h"
#include "source/Features/ResourceSearch/ResourceSearchFacade.h"
#include "source/Features/Store/StoreFacade.h"
#include "source/Features/Store/StoreMessages.h"
#include "source/Features/Store/StoreProduct.h"
#include "source/Features/Store/StoreProductViewData.h"
#include "source/Game/Analytics/AnalyticsManager.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GIBaseProduct.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Catalogue/Models/GIResources.h"
#include "source/Game/Screens/UIManagerUtils.h"
#include "source/Game/Screens/UIStateConstants.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Morvent::UIManager;
using Self = LoginCalendarHubViewModel;
using UI = UIStateConstants;

DESCRIBE(LoginCalendarHubViewModel, InitializableViewModel, CalendarInfos, CalendarTabCentralizedIndex, HasCalendars,
         ShowNoCalendarsScreen, CalendarTitle, Description, RibbonText, DurationText, NumberOfDaysInCalendar,
         ClaimedRewardText, ShowDuration, IsCurrentPrizeClaimed, IsCompleted, RibbonColor, DropCellSize,
         CalendarGridSize, DropsGridContext, IsStreak, IsStreakActive, ShowStreakDescription, StreakCounter,
         ShowBuyButton, PurchaseIsTransaction, ConversionPriceIsMaterial, CalendarTransactionPrice,
         CalendarConversionPrice, CalendarConversionCostIcon, TriggerCalendarChanged, TriggerClaim, Claim, BuyCalendar,
         OnFindButtonClicked, OnEnterInAnimation, OnExitClaimAnimation, OnStreakBadgeAnimationFinish, _chasePrize,
         _shortGridSize, _longGridSize, _shortCellSize, _longCellSize, _resettableRibbonColor,
         _notResettableRibbonColor);

static constexpr int32_t _longestShortCalendar = 10;  // days

static int64_t Now() { return The<GlobalTimeFacade>()->ServerTime(); }

// ---- Analytics

using Kestrix::Analytics::Vocabulary::UIInteractionObjectCategory;
using Kestrix::Analytics::Vocabulary::UIInteractionType;

static void Track(const LoginCalendarInfo& calendar, const char* subcategory, UIInteractionType interaction,
                  const char* object, UIInteractionObjectCategory category) {
  AnalyticsManager::TrackUI({.ScreenId = calendar.CalendarId,
                             .ScreenName = calendar.Name,
                             .ScreenType = Kestrix::Analytics::Vocabulary::UIScreenType::Screen(),
                             .ScreenCategory = UI::LOGIN_CALENDAR,
                             .ScreenSubcategory = subcategory,
                             .InteractionType = interaction,
                             .InteractionObject = object,
                             .InteractionObjectCategory = category});
}

// ---- Opening and closing

void LoginCalendarHubViewModel::Initialize() {
  _calendars = The<LoginCalendarFacade>();
  ListenWhileShown<&Self::HandleExpiredPopup, &Self::HandleStore>(this);
}

void LoginCalendarHubViewModel::SetData(const Engine::Any& data) {
  InitializableViewModel::SetData(data);
  if (const auto* eventId = data.As<std::string>()) _targetEventId = *eventId;
}
void LoginCalendarHubViewModel::ResetData(const Engine::Any& data) {
  SetData(data);
  UpdateSelectedCalendar(false);
}

void LoginCalendarHubViewModel::OnShow() {
  InitializableViewModel::OnShow();
  The<StoreFacade>()->CheckPurchaseServiceInitialization();
  _calendars->OnCalendarSelected().Add(Engine::Bind<&Self::SelectCalendar>(this));
  _calendars->OnCalendarInfoUpdated().Add(Engine::Bind<&Self::HandleUpdates>(this));
  _calendars->OnNewCalendarReceived().Add(Engine::Bind<&Self::Reselect>(this));
  _calendars->OnExpiredCalendarClaimError().Add(Engine::Bind<&Self::HandleExpired>(this));
  _calendars->OnCalendarsRemoved().Add(Engine::Bind<&Self::HandleRemoved>(this));
  _calendars->UnselectCalendar();
  Reselect();
}

void LoginCalendarHubViewModel::OnHide() {
  _calendars->OnCalendarSelected().Remove(Engine::Bind<&Self::SelectCalendar>(this));
  _calendars->OnCalendarInfoUpdated().Remove(Engine::Bind<&Self::HandleUpdates>(this));
  _calendars->OnNewCalendarReceived().Remove(Engine::Bind<&Self::Reselect>(this));
  _calendars->OnExpiredCalendarClaimError().Remove(Engine::Bind<&Self::HandleExpired>(this));
  _calendars->OnCalendarsRemoved().Remove(Engine::Bind<&Self::HandleRemoved>(this));
  _calendars->UnselectCalendar();
  _duration.Clear();
  _nextReward.reset();
  _selected = _next = nullptr;
  _targetEventId.clear();
  _justBoughtEventKey.clear();
  _isClaiming = false;
  _isTransitionAnimationDone = true;
  InitializableViewModel::OnHide();
}

// ---- Which calendar is shown

// Calendars whose current reward has been claimed come last. Otherwise the lowest priority comes first, unlike in the
// cache's list.
void LoginCalendarHubViewModel::UpdateCalendarsTabs() {
  Calendars calendars = _calendars->GetCalendars();
  std::ranges::stable_sort(calendars, {}, [now = Now()](const Calendar& calendar) {
    return std::pair(calendar->IsCurrentPrizeClaimed(now), calendar->Priority);
  });
  HasCalendars = !calendars.empty();
  CalendarInfos = std::move(calendars);
}

void LoginCalendarHubViewModel::Reselect() {
  UpdateCalendarsTabs();
  UpdateSelectedCalendar(false);
}

void LoginCalendarHubViewModel::UpdateSelectedCalendar(bool isPreviousCalendarExpired) {
  const Calendars& calendars = CalendarInfos;
  ShowNoCalendarsScreen = calendars.empty();
  if (calendars.empty()) {
    _selected = _next = nullptr;
    const bool hasExpiredPopup =
        isPreviousCalendarExpired || UIManagerUtils::IsAtUIState(LoginCalendarStates::CALENDAR_EXPIRED_POPUP);
    if (!hasExpiredPopup) UIManager::Instance().ChangeState(LoginCalendarStates::CALENDAR_COMING_SOON_POPUP);
    return;
  }
  // Links are written in lower case.
  auto chosen = std::ranges::find_if(calendars, [this](const Calendar& calendar) {
    return Engine::ToLower(calendar->EventId) == Engine::ToLower(_targetEventId);
  });
  if (chosen == calendars.end()) {
    _targetEventId.clear();
    chosen = calendars.begin();
  }
  const auto index = int32_t(chosen - calendars.begin());
  _calendars->SelectCalendar((*chosen)->EventKey);  // a listener may replace the list, so `chosen` isn't valid any more
  if (!_targetEventId.empty()) CalendarTabCentralizedIndex = index;
}

bool LoginCalendarHubViewModel::IsSelected(const LoginCalendarInfo& loginCalendarInfo) const {
  const Calendar& calendar = _next ? _next : _selected;
  return calendar && calendar->EventId == loginCalendarInfo.EventId;
}

// When several calendars are chosen while the old one fades away, the last one is shown.
void LoginCalendarHubViewModel::SelectCalendar(const Calendar& calendar) {
  _next = calendar;
  if (std::exchange(_isTransitionAnimationDone, false)) TriggerCalendarChanged = true;
}

void LoginCalendarHubViewModel::OnEnterInAnimation() {
  _isTransitionAnimationDone = true;
  if (!_next) return;
  if (_next != _selected) {
    Track(*_next, "calendar_select", UIInteractionType::Load(), "calendar_tab", UIInteractionObjectCategory::Display());
  }
  _selected = std::exchange(_next, nullptr);
  UpdateCalendarDetails();
  UpdateDrops();
  _chasePrize->UpdateView();
}

// ---- Changes of the calendars

void LoginCalendarHubViewModel::HandleUpdates(const Changes& changed) {
  if (!_selected) return;
  UpdateCalendarsTabs();
  if (!changed.contains(_selected->EventKey)) return;
  const bool isListed = std::ranges::count(CalendarInfos.Value(), _selected) > 0;
  if (!isListed) return UpdateSelectedCalendar(false);  // the store doesn't have its new offer
  UpdateCalendarDetails();
  if (_selected->IsOnSale) return;
  if (std::exchange(_justBoughtEventKey, "") == _selected->EventKey) {
    CalendarTabCentralizedIndex = int32_t(std::ranges::find(CalendarInfos.Value(), _selected) - CalendarInfos->begin());
  } else if (!_isClaiming && !IsStreakActive) {
    UpdateSelectedCalendar(false);
  }
}

void LoginCalendarHubViewModel::HandleRemoved() {
  UpdateCalendarsTabs();
  if (!_selected || !_calendars->HasEventKey(_selected->EventKey)) UpdateSelectedCalendar(false);
}

void LoginCalendarHubViewModel::HandleExpired() {
  UpdateCalendarsTabs();
  UpdateSelectedCalendar(true);
}

// Called when a day begins: the calendar's data hasn't changed, so no other event announces it.
void LoginCalendarHubViewModel::HandleNextReward() {
  if (!_selected) return;
  UpdateCalendarsTabs();
  UpdateCalendarDetails();
  UpdateDrops();
}

// ---- What the screen shows of the calendar

static const std::string* TextOf(const LoginCalendarInfo& calendar, const char* role) {
  const auto text = calendar.LocalizationMapKeys.find(role);
  return text == calendar.LocalizationMapKeys.end() ? nullptr : &text->second;
}

void LoginCalendarHubViewModel::UpdateCalendarDetails() {
  const LoginCalendarInfo& calendar = *_selected;
  if (const auto* title = TextOf(calendar, "TITLE")) CalendarTitle = *title;
  if (const auto* description = TextOf(calendar, "DESCRIPTION")) Description = *description;
  ShowBuyButton = calendar.IsOnSale;
  if (calendar.IsOnSale) UpdateBuyCalendarButton();
  IsCompleted = calendar.IsCompleted();
  IsStreak = calendar.IsStreak;
  UpdateStreakBadge();
  NumberOfDaysInCalendar = Localized("calendar_length", calendar.NumberOfDays());
  ShowDuration = !calendar.IsInfinite() || calendar.IsOnSale;
  IsCurrentPrizeClaimed = calendar.IsCurrentPrizeClaimed(Now());
  if (IsCurrentPrizeClaimed) SetClaimedRewardMessage();
  RibbonText = calendar.IsResettable ? "calendar_reset" : "calendar_no_reset";
  RibbonColor = calendar.IsResettable ? _resettableRibbonColor : _notResettableRibbonColor;
  _duration.Clear();
  if (!calendar.IsInfinite()) {
    _duration.Set(calendar.EndDate);
  } else if (calendar.IsOnSale) {
    DurationText = Localized("calendar_buy_desc");
  }
  if (calendar.HasBackgroundColors()) {
    ZanrickBackgroundHelper::ChangeBackgroundColor(calendar.BgTopColor, calendar.BgCenterColor, calendar.BgBottomColor);
  } else {
    ZanrickBackgroundHelper::SetDefaultBackground();
  }
}

void LoginCalendarHubViewModel::SetClaimedRewardMessage() {
  const LoginCalendarInfo& calendar = *_selected;
  // A completed calendar counts down, too, even past its own days: on the next day other tabs have gifts again.
  const int64_t next = LoginCalendarPredictor::NextRelease(calendar, Now());
  const bool hasNext = calendar.IsInfinite() || next < calendar.EndDate;
  _nextReward.emplace(ClaimedRewardText,
                      hasNext ? Engine::Bind<&Self::HandleNextReward>(this) : Engine::Callback<void()>(),
                      hasNext                 ? "btn_claimed"
                      : calendar.IsResettable ? "expired_calendar_restart"
                                              : "expired_calendar_desc");
  _nextReward->Set(hasNext ? next : calendar.EndDate);
}

void LoginCalendarHubViewModel::UpdateStreakBadge() {
  const LoginCalendarInfo& calendar = *_selected;
  IsStreakActive =
      calendar.IsStreak && calendar.IsCurrentPrizeClaimed(Now()) && calendar.LastClaimIndex >= calendar.NumberOfDays();
  StreakCounter = calendar.IsStreak ? calendar.StreakDays() : 0;
  if (!calendar.IsStreak) return;
  const int32_t daysLeft = LoginCalendarPredictor::GetPassedDays(calendar, calendar.EndDate);
  ShowStreakDescription = calendar.IsInfinite() || calendar.CurrentClaimIndex() < daysLeft;
}

void LoginCalendarHubViewModel::UpdateDrops() {
  const bool isLong = _selected->NumberOfDays() > _longestShortCalendar;
  CalendarGridSize = isLong ? _longGridSize : _shortGridSize;
  DropCellSize = isLong ? _longCellSize : _shortCellSize;
  DropsGridContext = RecyclerContext{.Elements = _selected->Drops,
                                     .TargetIndex = _selected->CurrentClaimIndex() - 1,
                                     .Behavior = ERecyclerListBehavior::CenterAtTarget};
}

// ---- A reward is claimed: the player sees it, then the next calendar that has one

void LoginCalendarHubViewModel::Claim() {
  if (!_selected || _isClaiming) return;
  _isClaiming = true;
  _finishedClaimAnimation = _finishedStreakBadgeAnimation = false;
  TriggerClaim = true;
  Track(*_selected, "calendar_claim", UIInteractionType::Tap(), "calendar_claim_button",
        UIInteractionObjectCategory::Gift());
  _calendars->RequestClaimDrop(_selected);
}

void LoginCalendarHubViewModel::OnExitClaimAnimation() {
  _finishedClaimAnimation = true;
  AfterClaim();
}
void LoginCalendarHubViewModel::OnStreakBadgeAnimationFinish() {
  _finishedStreakBadgeAnimation = true;
  AfterClaim();
}

void LoginCalendarHubViewModel::AfterClaim() {
  if (!_isClaiming || !_finishedClaimAnimation || (IsStreakActive && !_finishedStreakBadgeAnimation)) return;
  _isClaiming = false;
  if (!_calendars->HasClaimableOrBuyableCalendars()) return UIManager::Instance().ChangeState(UI::HOME);
  const Calendar& chosen = _next ? _next : _selected;
  const bool hasGift = chosen && !chosen->IsOnSale && !chosen->IsCurrentPrizeClaimed(Now());
  // A calendar with an unclaimed gift stays: the player has just selected it, or its claim was refused.
  if (!hasGift) UpdateSelectedCalendar(false);
}

// ---- A calendar is bought

static void LogNoProduct(const LoginCalendarInfo& calendar) {
  QuibDebug::LogError("Calendar is on sale but product id is null! CalendarId: " + calendar.CalendarId);
}

void LoginCalendarHubViewModel::UpdateBuyCalendarButton() {
  const auto store = The<StoreFacade>();
  const std::string& id = _selected->StoreProductId;
  const auto product = store->GetStoreProductById(id);
  if (!product) {
    CalendarTransactionPrice = CalendarConversionPrice = Localized("login_calendar_invalid_product");
    return QuibDebug::LogError(
        "Could not find the product in the store. Did you already buy this product? StoreProductId = '" + id + "'");
  }
  const auto goods = product->BaseProduct();
  if (!goods) return;
  PurchaseIsTransaction = !goods->IsForItems();
  if (PurchaseIsTransaction) return SetCalendarPrice();
  CalendarConversionPrice = StoreProductViewData::WithCommas(store->GetStoreProductCost(*product));
  const auto payment = store->GetPaymentItems(*goods, product.get());
  if (payment.empty()) return;
  const auto item = The<GameItemFacade>()->GetGameItemById(payment[0].ItemId);
  CalendarConversionCostIcon = item;
  ConversionPriceIsMaterial = std::dynamic_pointer_cast<GIMaterial>(item) != nullptr;
}

void LoginCalendarHubViewModel::SetCalendarPrice() {
  if (!_selected || !_selected->IsOnSale) return;
  if (_selected->StoreProductId.empty()) return LogNoProduct(*_selected);
  const auto store = The<StoreFacade>();
  const auto product = store->GetStoreProductById(_selected->StoreProductId);
  if (product) CalendarTransactionPrice = store->GetStoreProductCost(*product);
}

void LoginCalendarHubViewModel::BuyCalendar() {
  if (!_selected) return;
  if (_selected->StoreProductId.empty()) return LogNoProduct(*_selected);
  Track(*_selected, "calendar_buy", UIInteractionType::Tap(), "calendar_buy_button",
        UIInteractionObjectCategory::Payment());
  _justBoughtEventKey = _selected->EventKey;
  _calendars->PurchaseCalendar(_selected->StoreProductId);
}

// ---- The search for pieces of the prize

void LoginCalendarHubViewModel::OnFindButtonClicked() {
  if (!_selected || _selected->CalendarPrizeType != ELoginCalendarPrizeType::Character3DModel) return;
  const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(_selected->CharacterId);
  if (!character || !character->GICharPieces) return;
  const Calendar calendar = _selected;  // the search may leave the screen
  The<ResourceSearchFacade>()->FindResources(character->GICharPieces->Id(), INT32_MAX);
  Track(*calendar, "calendar_find", UIInteractionType::Tap(), "calendar_find_button",
        UIInteractionObjectCategory::Display());
}

}  // namespace Quib
