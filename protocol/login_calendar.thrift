// The configuration of a login calendar: one reward for each day on which the player claims it.
namespace * quib.protocol.login_calendar

include "item_drops.thrift"

// The main prize shown by the calendar.
enum TEMerchandisingType {
  CHARACTER_3D = 0,
  CUSTOM_IMAGE = 1,
  CP_AND_CUSTOM_IMAGE = 2,  // character pieces, shown as an image
}

struct TLoginCalendarDrop {
  1: optional i16 index  // the day, from 1: position of the gift in the list
  2: optional item_drops.TItemDrop itemDrop
  3: optional bool isHighlighted
}

struct TLoginCalendar {
  1: optional string id
  2: optional string name
  3: optional list<TLoginCalendarDrop> calendarDrops  // one per day
  4: optional bool resetIfNotClaimed  // a missed day starts it again
  5: optional TEMerchandisingType merchandisingType
  6: optional string characterId
  7: optional string customImage  // address of an image
  // By role: "TITLE", "DESCRIPTION", "MERCHANDISING_DESCRIPTION".
  8: optional map<string, string> localizationKeysMap
  9: optional string topBackgroundColor  // HTML colours, used only if all three are set
  10: optional string centerBackgroundColor
  11: optional string bottomBackgroundColor
  12: optional bool streakCalendar  // continues after the last day, with that day's reward
  13: optional bool specialAnimationOverride
}
