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

void DebugGenericItemTypeView::Initialize(const RowOptions& options, Engine::Ref<Engine::SceneObject> container) {
  MoveInto(std::move(container));
  SetTitle(Engine::EnumName(options.GameItemType));
  _builders.push_back([this, options] { AddItems(options); });
  if (_isExpanded) SetExpanded(true);
}

void DebugGenericItemTypeView::Initialize(EGenericItemType type, const std::string& labelText,
                                          const RowOptions& options, Engine::Ref<Engine::SceneObject> container) {
  MoveInto(std::move(container));
  SetTitle(labelText);
  _builders.push_back([this, type, options] { AddRows(type, options); });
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

void DebugGenericItemTypeView::AddItems(const RowOptions& options) {
  auto items = The<GameItemFacade>()->GetGameItemsByType(options.GameItemType);
  std::ranges::stable_sort(items, {}, [](const auto& item) { return item->Name(); });
  for (const auto& item : items) {
    RowOptions itemOptions = options;
    if (const auto* promotion = dynamic_cast<const GICharacterPromotion*>(item.get())) {
      const auto character = The<CharacterFacade>()->GetCharacterByGameItemId(promotion->CharacterId());
      if (character) itemOptions.DesiredAmount = std::min(7, character->PromotionOwned() + 1);
    }
    auto& row = Add(GameItemTemplate);
    row.Initialize(item, itemOptions, Owner().Parent());
    row.Owner().SetSiblingIndex(Owner().SiblingIndex() + int32_t(_rows.size()));
  }
}

DebugGenericItemView& DebugGenericItemTypeView::AddRow(EGenericItemType type, const std::string& id,
                                                       const std::string& title, const RowOptions& options,
                                                       Engine::Any context, const std::string& buttonText) {
  auto& row = Add(GenericTypeTemplate);
  row.Initialize(type, id, title, options, Owner().Parent(), std::move(context), buttonText);
  row.Owner().SetSiblingIndex(Owner().SiblingIndex() + int32_t(_rows.size()));
  return row;
}

void DebugGenericItemTypeView::AddRows(EGenericItemType type, const RowOptions& options) {
  switch (type) {
    using enum EGenericItemType;
    case InboxMessage:
      return The<DebugGenericFacade>()->RequestListInboxMessageTemplates(Engine::Bind(
          this,
          [this, options](const DebugGenericFacade::Templates& templates) { AddInboxMessages(options, templates); }));
    case AllMaterials:
      AddRow(type, "allMaterials!", "All Materials (takes a while)", options);
      return;
    case SumHoursDebug:
      AddRow(type, "sumHoursDebug", "Sum Hours in Game Clock Time", options);
      return;
    case SumMinutesDebug:
      AddRow(type, "sumMinutesDebug", "Sum Minutes in Game Clock Time", options);
      return;
    case LoginCalendar:
      return AddLoginCalendars(options);
    case AllCalendars:
      return AddAllCalendars(options);
    case StatBoost:
      if (const auto config = The<StatBoostFacade>()->GetConfig()) {
        AddAllStatBoostCategories(options, *config);
        AddStatBoosts(options, *config);
      }
  }
}

static DebugGenericItemType WithRange(DebugGenericItemType options, int32_t minimum, int32_t maximum, int32_t amount) {
  options.RangeMin = minimum;
  options.RangeMax = maximum;
  options.DesiredAmount = amount;
  return options;
}

void DebugGenericItemTypeView::AddInboxMessages(const RowOptions& options,
                                                const std::vector<DebugGenericBasicItem>& templates) {
  for (const auto& message : templates) {
    AddRow(EGenericItemType::InboxMessage, message.TemplateId, message.TemplateName, options).Show();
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

void DebugGenericItemTypeView::AddLoginCalendars(const RowOptions& options) {
  std::vector<Engine::Ref<DebugGenericItemView>> rows;
  for (const auto& calendar : The<LoginCalendarFacade>()->GetCalendars()) {
    const auto title = calendar->LocalizationMapKeys.find("TITLE");
    const bool hasTitle = title != calendar->LocalizationMapKeys.end();
    rows.push_back(AddRow(EGenericItemType::LoginCalendar, calendar->CalendarId,
                          hasTitle ? Localized(title->second) : "missing title",
                          WithRange(options, 1, DaysOf(*calendar), calendar->LastClaimIndex + 1), calendar));
  }
  AddRow(EGenericItemType::AllCalendars, "", "Apply all selected days", {}, rows, "Apply");
}

void DebugGenericItemTypeView::AddAllCalendars(const RowOptions& options) {
  const auto calendars = The<LoginCalendarFacade>()->GetCalendars();
  int32_t days = 1;
  for (const auto& calendar : calendars) days = std::max(days, calendar->NumberOfDays());
  AddRow(EGenericItemType::AllCalendars, "", "Apply to all calendars", WithRange(options, 1, days, 1), calendars);
}

// ---- Boosts

void DebugGenericItemTypeView::AddAllStatBoostCategories(const RowOptions& options, const StatBoostConfig& config) {
  static constexpr const char* name = "All Boost Categories";
  size_t levels = 0;
  for (const auto& group : config.Groups) {
    for (const auto& [category, itsLevels] : group->BoostsMap) levels = std::max(levels, itsLevels.size());
  }
  AddRow(EGenericItemType::StatBoost, name, name, WithRange(options, 0, int32_t(levels), 0));
}

void DebugGenericItemTypeView::AddStatBoosts(const RowOptions& options, const StatBoostConfig& config) {
  const auto player = The<StatBoostFacade>()->GetPlayerInfo();
  auto categories = config.GetCategories(EStatBoostTabType::StatBoostV1Arena);
  std::ranges::copy(config.GetCategories(EStatBoostTabType::StatBoostV2AllianceWars), std::back_inserter(categories));
  for (const auto& group : config.Groups) {
    for (const auto& category : categories) {
      if (!group->BoostsMap.contains(category->Identifier)) continue;
      const std::string title = Localized(group->TitleLocKey) + " - " + Localized(category->ShortTitle);
      const int32_t level = player ? player->GetLevel(group->Identifier, category->Identifier) : 0;
      AddRow(EGenericItemType::StatBoost, title, title,
             WithRange(options, 0, int32_t(group->BoostsMap.at(category->Identifier).size()), level),
             StatBoostDebugContext(group->Identifier, category->Identifier));
    }
  }
}

}  // namespace Quib
