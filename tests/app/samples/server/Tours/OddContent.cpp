#include "tests/app/samples/server/Tours/OddContent.h"

#include <sstream>

#include "app/samples/server/EachRecord.h"
#include "protocol/odds_disclosure.h"
#include "tests/app/samples/server/Tours/Holes.h"

namespace Quib {

using namespace Client;
using Samples::ForEachRecord;

// ---- Rewards: records that refer to an item and have no id of their own

static bool HasText(const RecordTable& table, std::initializer_list<std::string_view> names) {
  return std::ranges::any_of(table, [&](const FieldEntry& field) {
    return field.Type == WireType::Text && std::ranges::count(names, std::string_view(field.Name)) > 0;
  });
}
static bool IsReward(const RecordTable& table) {
  return HasText(table, {"ItemId", "GameItemId"}) && !HasText(table, {"Id", "EventId"});
}

// Calls `visit` for the lists of rewards in the value, including nested lists.
template <class F>
static void ForEachRewardList(const ValueKind& kind, char* value, const F& visit) {
  if (kind.Type != WireType::List) return;
  const ContainerKind& held = *kind.Container;
  if (held.Element.Type == WireType::Record && IsReward(*held.Element.Record)) return visit(held, value);
  const auto [first, count] = held.Elements(value);
  for (size_t i = 0; i < count; ++i) ForEachRewardList(held.Element, const_cast<char*>(first) + i * held.Stride, visit);
}
template <class F>
static void ForEachRewardList(TBase& response, const F& visit) {
  ForEachRecord(response, [&](TBase& record) {
    for (const FieldEntry& field : record.Table()) {
      const std::string name = std::string(record.Table().Name) + "." + field.Name;
      ForEachRewardList(*field.Kind, reinterpret_cast<char*>(&record) + field.Offset,
                        [&](const ContainerKind& held, char* list) { visit(name, held, list); });
    }
  });
}

static void Name(TBase& reward, const std::string& id) {
  for (const FieldEntry& field : reward.Table()) {
    char* bytes = reinterpret_cast<char*>(&reward);
    const std::string_view name = field.Name;
    const bool isId = name == "ItemId" || name == "GameItemId";
    if (isId) *reinterpret_cast<std::string*>(bytes + field.Offset) = id;
    if (field.Type < WireType::Text && !FieldAccess::IsSet(field, reward)) bytes[field.Offset] = 1;  // the lowest byte
    if (isId || field.Type < WireType::Text) bytes[field.FlagOffset] = !isId || !id.empty();
  }
  if (auto* item = dynamic_cast<TRewardItem*>(&reward)) {
    constexpr int32_t special = 7;  // when used as the level of a promotion
    TDiscloseOdds odds;
    odds.Min = odds.Max = special;
    odds.Chance = 100;
    item->Odds = {odds};
  }
}

static void AddReward(const ContainerKind& held, char* list, const std::string& id) {
  const RecordTable& table = *held.Element.Record;
  Holes::ChangeList(held, list, [&](Holes::Records& rewards) {
    Name(*rewards.emplace_back(rewards.empty() ? table.Make() : table.Copy(*rewards.back())), id);
  });
}

// ---- Amounts, times and sizes

static bool IsNumber(const FieldEntry& field) { return field.Type > WireType::Flag && field.Type < WireType::Text; }
static bool IsText(const FieldEntry& field) { return field.Type == WireType::Text && !field.Kind->IsBytes; }
static bool IsRecordList(const FieldEntry& field) {
  return field.Type == WireType::List && field.Kind->Container->Element.Type == WireType::Record;
}

// True for the fields that identify a record.
static bool IsIdentity(const std::string& field) {
  return field.ends_with(".Id") || field == "TLeaderboardConfig.LeaderboardId";
}

// Returns a copy with an id of its own. Where the record refers to `thing`, the copy refers to the copy of `thing`.
static std::unique_ptr<TBase> Twin(const TBase& record, const std::string& number, const std::string& thing = "") {
  std::unique_ptr<TBase> twin(record.Table().Copy(record));
  Holes::ForEachText(*twin, [&](const std::string& name, std::string& text) {
    if (!text.empty() && (text == thing || IsIdentity(name))) text += "_" + number;
  });
  return twin;
}

static void Count(TBase& record, const FieldEntry& field, int32_t count) {
  char* place = reinterpret_cast<char*>(&record) + field.Offset;
  if (IsText(field)) {
    reinterpret_cast<std::string*>(place)->assign(size_t(count), 'm');
  } else if (field.Type == WireType::Double) {
    *reinterpret_cast<double*>(place) = count;
  } else if (IsNumber(field)) {
    static constexpr size_t sizes[] = {0, 1, 1, 2, 4, 8};  // by WireType
    const int64_t number = count;
    std::memcpy(place, &number, sizes[size_t(field.Type)]);  // the lowest bytes
  } else {
    Holes::ChangeList(*field.Kind->Container, place, [&](Holes::Records& entries) {
      const size_t before = entries.size();
      if (before > size_t(count)) entries.resize(size_t(count));
      for (size_t i = before; before > 0 && i < size_t(count); ++i) {
        entries.push_back(Twin(*entries[i % before], std::to_string(i)));
      }
    });
  }
}

static void ForEachField(TBase& response,
                         const std::function<void(const std::string&, TBase&, const FieldEntry&)>& visit) {
  ForEachRecord(response, [&](TBase& record) {
    for (const FieldEntry& field : record.Table()) {
      if (FieldAccess::IsSet(field, record)) visit(std::string(record.Table().Name) + "." + field.Name, record, field);
    }
  });
}

// ---- Copies

static bool Names(const TBase& record, const std::string& thing) {
  return std::ranges::any_of(record.Table(), [&](const FieldEntry& field) {
    return IsText(field) && *reinterpret_cast<const std::string*>(FieldAccess::At(record, field.Offset)) == thing;
  });
}
static void AddTwins(TBase& record, const std::string& thing) {
  for (const FieldEntry& field : record.Table()) {
    if (!IsRecordList(field)) continue;
    Holes::ChangeList(*field.Kind->Container, reinterpret_cast<char*>(&record) + field.Offset,
                      [&](Holes::Records& entries) {
                        for (size_t i = 0, before = entries.size(); i < before; ++i) {
                          if (Names(*entries[i], thing)) entries.push_back(Twin(*entries[i], "2", thing));
                        }
                      });
  }
}

// ---- The changes

bool OddContent::IsOdd(const std::string& hole) {
  return std::ranges::any_of(std::to_array({"says ", "gives ", "counts ", "twin "}),
                             [&](const char* kind) { return hole.starts_with(kind); });
}

void OddContent::Change(TBase& response, const std::string& hole) {
  std::istringstream words(hole);
  std::string kind, field, old, now;
  words >> kind >> field >> old >> now;
  if (kind == "says") {
    Holes::ForEachText(response, [&](const std::string& name, std::string& text) {
      if (name == field && text == old) text = now;
    });
  } else if (kind == "gives") {
    ForEachRewardList(response, [&](const std::string& name, const ContainerKind& held, char* list) {
      if (name == field) AddReward(held, list, old);
    });
  } else if (kind == "counts") {
    ForEachField(response, [&](const std::string& name, TBase& record, const FieldEntry& entry) {
      if (name == field) Count(record, entry, std::stoi(old));
    });
  } else if (kind == "twin") {
    ForEachRecord(response, [&](TBase& record) { AddTwins(record, field); });
  }
}

// ---- The possible changes

static std::initializer_list<const char*> CountsOf(const FieldEntry& field) {
  static constexpr auto numbers = {"0", "-1", "2147483647"}, letters = {"0", "300"}, entries = {"0", "1", "200"};
  if (IsNumber(field) && !field.Kind->Names) return numbers;
  if (IsText(field) && !std::string_view(field.Name).ends_with("Id")) return letters;
  if (IsRecordList(field)) return entries;
  return {};
}

static bool IsLogin(const std::string& field) { return field.starts_with("TCredentials."); }

void OddContent::Receive(TBase& response) {
  Holes::ForEachText(response, [&](const std::string& name, std::string& text) {
    if (text.empty() || text.find(' ') != std::string::npos || IsLogin(name)) return;
    IsIdentity(name) ? void(_things.emplace(text, name)) : void(_texts[name].insert(text));
  });
  ForEachRewardList(response, [&](const std::string& name, const ContainerKind&, char*) { _rewards.insert(name); });
  ForEachField(response, [&](const std::string& name, TBase&, const FieldEntry& field) {
    if (IsLogin(name)) return;
    for (const char* count : CountsOf(field)) _counts.insert("counts " + name + " " + count);
  });
}

std::set<std::string> OddContent::Possible() const {
  std::set<std::string> holes = _counts;
  std::map<std::string, std::string> twins;            // one for each kind of referenced records
  std::map<std::string, std::string> items{{"", ""}};  // one for each kind that rewards refer to, and none
  std::map<std::string, std::string> itemFields;       // each with a value
  for (const auto& [field, texts] : _texts) {
    for (const std::string& text : texts) {
      const auto thing = _things.find(text);
      if (thing == _things.end()) continue;
      holes.insert("says " + field + " " + text + " nobody");
      twins.emplace(thing->second, text);
      if (!field.ends_with("ItemId")) continue;
      items.emplace(thing->second, text);
      itemFields[field] = text;
    }
  }
  for (const auto& [kind, id] : twins) holes.insert("twin " + id);
  for (const auto& [kind, id] : items) {
    for (const std::string& list : _rewards) holes.insert("gives " + list + " " + id);
    for (const auto& [field, text] : itemFields) {
      if (!id.empty() && id != text) holes.insert("says " + field + " " + text + " " + id);
    }
  }
  return holes;
}

}  // namespace Quib
