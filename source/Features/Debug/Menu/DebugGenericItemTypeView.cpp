#include "source/Features/Debug/Menu/DebugGenericItemTypeView.h"

#include <algorithm>

#include "engine/ui/Graphic.h"
#include "source/Common/Localization/Localized.h"
#include "source/Features/Characters/CharacterDataInfo.h"
#include "source/Features/Characters/CharacterFacade.h"
#include "source/Features/Debug/Menu/DebugGenericFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarFacade.h"
#include "source/Features/LoginCalendar/LoginCalendarInfo.h"
#include "source/Features/StatBoosts/StatBoostFacade.h"
#include "source/Features/StatBoosts/StatBoostPlayerInfo.h"
#include "source/Game/Catalogue/GameItemFacade.h"
#include "source/Game/Catalogue/Models/GICharacterPromotion.h"
#include "source/Game/Services/ServiceLookup.h"

namespace Quib {

DESCRIBE(DebugGenericItemTypeView, Engine::Component, LabelText, GameItemTemplate, GenericTypeTemplate, _isExpanded,
         Toggle, SetExpanded, UpdateFilter);

void DebugGenericItemTypeView::Initialize(const Look& look, Engine::Ref<Engine::SceneObject> container) {
  MoveInto(std::move(container));
  SetTitle(Engine::EnumName(look.GameItemType));
  _builders.push_back([this, look] { AddItems(look); });
  if (_isExpanded) SetExpanded(true);
}

void DebugGenericItemTypeView::Initialize(EGenericItemType type, const std::string& labelText, const Look& look,
                                          Engine::Ref<Engine::SceneObject> container) {
  MoveInto(std::move(container));
  SetTitle(labelText);
  _builders.push_back([this, type, look] { AddRows(type, look); });
}

void DebugGenericItemTypeView::MoveInto(Engine::Ref<Engine::SceneObject> container) {
  Owner().SetParent(std::move(container), false);
  Owner().SetActive(true);
}
void DebugGenericItemTypeView::SetTitle(const std::string& title) { LabelText->Text = title; }

// ---- Opening and closing

void DebugGenericItemTypeView::Toggle() {
  _isExpanded = !_isExpanded;
  SetExpanded(_isExpanded);
}

void DebugGenericItemTypeView::SetExpanded(bool value) {
  if (value) Build();
  for (const auto& row : _rows) value ? row->Show() : row->Hide();
}

void DebugGenericItemTypeView::UpdateFilter(const std::string& text) {
  if (text.find_first_not_of(" \t") == std::string::npos) return SetExpanded(_isExpanded = false);
  for (const auto& row : _rows) row->Filter(text);
}

// ---- Making the rows

void DebugGenericItemTypeView::Build() {
  for (const auto& build : std::exchange(_builders, {})) build();
}

template <class Row>
Row& DebugGenericItemTypeView::Add(const Engine::Ref<Row>& original) {
  Row& row = Engine::Copy(original, Owner().Parent());
  _rows.push_back(row);
  return row;
}

void DebugGenericItemTypeView::AddItems(const Look& look) {
  auto items = The<GameItemFacade>()->GetGameItemsByType(look.GameItemType);
  std::ranges::stable_sort(items, {}, [](const auto& item) { return item->Name(); });
  for (const auto& item : items) {
    Look itsLook = look;
    if (const auto* promotion = dynamic_cast<const GICharacterPromotion*>(item.get())) {
      const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(promotion->CharacterId());
      if (character) itsLook.DesiredAmount = std::min(7, character->PromotionOwned() + 1);
    }
    auto& row = Add(GameItemTemplate);
    row.Initialize(item, itsLook, Owner().Parent());
    row.Owner().SetSiblingIndex(Owner().SiblingIndex() + int32_t(_rows.size()));
  }
}

DebugGenericItemView& DebugGenericItemTypeView::AddRow(EGenericItemType type, const std::string& id,
                                                       const std::string& title, const Look& look, Engine::Any context,
                                                       const std::string& buttonText) {
  auto& row = Add(GenericTypeTemplate);
  row.Initialize(type, id, title, look, Owner().Parent(), std::move(context), buttonText);
  row.Owner().SetSiblingIndex(Owner().SiblingIndex() + int32_t(_rows.size()));
  return row;
}

void DebugGenericItemTypeView::AddRows(EGenericItemType type, const Look& look) {
  switch (type) {
    using enum EGenericItemType;
    case InboxMessage:
      return The<DebugGenericFacade>()->RequestListInboxMessageTemplates(Engine::Bind(
          this, [this, look](const DebugGenericFacade::Templates& templates) { AddLetters(look, templates); }));
    case AllMaterials:
      AddRow(type, "allMaterials!", "All Materials (takes a while)", look);
      return;
    case SumHoursDebug:
      AddRow(type, "sumHoursDebug", "Sum Hours in Game Clock Time", look);
      return;
    case SumMinutesDebug:
      AddRow(type, "sumMinutesDebug", "Sum Minutes in Game Clock Time", look);
      return;
    case LoginCalendar:
      return AddLoginCalendars(look);
    case AllCalendars:
      return AddAllCalendars(look);
    case StatBoost:
      if (const auto config = The<StatBoostFacade>()->GetConfig()) {
        AddAllStatBoostCategories(look, *config);
        AddStatBoosts(look, *config);
      }
  }
}

static DebugGenericItemType Upto(DebugGenericItemType look, int32_t minimum, int32_t maximum, int32_t amount) {
  look.RangeMin = minimum;
  look.RangeMax = maximum;
  look.DesiredAmount = amount;
  return look;
}

void DebugGenericItemTypeView::AddLetters(const Look& look, const std::vector<DebugGenericBasicItem>& templates) {
  for (const auto& letter : templates) {
    AddRow(EGenericItemType::InboxMessage, letter.TemplateId, letter.TemplateName, look).Show();
  }
}

// ---- Calendars

// A streak has more days than its calendar shows.
static int32_t DaysOf(const LoginCalendarInfo& calendar) {
  static constexpr int32_t CALENDAR_STREAK_ADDITIONAL_DAYS = 30;
  const int32_t days = calendar.NumberOfDays();
  if (!calendar.IsStreak) return days;
  const int64_t end = calendar.EndDate / LoginCalendarInfo::Day;
  return int32_t(std::min<int64_t>(end, std::max(days, calendar.LastClaimIndex + CALENDAR_STREAK_ADDITIONAL_DAYS)));
}

void DebugGenericItemTypeView::AddLoginCalendars(const Look& look) {
  std::vector<Engine::Ref<DebugGenericItemView>> rows;
  for (const auto& calendar : The<LoginCalendarFacade>()->GetCalendars()) {
    const auto title = calendar->LocalizationMapKeys.find("TITLE");
    const bool hasTitle = title != calendar->LocalizationMapKeys.end();
    rows.push_back(AddRow(EGenericItemType::LoginCalendar, calendar->CalendarId,
                          hasTitle ? Localized(title->second) : "missing title",
                          Upto(look, 1, DaysOf(*calendar), calendar->LastClaimIndex + 1), calendar));
  }
  AddRow(EGenericItemType::AllCalendars, "", "Apply all selected days", {}, rows, "Apply");
}

void DebugGenericItemTypeView::AddAllCalendars(const Look& look) {
  const auto calendars = The<LoginCalendarFacade>()->GetCalendars();
  int32_t days = 1;
  for (const auto& calendar : calendars) days = std::max(days, calendar->NumberOfDays());
  AddRow(EGenericItemType::AllCalendars, "", "Apply to all calendars", Upto(look, 1, days, 1), calendars);
}

// ---- Boosts

void DebugGenericItemTypeView::AddAllStatBoostCategories(const Look& look, const StatBoostConfig& config) {
  static constexpr const char* name = "All Boost Categories";
  size_t levels = 0;
  for (const auto& group : config.Groups) {
    for (const auto& [category, itsLevels] : group->BoostsMap) levels = std::max(levels, itsLevels.size());
  }
  AddRow(EGenericItemType::StatBoost, name, name, Upto(look, 0, int32_t(levels), 0));
}

void DebugGenericItemTypeView::AddStatBoosts(const Look& look, const StatBoostConfig& config) {
  const auto player = The<StatBoostFacade>()->GetPlayerInfo();
  auto categories = config.GetCategories(EStatBoostTabType::StatBoostV1Arena);
  std::ranges::copy(config.GetCategories(EStatBoostTabType::StatBoostV2AllianceWars), std::back_inserter(categories));
  for (const auto& group : config.Groups) {
    for (const auto& category : categories) {
      if (!group->BoostsMap.contains(category->Identifier)) continue;
      const std::string title = Localized(group->TitleLocKey) + " - " + Localized(category->ShortTitle);
      const int32_t level = player ? player->GetLevel(group->Identifier, category->Identifier) : 0;
      AddRow(EGenericItemType::StatBoost, title, title,
             Upto(look, 0, int32_t(group->BoostsMap.at(category->Identifier).size()), level),
             StatBoostDebugContext(group->Identifier, category->Identifier));
    }
  }
}

}  // namespace Quib
