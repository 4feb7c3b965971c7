#include "source/Features/LoginCalendar/LoginCalendarCache.h"

#include <algorithm>

#include "protocol/player_login_calendar.h"
#include "source/Common/Storage/QuibDiskPersistenceService.h"
#include "source/Common/Util/ClassHelper.h"
#include "source/Features/LoginCalendar/LoginCalendarPredictor.h"
#include "source/Game/Account/AccountSystem.h"

namespace Quib {

using Disk = QuibDiskPersistenceService;
using Client::TLoginCalendarConfigAndState;

DESCRIBE(LoginCalendarDropInfo, void, Index, IsHighlighted, ItemId, Amount);
DESCRIBE(LoginCalendarInfo, void, EventKey, EventId, CalendarId, Name, Hash, Priority, StartDate, NextClaimReleaseDate,
         EndDate, IsResettable, IsStreak, IsOnSale, StoreProductId, Drops, LastClaimIndex, CalendarPrizeType,
         ChasePriceIconUrl, CharacterId, IsSpecialCharacterAnimation, HasPlayedFeedbackAnimationOnce,
         LocalizationMapKeys, BgBottomColor, BgCenterColor, BgTopColor);
DESCRIBE(LoginCalendarCache::CalendarsRecord, void, Owner, Calendars, NextEventStartTime, ClassHashCode);
static const StoredClass _drop(std::type_identity<LoginCalendarDropInfo>(), "Morvent.Quib.LoginCalendarDropInfo");
static const StoredClass _calendar(std::type_identity<LoginCalendarInfo>(), "Morvent.Quib.LoginCalendarInfo");
static const StoredClass _record(std::type_identity<LoginCalendarCache::CalendarsRecord>(),
                                 "Morvent.Quib.CalendarsRecord");

// ---- Storage on the device

static constexpr const char* RELATIVE_CALENDARS_FILE_PATH = "calendars";

static int32_t PresentClassHashCode() {
  return ClassHelper::GetHashCode<LoginCalendarInfo>() ^ ClassHelper::GetHashCode<LoginCalendarDropInfo>();
}
bool LoginCalendarCache::CalendarsRecord::IsValid() const { return ClassHashCode == PresentClassHashCode(); }

void LoginCalendarCache::Initialize(int64_t serverTime) {
  CalendarsRecord stored;
  Disk::TryLoadBinaryData(RELATIVE_CALENDARS_FILE_PATH, stored, true);
  if (stored.Owner != AccountSystem::Instance().Owner()) stored = {};
  NextEventStartTime = stored.NextEventStartTime;
  _calendars.clear();
  // Calendars of another version may lack fields, which the server wouldn't send again for a known hash.
  if (!stored.IsValid()) return;
  for (LoginCalendarInfo& calendar : stored.Calendars) {
    if (LoginCalendarPredictor::PredictCurrentState(calendar, serverTime) == EPredictionResult::MustBeRemoved) continue;
    _calendars.push_back(std::make_shared<LoginCalendarInfo>(std::move(calendar)));
  }
}

void LoginCalendarCache::Persist() const {
  if (_calendars.empty()) {
    Disk::DeleteBinaryData(RELATIVE_CALENDARS_FILE_PATH, true);
    return;
  }
  CalendarsRecord stored{AccountSystem::Instance().Owner(), {}, NextEventStartTime, PresentClassHashCode()};
  for (const Calendar& calendar : _calendars) stored.Calendars.push_back(*calendar);
  Disk::TrySaveBinaryData(RELATIVE_CALENDARS_FILE_PATH, Engine::Any(stored), true);
}

// ---- Looking up

LoginCalendarCache::Calendar LoginCalendarCache::GetCalendarByEventKey(const std::string& eventKey) const {
  const auto found = std::ranges::find(_calendars, eventKey, [](const Calendar& one) { return one->EventKey; });
  return found == _calendars.end() ? nullptr : *found;
}

std::map<std::string, std::string> LoginCalendarCache::GetHashesByEventId() const {
  std::map<std::string, std::string> hashes;
  for (const Calendar& calendar : _calendars) hashes[calendar->EventId] = calendar->Hash;
  return hashes;
}

bool LoginCalendarCache::HasCalendarsWithClaimableRewards(int64_t serverTime) const {
  return std::ranges::any_of(_calendars, [serverTime](const Calendar& calendar) {
    return !calendar->IsOnSale && !calendar->IsCurrentPrizeClaimed(serverTime);
  });
}
bool LoginCalendarCache::HasClaimableOrBuyableCalendars(int64_t serverTime) const {
  return HasCalendarsWithClaimableRewards(serverTime) ||
         std::ranges::any_of(_calendars, [](const Calendar& calendar) { return calendar->IsOnSale; });
}

// ---- The server's records

// How much later than on the server a day can be claimed in the game.
static constexpr int64_t _releaseDelay = 3 * 60 * 1000;

static void ReadConfiguration(LoginCalendarInfo& calendar, const TLoginCalendarConfigAndState& record) {
  const Client::TLoginCalendar& calendarRecord = *record.Calendar;
  calendar.Drops.clear();
  for (const Client::TLoginCalendarDrop& drop : calendarRecord.CalendarDrops) {
    calendar.Drops.push_back({drop.Index, drop.IsHighlighted, drop.ItemDrop->ItemId, drop.ItemDrop->Amount});
  }
  calendar.IsResettable = calendarRecord.ResetIfNotClaimed;
  calendar.Hash = record.Hash;
  calendar.CalendarPrizeType = ELoginCalendarPrizeType(Client::TEMerchandisingType(calendarRecord.MerchandisingType));
  calendar.ChasePriceIconUrl = calendarRecord.CustomImage;
  calendar.CharacterId = calendarRecord.CharacterId;
  calendar.IsSpecialCharacterAnimation = calendarRecord.SpecialAnimationOverride;
  calendar.LocalizationMapKeys = {calendarRecord.LocalizationKeysMap.begin(), calendarRecord.LocalizationKeysMap.end()};
  calendar.BgBottomColor = calendarRecord.BottomBackgroundColor;
  calendar.BgCenterColor = calendarRecord.CenterBackgroundColor;
  calendar.BgTopColor = calendarRecord.TopBackgroundColor;
}

static void Read(LoginCalendarInfo& calendar, const TLoginCalendarConfigAndState& record) {
  if (record.Calendar.IsSet()) ReadConfiguration(calendar, record);
  calendar.IsOnSale = !record.State.IsSet();
  if (calendar.IsOnSale) {
    if (!record.StoreOfferLiveOpsEventId.empty()) calendar.StoreProductId = record.StoreOfferLiveOpsEventId;
  } else {
    calendar.StartDate = record.State->StartDate;
    calendar.EndDate = record.State->EndDate;
    calendar.NextClaimReleaseDate = record.State->NextClaimDate + _releaseDelay;
    calendar.LastClaimIndex = record.State->LastClaimIndex;
  }
  calendar.EventId = record.LoginCalendarLiveOpsEventId;
  calendar.Priority = record.Priority;
}

void LoginCalendarCache::CreateCalendar(const TLoginCalendarConfigAndState& record, const std::string& eventKey) {
  auto calendar = std::make_shared<LoginCalendarInfo>();
  calendar->EventKey = eventKey;
  calendar->CalendarId = record.State.IsSet() ? record.State->LoginCalendarId : record.Calendar->Id;
  calendar->Name = record.Calendar->Name;
  calendar->IsStreak = record.Calendar->StreakCalendar;
  Read(*calendar, record);
  _calendars.push_back(std::move(calendar));
  Sort();
}

bool LoginCalendarCache::UpdateCalendar(const Calendar& calendar, const TLoginCalendarConfigAndState& record) {
  const auto state = [&] {
    return std::tuple(calendar->LastClaimIndex, calendar->StartDate, calendar->EndDate, calendar->NextClaimReleaseDate,
                      calendar->Priority, calendar->IsOnSale);
  };
  const auto before = state();
  const std::string offerBefore = calendar->StoreProductId;
  Read(*calendar, record);
  Sort();
  if (!record.State.IsSet()) return calendar->StoreProductId != offerBefore;
  return record.Calendar.IsSet() || state() != before;
}

void LoginCalendarCache::Delete(const Calendar& calendar) { std::erase(_calendars, calendar); }

void LoginCalendarCache::Sort() {
  std::ranges::stable_sort(_calendars, std::ranges::greater(), [](const Calendar& one) { return one->Priority; });
}

}  // namespace Quib
