#include "tests/app/samples/server/Tours/OddContent.h"

#include <sstream>

#include "app/samples/server/EachRecord.h"
#include "protocol/odds_disclosure.h"
#include "tests/app/samples/server/Tours/Holes.h"

namespace Quib {

using namespace Client;
using Samples::ForEachRecord;

// ---- Rewards: records that name an item and have no id of their own

static bool HasText(const RecordTable& table, std::initializer_list<std::string_view> names) {
  return std::ranges::any_of(table, [&](const FieldEntry& field) {
    return field.Type == WireType::Text && std::ranges::count(names, std::string_view(field.Name)) > 0;
  });
}
static bool IsReward(const RecordTable& table) {
  return HasText(table, {"ItemId", "GameItemId"}) && !HasText(table, {"Id", "EventId"});
}

// Visits the lists of rewards in the value, also those in a list of lists.
template <class F>
static void ForEachRewardList(const ValueKind& kind, char* value, const F& visit) {
  if (kind.Type != WireType::List) return;
  const ContainerKind& held = *kind.Container;
  if (held.Element.Type == WireType::Record && IsReward(*held.Element.Record)) return visit(held, value);
  const auto [first, count] = held.Elements(value);
  for (size_t i = 0; i < count; ++i) ForEachRewardList(held.Element, const_cast<char*>(first) + i * held.Stride, visit);
}
template <class F>
static void ForEachRewardList(TBase& answer, const F& visit) {
  ForEachRecord(answer, [&](TBase& record) {
    for (const FieldEntry& field : record.Table()) {
      const std::string name = std::string(record.Table().Name) + "." + field.Name;
      ForEachRewardList(*field.Kind, reinterpret_cast<char*>(&record) + field.Place,
                        [&](const ContainerKind& held, char* list) { visit(name, held, list); });
    }
  });
}

static void Name(TBase& reward, const std::string& id) {
  for (const FieldEntry& field : reward.Table()) {
    char* bytes = reinterpret_cast<char*>(&reward);
    const std::string_view name = field.Name;
    const bool isId = name == "ItemId" || name == "GameItemId";
    if (isId) *reinterpret_cast<std::string*>(bytes + field.Place) = id;
    if (field.Type < WireType::Text && !FieldAccess::IsSet(field, reward)) bytes[field.Place] = 1;  // the lowest byte
    if (isId || field.Type < WireType::Text) bytes[field.FlagPlace] = !isId || !id.empty();
  }
  if (auto* item = dynamic_cast<TRewardItem*>(&reward)) {
    constexpr int32_t special = 7;  // as the level of a promotion
    TDiscloseOdds odds;
    odds.Min = odds.Max = special;
    odds.Chance = 100;
    item->Odds = {odds};
  }
}

static void AddReward(const ContainerKind& held, char* list, const std::string& id) {
  std::vector<std::unique_ptr<TBase>> rewards;
  const auto [first, count] = held.Elements(list);
  for (size_t i = 0; i < count; ++i) {
    const auto& reward = *reinterpret_cast<const TBase*>(first + i * held.Stride);
    rewards.emplace_back(reward.Table().Copy(reward));
  }
  const RecordTable& table = *held.Element.Record;
  Name(*rewards.emplace_back(rewards.empty() ? table.Make() : table.Copy(*rewards.back())), id);
  char* place = held.Make(list, rewards.size());
  for (const auto& reward : rewards) {
    FieldAccess::Copy(table, *reward, *reinterpret_cast<TBase*>(place));
    place += held.Stride;
  }
}

void OddContent::Change(TBase& answer, const std::string& hole) {
  std::istringstream words(hole);
  std::string kind, field, old, now;
  words >> kind >> field >> old >> now;
  if (kind == "says") {
    Holes::ForEachText(answer, [&](const std::string& name, std::string& text) {
      if (name == field && text == old) text = now;
    });
  } else if (kind == "gives") {
    ForEachRewardList(answer, [&](const std::string& name, const ContainerKind& held, char* list) {
      if (name == field) AddReward(held, list, old);
    });
  }
}

// ---- What could be odd

void OddContent::Hear(TBase& answer) {
  Holes::ForEachText(answer, [&](const std::string& name, std::string& text) {
    const bool isContent = !name.starts_with("TCredentials.") && text.find(' ') == std::string::npos;
    if (text.empty() || !isContent) return;
    name.ends_with(".Id") ? void(_things.emplace(text, name)) : void(_texts[name].insert(text));
  });
  ForEachRewardList(answer, [&](const std::string& name, const ContainerKind&, char*) { _rewards.insert(name); });
}

std::set<std::string> OddContent::Possible() const {
  std::set<std::string> holes;
  std::map<std::string, std::string> items{{"", ""}};  // one of each kind that rewards name, and none
  std::map<std::string, std::string> itemFields;       // with something that they say
  for (const auto& [field, texts] : _texts) {
    for (const std::string& text : texts) {
      const auto thing = _things.find(text);
      if (thing == _things.end()) continue;
      holes.insert("says " + field + " " + text + " nobody");
      if (!field.ends_with("ItemId")) continue;
      items.emplace(thing->second, text);
      itemFields[field] = text;
    }
  }
  for (const auto& [kind, id] : items) {
    for (const std::string& list : _rewards) holes.insert("gives " + list + " " + id);
    for (const auto& [field, text] : itemFields) {
      if (!id.empty() && id != text) holes.insert("says " + field + " " + text + " " + id);
    }
  }
  return holes;
}

}  // namespace Quib
