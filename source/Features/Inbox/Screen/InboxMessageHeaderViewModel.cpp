#include "source/Features/Inbox/Screen/InboxMessageHeaderViewModel.h"

#include "protocol/player_alliances.h"
#include "source/Common/Localization/LocalizationService.h"
#include "source/Common/Localization/Localized.h"
#include "source/Common/Util/StringUtils.h"
#include "source/Common/Util/TimeFormat.h"
#include "source/Features/Inbox/InboxFacade.h"
#include "source/Game/Services/GlobalTimeFacade.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

using Self = InboxMessageHeaderViewModel;
using enum EInboxMessageStatus;

DESCRIBE(InboxMessageHeaderViewModel, InitializableViewModel, Selected, Read, ShowRewardBadge, ShowAllianceFlag,
         InboxTitle, InboxExpirationTime, InboxArrivalTime, AllianceFlag, OnClick);

static constexpr int64_t _secondsInMinute = 60, _secondsInHour = 3600, _secondsInDay = 86400;

void InboxMessageHeaderViewModel::Initialize() {
  _inbox = The<InboxFacade>();
  _inbox->OnSelectedMessage.Add(Engine::Bind<&Self::SelectedMessage>(this));
  _inbox->OnMessageExpired.Add(Engine::Bind<&Self::MessageExpired>(this));
  _inbox->OnClaimedMessage.Add(Engine::Bind<&Self::MessageClaimed>(this));
  _expired = Localized("inbox_message_expired");
  _expiresIn = Localized("inbox_message_expires_in");
  _ago[int32_t(ETimeScope::Days)] = Localized("days_ago");
  _ago[int32_t(ETimeScope::Hours)] = Localized("hours_ago");
  _ago[int32_t(ETimeScope::Minutes)] = Localized("minutes_ago");
  _justNow = The<LocalizationService>()->GetLocalize("just_now");
}

void InboxMessageHeaderViewModel::SetData(const Engine::Any& data) {
  ViewModelOf::SetData(data);
  if (!_data) return;
  InboxTitle = _data->GetFormattedTitleText();
  const auto alliance = _data->AllianceInviteData ? _data->AllianceInviteData->PlayerAlliance : nullptr;
  ShowAllianceFlag = alliance != nullptr;
  if (alliance) AllianceFlag = {alliance->Source, alliance->Palette};
  SelectedMessage(_inbox->GetSelectedMessage());
  UpdateRewardBadge();
  UpdateTimers(true);
}

void InboxMessageHeaderViewModel::OnClick() {
  if (_data) _inbox->SelectMessage(_data);
}

// ---- Changes of the message's status

void InboxMessageHeaderViewModel::SelectedMessage(const Item& selectedItem) {
  Selected = IsMine(selectedItem);
  if (Selected) _inbox->ReadMessage(_data);
  Read = !Selected && _data && _data->MessageStatus != Unread;
}
void InboxMessageHeaderViewModel::MessageExpired(const Item& item) {
  if (!IsMine(item)) return;
  _data = item;
  Read = true;
  InboxExpirationTime = _expired;
  UpdateRewardBadge();
}
void InboxMessageHeaderViewModel::MessageClaimed(const Item& item) {
  if (!IsMine(item)) return;
  _data = item;
  UpdateRewardBadge();
}
void InboxMessageHeaderViewModel::UpdateRewardBadge() {
  ShowRewardBadge = _data->IsOpen() && !_data->ClaimableItems.empty();
}

// ---- Times

static int64_t SecondsOf(int64_t milliseconds) { return int64_t(std::ceil(double(milliseconds) / 1000)); }

void InboxMessageHeaderViewModel::HandleFrame() { UpdateTimers(false); }

void InboxMessageHeaderViewModel::UpdateTimers(bool forceUpdateArrival) {
  if (!_data) return;
  const int64_t now = The<GlobalTimeFacade>()->ServerTime();
  const int64_t age = SecondsOf(now - _data->ArrivalTime);
  const ArrivalTimeInfo arrival = age < _secondsInHour  ? ArrivalTimeInfo{age / _secondsInMinute, ETimeScope::Minutes}
                                  : age < _secondsInDay ? ArrivalTimeInfo{age / _secondsInHour, ETimeScope::Hours}
                                                        : ArrivalTimeInfo{age / _secondsInDay, ETimeScope::Days};
  if (forceUpdateArrival || arrival != _shownArrival) {
    _shownArrival = arrival;
    const bool isNew = arrival.Count == 0 && !_justNow.empty();
    InboxArrivalTime = isNew ? _justNow : StringUtils::TryFormat(_ago[int32_t(arrival.TimeScope)], arrival.Count);
  }
  const int64_t end = _data->ExpirationTime;
  const auto left = int32_t(std::clamp<int64_t>(SecondsOf(end - now), 0, INT32_MAX));
  if (!forceUpdateArrival && left == _shownSecondsLeft) return;
  _shownSecondsLeft = left;
  if (_data->MessageStatus == Expired || (end != 0 && left == 0)) {
    InboxExpirationTime = _expired;
  } else if (end == 0) {
    InboxExpirationTime = "";
  } else {
    InboxExpirationTime = StringUtils::TryFormat(_expiresIn, TimeFormat::FormatTime(left, *The<LocalizationService>()));
  }
}

}  // namespace Quib
