#include "source/Features/LoginCalendar/Screen/LoginCalendarDropViewModel.h"

#include "source/Common/Util/StringUtils.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/LoginCalendar/Screen/LoginCalendarHubViewModel.h"
#include "source/Features/Rewards/InfoRewardPopupData.h"
#include "source/Features/Rewards/RewardsStates.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacter.h"
#include "source/Game/Catalogue/Models/GICharacterPiece.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = LoginCalendarDropViewModel;

DESCRIBE(LoginCalendarDropViewModel, InitializableViewModel, Index, FormattedAmount, IsInfinitySymbolIndex,
         IsHighlighted, IsCurrent, IsClaimed, IsCharacterPiece, IsUnknown, Character, IconModel, OnRewardClick);

void LoginCalendarDropViewModel::Initialize() {
  The<LoginCalendarFacade>()->OnCalendarInfoUpdated().Add(Engine::Bind<&Self::OnCalendarInfoUpdated>(this));
}

LoginCalendarDropViewModel::Calendar LoginCalendarDropViewModel::ShownCalendar() const {
  const auto hub = Owner().FindAbove<LoginCalendarHubViewModel>();
  return hub ? hub->SelectedCalendar() : nullptr;
}

void LoginCalendarDropViewModel::OnShow() {
  ViewModelOf::OnShow();
  Engine::Routines::Stop(_waiting);
  const Calendar calendar = ShownCalendar();
  if (!_data || !calendar) return;
  IsInfinitySymbolIndex = calendar->IsStreak && _data->Index == calendar->NumberOfDays();
  Index = IsInfinitySymbolIndex ? "<size=60>∞</size>" : std::to_string(_data->Index);
  FormattedAmount = StringUtils::ToUnitPresentation(_data->Amount, 4, 0);
  IsHighlighted = _data->IsHighlighted;
  UpdateClaimedBindings(*calendar);
  if (!ShowItem()) _waiting = Engine::Routines::Start(WaitGameItemLoad());
}

void LoginCalendarDropViewModel::OnHide() {
  Engine::Routines::Stop(_waiting);
  ViewModelOf::OnHide();
}

void LoginCalendarDropViewModel::OnRewardClick() {
  if (_item) InfoRewardPopupData{.GameItem = _item}.Open(RewardsStates::INFO_REWARDS_POPUP);
}

// ---- How far the player has come

void LoginCalendarDropViewModel::OnCalendarInfoUpdated(const std::map<std::string, Calendar>& updatedCalendars) {
  const Calendar calendar = _data ? ShownCalendar() : nullptr;
  if (calendar && updatedCalendars.contains(calendar->EventKey)) UpdateClaimedBindings(*calendar);
}

// After its end a streak repeats its last day.
void LoginCalendarDropViewModel::UpdateClaimedBindings(const LoginCalendarInfo& calendar) {
  int32_t current = calendar.CurrentClaimIndex();
  if (calendar.IsStreak && !calendar.IsCurrentPrizeClaimed(The<GlobalTimeFacade>()->ServerTime())) {
    current = std::min(current, calendar.NumberOfDays());
  }
  IsCurrent = _data->Index == current;
  IsClaimed = _data->Index < current;
}

// ---- What the day brings

bool LoginCalendarDropViewModel::ShowItem() {
  const auto items = The<GameItemFacade>();
  _item = items->GetGameItemById(_data->ItemId);
  const auto piece = std::dynamic_pointer_cast<GICharacterPiece>(_item);
  IsCharacterPiece = piece != nullptr;
  IsUnknown = !_item;
  Character = piece ? items->GetGameItemById<GICharacter>(piece->CharacterId()) : nullptr;
  IconModel = piece ? nullptr : _item;
  return _item != nullptr;
}

Engine::Routine LoginCalendarDropViewModel::WaitGameItemLoad() {
  do { co_await Engine::NextFrame(); } while (!ShowItem());
}

}  // namespace Quib
