#pragma once

#include <memory>

#include "source/Features/LoginCalendar/LoginCalendarInfo.h"

namespace Quib {

namespace Client {
struct TLoginCalendarConfigAndState;
}

// The player's calendars, the highest priority first. They are stored on the device.
class LoginCalendarCache {
 public:
  using Calendar = std::shared_ptr<LoginCalendarInfo>;
  using Calendars = std::vector<Calendar>;

  // What is stored: the calendars of one player, whose account `Owner` names.
  struct CalendarsRecord {
    std::string Owner;
    std::vector<LoginCalendarInfo> Calendars;
    int64_t NextEventStartTime = 0;
    int32_t ClassHashCode = 0;
    bool IsValid() const;  // false: another version of the game has written the calendars
    RECORD(CalendarsRecord)
  };

  int64_t NextEventStartTime = 0;  // when the server's next calendar begins; 0: none is announced

  void Initialize(int64_t serverTime);  // reads the stored calendars, except those that have ended since
  void Persist() const;

  const Calendars& GetCalendars() const { return _calendars; }
  Calendar GetCalendarByEventKey(const std::string& eventKey) const;  // null if unknown
  std::map<std::string, std::string> GetHashesByEventId() const;
  bool HasCalendarsWithClaimableRewards(int64_t serverTime) const;
  bool HasClaimableOrBuyableCalendars(int64_t serverTime) const;

  void CreateCalendar(const Client::TLoginCalendarConfigAndState& record, const std::string& eventKey);
  // Returns whether it has changed.
  bool UpdateCalendar(const Calendar& calendar, const Client::TLoginCalendarConfigAndState& record);
  void Delete(const Calendar& calendar);

 private:
  void Sort();

  Calendars _calendars;
};

}  // namespace Quib
